namespace Lirra.Game.CC;

/// <summary>Plays an action again and again until it is stopped; only on its own, never as a part of another action.</summary>
public sealed class RepeatForever(ActionInterval? action) : ActionInterval
{
    readonly ActionInterval? _innerAction = action;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _innerAction!.StartWithTarget(inTarget);
    }

    public override void Update(float dt)
    {
        var inner = _innerAction!;
        inner.Update(dt);
        if (!inner.IsDone())
            return;
        // The time beyond the end counts for the next round.
        var excess = inner.GetCompletedTime() - inner.GetDuration();
        if (excess > inner.GetDuration())
            excess %= inner.GetDuration();
        inner.StartWithTarget(GetTarget()!);
        inner.Update(0);
        inner.Update(excess);
    }

    public override void LerpAction(float progress) => throw new NotImplementedException("An endless action has no progress: run it on its own");

    public override bool IsDone() => false;

    public override Action Reverse() => new RepeatForever(_innerAction!.Reverse() as ActionInterval);
    public override Action Clone() => new RepeatForever(_innerAction);
}
