/*
 * Fills an 8 by 8 grid with slots and chips and lets a drag from one chip to a side neighbour swap
 * the two. `Step` turns the pointer's position into a cell and starts `Swap`, which moves both
 * chips over several frames. `pieces` maps each cell to the view on it; `isSwapping` keeps new
 * presses out until that map is up to date again.
 */
namespace Lirra.Game;

/// <summary>A board of plain pieces on which two neighbours can be swapped.</summary>
public sealed class SampleBoard : Component
{
    const int Side = 8;
    const float SlotSize = 74 / 180f;

    readonly SpriteView[,] pieces = new SpriteView[Side, Side];
    (int X, int Y)? held;
    bool isSwapping;

    protected override void OnCreate()
    {
        string[] kinds = ["red", "green", "blue", "yellow", "purple", "pink"];
        for (var x = 0; x < Side; x++)
            for (var y = 0; y < Side; y++)
            {
                View("Slot", (x + y) % 2 == 0 ? "board/slot-dark" : "board/slot-light", PlaceOf(x, y), "Slots");
                pieces[x, y] = View("Piece", $"board/chip-{kinds[(x * 2 + y * 3 + x * y) % kinds.Length]}", PlaceOf(x, y), "Chips");
            }
    }

    SpriteView View(string name, string sprite, Vector3 place, string layer)
    {
        var view = new GameObject(name, Object) { LocalPosition = place, LocalScale = new(SlotSize * 180 / 128) }.Add<SpriteView>();
        (view.Sprite, view.SortingLayer) = (Assets.Sprite(sprite), layer);
        return view;
    }

    static Vector3 PlaceOf(int x, int y) => new((x - (Side - 1) / 2f) * SlotSize, (y - (Side - 1) / 2f) * SlotSize, 0);

    protected override void Step()
    {
        // Cell centres lie at x - 3.5 slots, so adding 4 puts cell x between x and x + 1: the
        // centre of cell 0 goes from -3.5 to 0.5.
        var at = Object.ToLocal(Camera.Main!.ToWorld(Pointer.Position)) / SlotSize + new Vector3(Side / 2f);
        // A plain cast would turn -0.3 into 0 and take a point off the board for cell 0.
        var (x, y) = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y));
        var isInside = x is >= 0 and < Side && y is >= 0 and < Side;
        if (Pointer.WentDown && isInside && !isSwapping)
            held = (x, y);
        if (!Pointer.IsDown)
            held = null;
        // The sum is 1 for the four side neighbours; a diagonal gives 2.
        if (held is { } from && isInside && Math.Abs(x - from.X) + Math.Abs(y - from.Y) == 1)
        {
            held = null;
            StartRoutine(Swap(from, (x, y)));
        }
    }

    IEnumerator Swap((int X, int Y) from, (int X, int Y) to)
    {
        isSwapping = true;
        var (first, second) = (pieces[from.X, from.Y], pieces[to.X, to.Y]);
        first.Order = 1;
        for (var t = 0f; t < 1;)
        {
            // Capped at 1 so that the last step puts both chips exactly on their new places.
            t = MathF.Min(1, t + Clock.Delta / 0.2f);
            first.Object.LocalPosition = Vector3.Lerp(PlaceOf(from.X, from.Y), PlaceOf(to.X, to.Y), t);
            second.Object.LocalPosition = Vector3.Lerp(PlaceOf(to.X, to.Y), PlaceOf(from.X, from.Y), t);
            yield return null;
        }
        first.Order = 0;
        (pieces[from.X, from.Y], pieces[to.X, to.Y]) = (second, first);
        isSwapping = false;
    }
}
