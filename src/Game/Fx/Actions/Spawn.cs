/*
 * Runs two actions side by side by giving both the same progress. That only works if they last
 * equally long, so the constructor pads the shorter one with a delay. Starting, lerping and
 * stopping then go to _one first and to _two after it.
 */
namespace Lirra.Game.CC;

/// <summary>Plays two actions at once; the shorter one waits for the longer. Longer lists nest.</summary>
public sealed class Spawn : ActionInterval
{
    FiniteTimeAction? _one, _two;

    public Spawn(FiniteTimeAction? action1, FiniteTimeAction? action2)
    {
        (_one, _two) = (action1, action2);
        AccumulateDuration();
    }

    public Spawn(FiniteTimeAction[] arrayOfActions) : this(First(arrayOfActions), Rest(arrayOfActions)) { }

    static FiniteTimeAction First(FiniteTimeAction[] list)
    {
        if (list.Length < 3)
            Log.Error("Array length should greater than 2");
        return list[0];
    }

    static FiniteTimeAction Rest(FiniteTimeAction[] list)
    {
        var rest = list.Length > 1 ? list[^1] : throw new IndexOutOfRangeException($"A group needs two actions or more, not {list.Length}");
        for (var i = list.Length - 2; i > 0; i--)
            rest = new Spawn(list[i], rest);
        return rest;
    }

    void AccumulateDuration()
    {
        // With durations 1 and 3 the whole lasts 3, and _one becomes a Sequence of itself and a
        // delay of 2, so it is through at a third of the progress.
        var (one, two) = (_one?.GetDuration() ?? 0, _two?.GetDuration() ?? 0);
        duration = MathF.Max(one, two);
        if (one > two)
            _two = new Sequence(_two, new DelayTime(one - two));
        else if (one < two)
            _one = new Sequence(_one, new DelayTime(two - one));
    }

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _one?.StartWithTarget(inTarget);
        _two?.StartWithTarget(inTarget);
    }

    public override void LerpAction(float t)
    {
        _one?.LerpAction(t);
        _two?.LerpAction(t);
    }

    public override void Stop()
    {
        _one?.Stop();
        _two?.Stop();
        base.Stop();
    }

    /// <summary>
    /// The padding is reversed too: the delay then comes first, and the shorter action ends
    /// together with the longer one.
    /// </summary>
    public override Action Reverse() => new Spawn(_one?.Reverse() as FiniteTimeAction, _two?.Reverse() as FiniteTimeAction);
    public override Action Clone() => new Spawn(_one?.Clone() as FiniteTimeAction, _two?.Clone() as FiniteTimeAction);
}
