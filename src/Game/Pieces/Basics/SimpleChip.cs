/*
 * Ends a plain coloured piece in one of two ways, after an optional merge into its collapse
 * target. If the level still asks for pieces of its name, it leaves its slot and flies to the
 * target bar; otherwise it plays its clip and leaves the slot afterwards.
 */
namespace Lirra.Game;

/// <summary>The plain coloured pieces: they match, fly to their target or burst, and merge where a special piece forms.</summary>
public sealed class SimpleChip : ColoredChip
{
    static readonly string[] clipNames = ["Destroying", "Collecting"];

    public override string GetChipType() => "SimpleChip";
    public override IReadOnlyList<string> GetClipNames() => clipNames;

    public override IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        // With the field out of view, burst and clip are both skipped, but the slot is still
        // freed.
        if (GameCamera.main.IsFieldVisible)
            PlayBurst(affectorType);
        yield return null;

        var isWanted = SessionAssistant.main.GetCountOfEachTargetCount(Object.Name) > 0;
        var target = CollapseTarget;
        if (target != null)
        {
            yield return CollapseRoutine(target, isWanted);
            // The slot stays taken until the merge is over. ParentRemove runs again further down
            // on this path, so it must tolerate a repeated call.
            chip.ParentRemove();
        }
        if (isWanted)
        {
            chip.ResetImpulse();
            chip.ParentRemove();
            if (ChipTargetBar.main is { } bar)
                yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.Chip, target != null);
            yield break;
        }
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
