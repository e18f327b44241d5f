/*
 * Runs the end of a plain piece as a coroutine. Destroying marks the piece, shows the burst effect
 * and then takes up to two steps: merging into the collapse target if one was set, and then either
 * the flight to the target bar, if the level still wants this piece, or the bursting clip. Every
 * path that runs to its end detaches the piece from its parent.
 */
namespace Lirra.Game;

/// <summary>The plain coloured pieces: they match, fly to their target or burst, and merge where a special piece forms.</summary>
public sealed class SimpleChip : Component, IChipLogic, IAnimateChip
{
    static readonly string[] clipNames = ["Destroying", "Collecting"];

    /// <summary>Template of what is seen when it bursts, and when a colour bomb does it.</summary>
    public ParticleView? matchEffect, colorBombEffect;

    Chip? piece, _collapseTarget;

    /// <summary>
    /// Looked up on first use and then kept, so it works without a creation step.
    /// </summary>
    public Chip chip => piece ??= Get<Chip>()!;
    public int level { get => 0; set { } }

    public string GetChipType() => "SimpleChip";
    public bool IsMatchable() => true;
    public bool IsSwappable() => true;
    public bool IsSeedable() => true;
    public bool CanBeReplacedByBooster() => true;
    public bool CanBeCrushedByNearSlot(Side side) => false;
    public List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType) => chip.GetDangeredMatchingArea(stack, crushingType);
    public void SetCollapseTarget(Chip? target) => _collapseTarget = target;
    public void SetData(SlotSettings.ChipData chipData) { }
    public IReadOnlyList<string> GetClipNames() => clipNames;

    public IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        // A colour bomb uses only its own effect: if that is missing nothing is shown, and
        // matchEffect does not step in.
        if (GameCamera.main.IsFieldVisible && (affectorType == "ColorBomb" ? colorBombEffect : matchEffect) is { } effect)
            AnimationAssistant.main.PlayEffect(effect, Object.Position);
        // The collapse target and the wanted count are read only after this wait, so a target set
        // in the meantime still counts.
        yield return null;

        var isWanted = SessionAssistant.main.GetCountOfEachTargetCount(Object.Name) > 0;
        var isMerging = _collapseTarget.Exists();
        if (isMerging)
        {
            // The merge has to finish before the piece is detached. A merged piece then goes on to
            // the steps below, so ParentRemove is called a second time for it.
            yield return CollapseRoutine(_collapseTarget!, isWanted);
            chip.ParentRemove();
        }
        // A wanted piece flies instead of playing the clip. Without a target bar it is just
        // detached, and the routine ends.
        if (isWanted)
        {
            chip.ResetImpulse();
            chip.ParentRemove();
            if (ChipTargetBar.main is { } bar)
                yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.Chip, isMerging);
            yield break;
        }
        // With the field out of view there is nothing to wait for, so the piece is detached at
        // once.
        if (GameCamera.main.IsFieldVisible)
        {
            chip.Play("Destroying");
            while (chip.IsPlaying("Destroying"))
                yield return null;
        }
        chip.ParentRemove();
    }

    public IEnumerator CollapseRoutine(Chip target, bool targetBar) => Merging.Run(chip, target, targetBar);
}
