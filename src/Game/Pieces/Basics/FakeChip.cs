/*
 * Makes a piece that refuses matches, booster replacement and hits from the side, yet can still be
 * swapped or seeded. Its Chip is looked up on creation and made indestructible on start;
 * Destroying, if run nonetheless, flags the piece, then removes its object.
 */
namespace Lirra.Game;

/// <summary>Keeps a slot filled without taking part in play: under blockers, and in an empty slot while something is swapped there.</summary>
public sealed class FakeChip : Component, IChipLogic, IAnimateChip
{
    public Chip chip { get; private set; } = null!;
    public int level { get => 0; set { } }

    protected override void OnCreate() => chip = Get<Chip>()!;
    protected override void OnStart() => chip.destroyable = false;

    public string GetChipType() => "FakeChip";
    public bool IsMatchable() => false;
    public bool IsSwappable() => true;
    public bool IsSeedable() => true;
    public bool CanBeReplacedByBooster() => false;
    public bool CanBeCrushedByNearSlot(Side side) => false;
    public List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType) => chip.GetDangeredBaseArea(stack);
    public void SetCollapseTarget(Chip? target) { }
    public void SetData(SlotSettings.ChipData chipData) { }
    public IReadOnlyList<string> GetClipNames() => [];

    public IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        // For this one frame others can still find the piece, already flagged as destroying.
        yield return null;
        Object.Destroy();
    }
}
