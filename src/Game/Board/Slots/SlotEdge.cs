namespace Lirra.Game;

/// <summary>New pieces come out from under the edge of a generator's slot: of each, only what is past the edge is seen.</summary>
public sealed class SlotEdge : Component
{
    const float Everywhere = 1000;

    readonly List<Renderer> pictures = [];
    Slot slot = null!;

    protected override void OnCreate()
    {
        slot = Get<Slot>()!;
        // It runs on the piece: rising water may take the generator away while its last piece comes in.
        slot.generator!.onGenerate += () => slot.chip!.StartRoutine(CoverRoutine(slot.chip));
    }

    /// <summary>As long as the piece is on its way to the slot's centre.</summary>
    IEnumerator CoverRoutine(Chip chip)
    {
        // It is whole from the start, not made before the player's eyes.
        chip.Stop("Awake");
        while (chip.Exists() && chip.slot == slot && !chip.destroying && chip.Object.LocalPosition != Vector3.Zero)
        {
            Cut(chip, Inside(slot.slotGravity.fallingDirection));
            yield return null;
        }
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
