namespace Lirra.Game;

/// <summary>
/// What bombs and ladybirds have in common: they can be swapped, match by themselves, and may be turned into another of their
/// like, but nothing takes their place and no match beside them sets them off.
/// </summary>
public abstract class IBomb : Component, IAnimateChip, IChipLogic, IConditionGenerate
{
    static readonly string[] clipNames = ["Destroying"];

    Chip? piece;

    public Chip chip => piece ??= Get<Chip>()!;
    public int level { get; set; }

    protected SpineSpriteController? spineController { get; private set; }

    protected virtual string BirthSound => "BoosterCreate";

    protected override void OnCreate()
    {
        spineController = Get<SpineSpriteController>();
        Explosion.PlayBirth(BirthSound);
    }

    public abstract string GetChipType();
    public abstract IEnumerator Destroying(string affectorType);
    public abstract List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType);

    public virtual IReadOnlyList<string> GetClipNames() => clipNames;
    public bool CanBeReplacedByBooster() => false;
    public bool IsSwappable() => true;
    public bool IsMatchable() => true;
    public bool IsSeedable() => true;
    public bool CanBeCrushedByNearSlot(Side side) => false;
    public void SetCollapseTarget(Chip? target) { }
    public void SetData(SlotSettings.ChipData chipData) { }

    /// <summary>The finale makes its own special pieces.</summary>
    public bool CanGenerate(int2 coord) => SessionAssistant.main.State != SessionAssistant.SessionState.BonusMatching;
}
