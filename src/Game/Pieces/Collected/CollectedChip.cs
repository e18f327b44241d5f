/*
 * Gives the answers that collected pieces share, so that a subclass overrides only those in which
 * it differs. Its type, its clips and its way of being destroyed are left for each to supply.
 */
namespace Lirra.Game;

/// <summary>What the pieces to collect have in common: they don't match, and make no room for special pieces.</summary>
public abstract class CollectedChip : Component, IChipLogic, IAnimateChip
{
    Chip? piece;

    /// <summary>
    /// Looked up on first use and then kept, so it works already in a subclass's OnCreate.
    /// </summary>
    public Chip chip => piece ??= Get<Chip>()!;
    public virtual int level { get; set; }

    public abstract string GetChipType();
    public abstract IReadOnlyList<string> GetClipNames();
    public abstract IEnumerator Destroying(string affectorType);

    public virtual List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType) => chip.GetDangeredBaseArea(stack);
    public bool CanBeReplacedByBooster() => false;
    public virtual bool IsSwappable() => true;
    public virtual bool IsMatchable() => false;
    public virtual bool IsSeedable() => true;
    public virtual bool CanBeCrushedByNearSlot(Side side) => false;
    public void SetCollapseTarget(Chip? target) { }
    public virtual void SetData(SlotSettings.ChipData chipData) { }
}
