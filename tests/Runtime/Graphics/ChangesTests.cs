namespace Lirra.Tests.Runtime;

/// <summary>Only what has changed is drawn anew. The result must be the same, to the last bit, as a picture drawn as a whole.</summary>
public class ChangesTests : DrawingTest
{
    /// <summary>The picture that grew from the last one beside the same drawn from nothing.</summary>
    internal static void AssertSameAsWhole(string when)
    {
        var (grown, whole) = Offscreen.Compare();
        var off = grown.Differences(whole);
        if (off == 0)
            return;
        var folder = Path.Combine(Path.GetTempPath(), "lirra-tests");
        grown.Save(Path.Combine(folder, "grown.png"));
        whole.Save(Path.Combine(folder, "whole.png"));
        var first = Enumerable.Range(0, whole.Width * whole.Height)
            .First(at => whole.Width != grown.Width || grown[at % whole.Width, at / whole.Width] != whole[at % whole.Width, at / whole.Width]);
        Assert.Fail($"{off} pixels differ after {when}, {first % whole.Width}, {first / whole.Width} the first "
            + $"({grown[first % whole.Width, first / whole.Width]} {whole[first % whole.Width, first / whole.Width]}): see grown.png and whole.png in {folder}");
    }

    static bool Draw() => Offscreen.Run(static () => Drawing.Draw(TimeSpan.FromSeconds(9)));

    [Fact]
    public void WhatMovesComesGoesOrChangesPlacesLeavesNoTrace()
    {
        Screen.Set(600, 300);
        string[] sprites = ["board/chip-red", "board/chip-blue", "world/ui/panel", "board/slot-light"];
        var random = new Random(7);
        var views = new List<SpriteView>();
        var clipped = new Bounds(new(-1, -0.7f, -9), new(0.3f, 0.4f, 9));
        var mask = Area(Color.White, 0.8f, 0, 1, 1.2f);
        mask.Material = new(Shader.Find("SpriteMask/Mask")!) { Stencil = new(1, Comparison.Always, 255, 0) };
        mask.Order = -1;
        for (var step = 0; step < 150; step++)
        {
            for (var change = random.Next(4); change >= 0; change--)
                Change();
            AssertSameAsWhole($"step {step}");
        }

        void Change()
        {
            var view = views.Count > 0 ? views[random.Next(views.Count)] : null;
            var place = new Vector3(random.NextSingle() * 4 - 2, random.NextSingle() * 2 - 1, random.Next(3));
            switch (random.Next(12))
            {
                case < 4:
                    views.Add(view = new GameObject("Piece") { LocalPosition = place, LocalScale = new(0.3f * random.Next(1, 4)) }.Add<SpriteView>());
                    view.Sprite = Assets.Sprite(sprites[random.Next(sprites.Length)]);
                    view.Additive = random.Next(6) == 0;
                    view.MaskInteraction = random.Next(3) == 0 ? MaskInteraction.Inside : MaskInteraction.None;
                    view.Clip = random.Next(4) == 0 ? clipped : null;
                    break;
                case 4 when view != null:
                    view.Object.LocalPosition = place;
                    break;
                case 5 when view != null:
                    view.Order = random.Next(5);
                    break;
                case 6 when view != null:
                    view.Color = new(1, random.NextSingle(), random.NextSingle(), random.NextSingle());
                    break;
                case 7 when view != null:
                    view.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, random.NextSingle() * 6);
                    break;
                case 8 when view != null:
                    view.OwnMaterial.Color = new(random.NextSingle(), 1, 1);
                    break;
                case 9 when view != null:
                    view.Object.DestroyNow();
                    views.Remove(view);
                    break;
                case 10:
                    mask.Object.LocalPosition = place with { Z = 0 };
                    break;
                case 11 when random.Next(4) == 0:
                    Screen.Set(random.Next(200, 700), random.Next(100, 400));
                    break;
            }
        }
    }

    /// <summary>Little steps are left out, and what lies below is copied; but it must look as if all had been drawn, and what rests must lie where it belongs.</summary>
    [Fact]
    public void WhatSwaysOverAStillGroundLeavesNoTrace()
    {
        Screen.Set(600, 300);
        MeshView[] ground = [.. Enumerable.Range(0, 4).Select(static i => Area(new(0.2f * i, 0.5f, 0.3f, 0.6f), 0.1f * i, 0, 4 - 0.2f * i, 2))];
        var swaying = new GameObject("Swaying") { LocalScale = new(2) }.Add<SpriteView>();
        (swaying.Sprite, swaying.Order) = (Assets.Sprite("board/chip-red"), 1);
        for (var step = 0; step < 130; step++)
        {
            swaying.Object.LocalPosition = new(0.05f * MathF.Sin(step * 0.2f), 0, 0);
            if (step is 70 or 100)
                ground[1].Color = new(0, 0, step / 100f, 0.5f);
            AssertSameAsWhole($"step {step}");
        }
        for (var picture = 0; picture < 12; picture++)
            Draw();
        var (grown, _) = Offscreen.Compare();
        Assert.Equal(0, grown.Differences(Offscreen.Take()));
    }

    /// <summary>Behind a closed curtain things are drawn bit by bit; when it opens all must be there, also after another size of the screen.</summary>
    [Fact]
    public void WhatMovesBehindACurtainIsThereWhenItOpens()
    {
        Screen.Set(600, 300);
        MeshView[] things = [.. Enumerable.Range(0, 6).Select(static i => Area(new(0.2f * i, 0.5f, 0.3f, 0.6f), 0.3f * i - 1, 0.2f * i - 0.5f, 1, 0.6f))];
        var curtain = Area(Blue, 0, 0, 9, 9);
        var page = Area(Red, 0, 0, 0.5f, 0.5f);
        (curtain.Order, page.Order, Screen.Curtain) = (5, 6, curtain);
        for (var step = 0; step < 90; step++)
        {
            var time = step % 30;
            curtain.Object.IsActive = page.Object.IsActive = time is > 3 and < 26;
            curtain.Color = Blue with { A = time < 12 ? MathF.Min(1, (time - 3) / 4f) : MathF.Min(1, (26 - time) / 8f) };
            page.Color = Red with { A = curtain.Color.A };
            if (step % 3 == 0 || time == 17)
                things[step % 6].Object.LocalPosition += new Vector3(0.1f, step % 2 * 0.2f - 0.1f, 0);
            if (step is 40 or 75)
                Screen.Set(500 + step, 300);
            if (time is 13 or 19 || step > 60)
                AssertSameAsWhole($"step {step}");
            else
                Draw();
        }
        AssertSameAsWhole("the end");
        Screen.Curtain = null;
    }

    /// <summary>A window with a camera of its own closes, for instance.</summary>
    [Fact]
    public void ACameraThatGoesLeavesNothingBehind()
    {
        Screen.Set(600, 300);
        var other = new GameObject("Other").Add<Camera>();
        (other.Order, other.Size, Camera.Layers) = (1, 1, 1);
        for (var i = 0; i < 4; i++)
            Area(Green, 0, 0, 4, 2).Object.Layer = 1;           // only the other one sees them
        Area(Red, 0, 0, 4, 2);
        var swaying = Area(Blue, 0, 0, 1, 1);
        swaying.Order = 1;
        for (var step = 0; step < 140; step++)
        {
            other.Object.IsActive = step < 70;
            swaying.Object.LocalPosition = new(0.2f * MathF.Sin(step), 0, 0);
            if (step < 70)
                Draw();
            else
                AssertSameAsWhole($"step {step}");
        }
    }

    /// <summary>Water stays where it is and still looks different each time: as a part of the ground it would cost all that lies below it.</summary>
    [Fact]
    public void WaterIsNoPartOfTheGround()
    {
        Screen.Set(600, 300);
        for (var i = 0; i < 4; i++)
            Area(Red, 0, 0, 4, 2);
        var water = Area(Blue, 0, 0, 2, 1);
        (water.Material, water.Order) = (Material.Find("Water/Scroll"), 1);
        var (bridge, swaying) = (Area(Color.White, 0, 0, 2, 0.2f), Area(Green, 0, 0, 1, 1));
        (bridge.Order, swaying.Order) = (2, 3);
        for (var step = 0; step < 70; step++)
        {
            water.Values.SetFloat("_Moment", step);
            swaying.Object.LocalPosition = new(0.2f * MathF.Sin(step), 0, 0);
            Draw();
        }
        if (Card.IsSoftware)
            Assert.Equal(2, Card.Calls);        // the water, and what lies over it
    }

    /// <summary>A river across the screen leaves the corners beside it alone; a crowd of sparks becomes a few parts.</summary>
    [Fact]
    public void PartsAreJoinedWhereItIsWorthIt()
    {
        var (region, random) = (new Region(), new Random(3));
        region.Begin(800, 800);
        for (var at = 0; at < 800; at += 40)
            region.Add(new Area(at, at, at + 100, at + 50));
        region.Close();
        Assert.InRange(region.Areas.Sum(static area => area.Size), 70_000, 200_000);

        region.Begin(800, 800);
        for (var i = 0; i < 400; i++)
        {
            var (x, y) = (random.Next(800), random.Next(800));
            region.Add(new Area(x, y, x + 40, y + 40));
        }
        region.Close();
        Assert.InRange(region.Areas.Count, 1, 10);
    }

    /// <summary>Where the processor draws, each picture counts: things that creep, each at its own pace, share theirs.</summary>
    [Fact]
    public void WhatCreepsIsDrawnInEveryOtherPicture()
    {
        const float pixel = 2f / 300;

        Screen.Set(600, 300);
        MeshView[] creeping = [Area(Red, -1, 0, 0.5f, 0.5f), Area(Green, 0, 0, 0.5f, 0.5f), Area(Blue, 1, 0, 0.5f, 0.5f)];
        Draw();
        var drawn = 0;
        for (var picture = 0; picture < 40; picture++)
        {
            for (var i = 0; i < creeping.Length; i++)
                creeping[i].Object.LocalPosition += new Vector3((0.7f + 0.1f * i) * pixel, 0, 0);
            drawn += Draw() ? 1 : 0;
        }
        Assert.Equal(Card.IsSoftware ? 20 : 40, drawn);
    }

    /// <summary>A bird far away would keep the whole screen at the full rate.</summary>
    [Fact]
    public void AWingThatBeatsIsNoMovement()
    {
        Screen.Set(600, 300);
        var bird = new GameObject("Bird").Add<SpriteView>();
        for (var beat = 0; beat < 6; beat++)
        {
            bird.Sprite = Assets.Sprite($"map/sparrow-fly-{1 + beat % 2}");
            Assert.True(Draw());
        }
        Assert.Equal(0, Drawing.Movement);
        bird.Object.LocalPosition = new(0.5f, 0, 0);
        Draw();
        Assert.True(Drawing.Movement > 0.1f);
    }
}
