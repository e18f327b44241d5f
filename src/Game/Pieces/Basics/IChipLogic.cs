namespace Lirra.Game;

/// <summary>What is particular to a kind of piece; a component beside <see cref="Chip"/> on the piece's object.</summary>
public interface IChipLogic
{
    /// <summary>
    /// Ends the piece, or takes a level from it: sets <see cref="Chip.destroying"/> when it is to go, plays what there is to see
    /// and takes it out of its slot.
    /// </summary>
    /// <param name="affectorType">what destroys it: "ColorBomb", or empty for nothing in particular</param>
    IEnumerator Destroying(string affectorType);

    /// <summary>Name of the kind, without a colour.</summary>
    string GetChipType();

    /// <summary>Adds the slots that are hit when this piece is destroyed.</summary>
    List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType);

    bool CanBeReplacedByBooster();

    /// <summary>Whether the player can move it.</summary>
    bool IsSwappable();

    bool IsMatchable();

    /// <summary>Whether a colour bomb mixed with another special piece may turn it into such a piece.</summary>
    bool IsSeedable();

    /// <summary>Whether a match next to it, on that side, destroys it.</summary>
    bool CanBeCrushedByNearSlot(Side side);

    /// <summary>The piece into which it flies when a special piece forms there; null for none.</summary>
    void SetCollapseTarget(Chip? target);

    /// <summary>What the level says about the piece.</summary>
    void SetData(SlotSettings.ChipData chipData);

    /// <summary>Hits left beside the last one; 0 for most kinds.</summary>
    int level { get; set; }

    Chip chip { get; }
}

/// <summary>Why slots are asked what a hit would reach.</summary>
public enum CrushingType
{
    Matching = 0,
    ColorBomb = 1,
    Crushing = 2,
}

/// <summary>Names the clips that a kind of piece plays.</summary>
public interface IAnimateChip
{
    IReadOnlyList<string> GetClipNames();
}
