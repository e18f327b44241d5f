/*
 * Supplies small parts for sequences: an empty one, a pause and a callback. DelayTime takes up
 * time through its duration alone, as its LerpAction does nothing. Reversed, each gives an equal
 * action.
 */
namespace Lirra.Game.CC;

/// <summary>Does nothing and is done: fills an empty place in a sequence.</summary>
public sealed class ExtraAction() : FiniteTimeAction(0)
{
    public override void Update(float delta) { }
    public override void LerpAction(float progress) { }
    public override Action Reverse() => new ExtraAction();
    public override Action Clone() => new ExtraAction();
}

public sealed class DelayTime(float d) : ActionInterval(d)
{
    public override void LerpAction(float progress) { }
    public override Action Reverse() => new DelayTime(duration);
    public override Action Clone() => new DelayTime(duration);
}

/// <summary>Calls back once, with the target.</summary>
public sealed class Call(Call.CallDelegate aFunction) : ActionInstant
{
    public delegate void CallDelegate(GameObject target);

    public override void DoAction() => aFunction(GetTarget()!);
    /// <summary>
    /// Played backwards, the same delegate is called, and it isn't told the direction.
    /// </summary>
    public override Action Reverse() => new Call(aFunction);
    public override Action Clone() => new Call(aFunction);
}
