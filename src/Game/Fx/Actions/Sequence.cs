/*
 * Plays one action up to a split point and another after it, both within one progress of 0 to 1.
 * The split is the first action's share of the joint duration, and LerpAction stretches each side
 * of it to a full progress. _last tells which part was applied last, so that a change of part
 * starts the new one and finishes the old one.
 */
namespace Lirra.Game.CC;

/// <summary>Plays two actions one after the other; longer lists nest.</summary>
public sealed class Sequence : ActionInterval
{
    readonly FiniteTimeAction?[] finiteTimeActions;

    /// <summary>The one applied last, −1 before the first.</summary>
    int _last = -1;

    /// <summary>Progress at which the second takes over.</summary>
    float _split;

    public Sequence(FiniteTimeAction? action1, FiniteTimeAction? action2)
    {
        finiteTimeActions = [action1, action2];
        duration = (action1?.GetDuration() ?? 0) + (action2?.GetDuration() ?? 0);
    }

    public Sequence(params FiniteTimeAction[] list) : this(list.Length > 0 ? list[0] : new ExtraAction(), Rest(list)) { }

    static FiniteTimeAction Rest(FiniteTimeAction[] list)
    {
        if (list.Length < 2)
            return new ExtraAction();
        // Built from the back: for a, b, c, d this goes from d to (c, d) to (b, (c, d)). The
        // constructor puts a in front.
        var rest = list[^1];
        for (var i = list.Length - 2; i > 0; i--)
            rest = new Sequence(list[i], rest);
        return rest;
    }

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _last = -1;
        _split = finiteTimeActions[0]!.GetDuration() / duration;
    }

    public override void LerpAction(float t)
    {
        var (first, second) = (finiteTimeActions[0]!, finiteTimeActions[1]!);
        int found;
        float progress;
        if (t < _split)
        {
            found = 0;
            progress = _split == 0 ? 1 : t / _split;
            // An ease can bring the progress back below the split; the second part is then
            // returned to its start and stopped.
            if (_last == 1)
            {
                second.LerpAction(0);
                second.Stop();
            }
        }
        else
        {
            found = 1;
            // With a split of 0.25, t = 0.625 gives 0.5. A split of 1 leaves the second part no
            // time, and the division would be 0 / 0.
            progress = _split == 1 ? 1 : (t - _split) / (1 - _split);
            // One step may jump over the whole first part. It is started here so that it can still
            // be finished and its effect isn't lost.
            if (_last == -1)
                first.StartWithTarget(GetTarget()!);
            if (_last != 1)
            {
                first.LerpAction(1);
                first.Stop();
            }
        }
        var action = finiteTimeActions[found]!;
        if (found == _last && action.IsDone())
            return;
        if (found != _last)
            action.StartWithTarget(GetTarget()!);
        action.LerpAction(progress);
        _last = found;
    }

    public override void Stop()
    {
        if (_last != -1)
            finiteTimeActions[_last]!.Stop();
        base.Stop();
    }

    public override Action Reverse() => new Sequence(finiteTimeActions[1]!.Reverse() as FiniteTimeAction, finiteTimeActions[0]!.Reverse() as FiniteTimeAction);
    public override Action Clone() => new Sequence(finiteTimeActions[0]!.Clone() as FiniteTimeAction, finiteTimeActions[1]!.Clone() as FiniteTimeAction);
}
