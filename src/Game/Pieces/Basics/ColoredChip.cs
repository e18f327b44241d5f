namespace Lirra.Game;

/// <summary>What the coloured pieces have in common: they match and can be swapped, make room for special pieces, and burst in their colour.</summary>
public abstract class ColoredChip : Component, IChipLogic, IAnimateChip
{
    /// <summary>Template of what is seen when it bursts, and when a colour bomb does it.</summary>
    public ParticleView? matchEffect, colorBombEffect;

    Chip? piece, _collapseTarget;

    public Chip chip => piece ??= Get<Chip>()!;
    public int level { get => 0; set { } }

    /// <summary>The piece into which it flies before it ends.</summary>
    protected Chip? CollapseTarget => _collapseTarget.OrNone();

    public abstract string GetChipType();
    public abstract IEnumerator Destroying(string affectorType);
    public abstract IReadOnlyList<string> GetClipNames();

    public bool IsMatchable() => true;
    public bool IsSwappable() => true;
    public virtual bool IsSeedable() => true;
    public virtual bool CanBeReplacedByBooster() => true;
    public bool CanBeCrushedByNearSlot(Side side) => false;
    public List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType) => chip.GetDangeredMatchingArea(stack, crushingType);
    public void SetCollapseTarget(Chip? target) => _collapseTarget = target;
    public virtual void SetData(SlotSettings.ChipData chipData) { }

    protected void PlayBurst(string affectorType)
    {
        if (!SlotEdge.Hides(chip) && (affectorType == "ColorBomb" ? colorBombEffect : matchEffect) is { } effect)
            AnimationAssistant.main.PlayEffect(effect, Object.Position);
    }
}
