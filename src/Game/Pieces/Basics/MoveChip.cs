/*
 * Rewards the player with one to three extra moves when the piece is destroyed. Destroying bursts
 * it, lets it merge into a collapse target if it has one, frees its slot and hands over to
 * FlyWhenDestroyed. That routine chooses a destination, waits for the flight and only then raises
 * the session's move count. The colour bomb calls FlyWhenDestroyed directly when it replaces such
 * a piece, so the routine can't rely on Destroying having run.
 */
namespace Lirra.Game;

/// <summary>A coloured piece with a number: destroyed, it gives that many more moves.</summary>
public sealed class MoveChip : ColoredChip, IConditionGenerate
{
    static readonly string[] clipNames = ["Destroying"];

    public SpriteView? count;

    /// <summary>Pictures of the numbers, from one move on.</summary>
    public List<Sprite> numbers = [];

    readonly ProtectedInt moves = new();

    /// <summary>0, 1 or 2: one move fewer than it gives.</summary>
    public int movesCount
    {
        get => moves.Value;
        set
        {
            // Anything outside 0 and 1 becomes 2, negative numbers too: a level value of 5 or -1
            // gives three moves.
            moves.Value = value is 0 or 1 ? value : 2;
            if (count.Exists() && movesCount < numbers.Count)
                count.Sprite = numbers[movesCount];
        }
    }

    /// <summary>
    /// A random count serves until SetData overwrites it with the level's value.
    /// </summary>
    protected override void OnCreate() => movesCount = Dice.Range(0, 3);

    public override string GetChipType() => "MoveChip";
    public override void SetData(SlotSettings.ChipData chipData) => movesCount = chipData.level;
    public override IReadOnlyList<string> GetClipNames() => clipNames;

    static bool IsBonusStage => SessionAssistant.main.State == SessionAssistant.SessionState.BonusMatching;

    public bool CanGenerate(int2 coord) => !IsBonusStage && SessionAssistant.main.MovesCount != 0;

    public override IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        PlayBurst(affectorType);
        yield return null;

        var session = SessionAssistant.main;
        // Taken before the merge, so the count at this moment decides the destination: with 5
        // asked for and 3 done, 2 are wanted and the piece goes to the target bar.
        var wanted = session.moveChipCountTotal - session.moveChipCountDone.Value;
        var target = CollapseTarget;
        if (target != null)
            yield return Merging.Run(chip, target, targetBar: true);
        chip.ResetImpulse();
        chip.ParentRemove();
        yield return FlyWhenDestroyed(wanted, target != null, destroyAfter: false);
    }

    /// <summary>Flies to the target that counts move pieces, or else to the moves, and then gives its own.</summary>
    /// <param name="itemCount">move pieces that the level still asks for</param>
    public IEnumerator FlyWhenDestroyed(int itemCount, bool isCollapse, bool destroyAfter)
    {
        if (itemCount > 0)
        {
            if (ChipTargetBar.main is { } bar)
                yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.MoveChip, isCollapse);
        }
        else if (LimitationMask.main?.GetBelow<Label>() is { } counter && !IsBonusStage)
            yield return FlyToCounter(counter.Object);

        // Asked again after the flight, during which the bonus stage may have begun; no moves are
        // added then.
        if (!IsBonusStage)
        {
            AudioAssistant.main.Shot("MoveChipAddMoves");
            SessionAssistant.main.MovesCount += movesCount + 1;
            UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, SessionAssistant.main.MovesCount);
        }
        chip.Play("Destroying");
        while (chip.IsPlaying("Destroying"))
            yield return null;
        // Only a caller that has no other clean-up asks for this, as the colour bomb does;
        // Destroying passes false.
        if (destroyAfter)
            Object.Destroy();
    }

    IEnumerator FlyToCounter(GameObject counter)
    {
        const int InFront = 10;
        // The using spans the yield, so the flight stays registered until FlyToTarget has
        // finished.
        using var flight = Targets.main.BeginFlight(FieldTarget.MoveChip);
        ChipTargetBar.Reorder(Object, "UI", InFront);
        yield return FlyToTarget(counter);
    }

    /// <summary>A path that bulges to one side and gathers speed.</summary>
    public IEnumerator FlyToTarget(GameObject target)
    {
        if (!target.Exists())
            yield break;
        SkipMasking.SkipObject(Object);
        var speed = Dice.Range(0.8f, 1.2f);
        var start = Object.Position;
        var way = target.Position - start;
        // At right angles to the way and 20 to 40 percent of its length: a way of (10, 0) bulges
        // by 2 to 4 upwards, or downwards after the toss below.
        var bulge = new Vector3(-way.Y, way.X, 0) * Dice.Range(0.2f, 0.4f);
        if (Dice.Value > 0.5f)
            bulge = -bulge;
        for (var time = 0f; time < 1 && target.Exists();)
        {
            time += Clock.Delta * speed;
            // The target's position is read anew each frame, so a moving target is still met. The
            // sine is 0 at both ends and 1 halfway, where easing has covered just a quarter of the
            // way.
            var aim = target.Position + bulge * MathF.Sin(time * MathF.PI);
            Object.Position = Vector3.Lerp(start, aim, MathF.Min(EasingFunctions.easeInQuad(time), 1));
            yield return null;
        }
        // The last step usually overshoots time 1, where the sine is no longer exactly 0; this
        // puts the piece right on the target.
        if (target.Exists())
            Object.Position = target.Position;
    }
}
