namespace Lirra.Tests.Runtime;

public class DrawingTests : WorldTest
{
    [Fact]
    public void Try()
    {
        Screen.Set(720, 1280);
        var camera = new GameObject("Camera").Add<Camera>();
        camera.Size = 1280 / 360f;
        camera.Background = Color.Parse("#c0b0d0");
        var view = new GameObject("Back").Add<SpriteView>();
        view.Sprite = Assets.Sprite("board/bg-level");
        view.SortingLayer = "Background";
        string[] chips = ["chip-red", "chip-green", "chip-blue", "chip-yellow", "chip-purple", "chip-pink", "bomb-cross"];
        for (var x = 0; x < 9; x++)
            for (var y = 0; y < 9; y++)
            {
                var at = new Vector3((x - 4) * 74 / 180f, (y - 4) * 74 / 180f, 0);
                var slot = new GameObject("Slot") { LocalPosition = at, LocalScale = new(74 / 128f) }.Add<SpriteView>();
                slot.Sprite = Assets.Sprite((x + y) % 2 == 0 ? "board/slot-dark" : "board/slot-light");
                slot.SortingLayer = "Slots";
                var chip = new GameObject("Chip", slot.Object).Add<SpriteView>();
                chip.Sprite = Assets.Sprite("board/" + chips[(x * 5 + y * 3) % 7]);
                chip.SortingLayer = "Chips";
            }
        var panel = new GameObject("Panel") { LocalPosition = new(0, 2.6f, 0) }.Add<SpriteView>();
        panel.Sprite = Assets.Sprite("world/ui/popup");
        panel.Mode = SpriteMode.Sliced;
        panel.Size = new(3.4f, 1.6f);
        panel.SortingLayer = "UI";
        var ribbon = new GameObject("Ribbon") { LocalPosition = new(0, -2.6f, 0) }.Add<SpriteView>();
        ribbon.Sprite = Assets.Sprite("world/ui/ribbon");
        ribbon.Mode = SpriteMode.Sliced;
        ribbon.Size = new(3f, 0.5f);
        ribbon.SortingLayer = "UI";
        var words = new GameObject("Words") { LocalPosition = new(0, -2.6f, 0) }.Add<Words>();
        words.SortingLayer = "UI";
        words.Order = 2;
        Frames(2);
        Offscreen.Save("/work/pictures/graphics/first.png");
    }

    sealed class Words : Renderer
    {
        readonly TextLayout layout = new() { Text = "Sugar Garden 128 <sprite=world/ui/coin> Чай", Style = new(0.25f) { Outline = Color.Parse("#5b2142"), Shadow = Color.Parse("#3b1132") } };
        public override Bounds LocalBounds => new(new(-2, -1, 0), new(2, 1, 0));
        protected internal override void Draw(Painter painter) => layout.Draw(painter, Object.ToWorld, Color.White);
    }
}
