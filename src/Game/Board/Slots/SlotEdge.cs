namespace Lirra.Game;

/// <summary>New pieces come out from under the edge of a generator's slot: of each, only what is past the edge is seen.</summary>
public sealed class SlotEdge : Component
{
    const float Everywhere = 1000;

    readonly List<Renderer> pictures = [];
    Slot slot = null!;
    Chip? entering;

    /// <summary>More than half of the piece has yet to come in.</summary>
    public static bool Hides(Chip chip)
    {
        if (chip.slot?.Get<SlotEdge>() is not { } edge || edge.entering != chip)
            return false;
        var place = chip.Object.Position;
        return !edge.Inside(edge.slot.slotGravity.fallingDirection).Contains(new(place.X, place.Y));
    }

    protected override void OnCreate()
    {
        slot = Get<Slot>()!;
        // It runs on the piece: rising water may take the generator away while its last piece comes in.
        slot.generator!.onGenerate += () => slot.chip!.StartRoutine(CoverRoutine(slot.chip));
    }

    /// <summary>As long as the piece is on its way to the slot's centre. One that is hit there bursts unseen.</summary>
    IEnumerator CoverRoutine(Chip chip)
    {
        entering = chip;
        // It is whole from the start, not made before the player's eyes.
        chip.Stop("Awake");
        while (chip.Exists() && chip.slot == slot && chip.Object.LocalPosition != Vector3.Zero)
        {
            Cut(chip, Inside(slot.slotGravity.fallingDirection));
            yield return null;
        }
        if (entering == chip)
            entering = null;
        if (chip.Exists())
            Cut(chip, null);
    }

    void Cut(Chip chip, Bounds? box)
    {
        pictures.Clear();
        chip.Object.GetAllBelow(pictures, inactive: true);
        foreach (var picture in pictures)
            picture.Clip = box;
    }

    /// <summary>Everything on the slot's side of its edge.</summary>
    Bounds Inside(Side from)
    {
        var (min, max) = (new Vector3(-Everywhere, -Everywhere, 0), new Vector3(Everywhere, Everywhere, 0));
        var edge = slot.Object.Position + Utils.SideVector(from) * ProjectParameters.main.slot_offset / 2;
        switch (from)
        {
            case Side.Top: max.Y = edge.Y; break;
            case Side.Bottom: min.Y = edge.Y; break;
            case Side.Right: max.X = edge.X; break;
            case Side.Left: min.X = edge.X; break;
        }
        return new(min, max);
    }
}
