namespace Lirra.Game.CC;

/// <summary>Plays an action so many times.</summary>
public sealed class Repeat : ActionInterval
{
    readonly FiniteTimeAction? _innerAction;
    readonly int _times;
    int _total;

    /// <summary>Progress at which the present round ends.</summary>
    float _nextDt;

    public Repeat(FiniteTimeAction? action, int times)
    {
        (_innerAction, _times) = (action, times);
        duration = (action?.GetDuration() ?? 0) * times;
    }

    // An instant action takes no share of the time: it is repeated at once.
    float Share => duration > 0 ? _innerAction!.GetDuration() / duration : 0;

    // The last round ends with the whole: its shares may add up to a little less or more.
    float EndOf(int round) => round < _times ? Share * round : 1;

    public override void StartWithTarget(GameObject inTarget)
    {
        _total = 0;
        _nextDt = EndOf(1);
        base.StartWithTarget(inTarget);
        _innerAction!.StartWithTarget(inTarget);
    }

    public override void LerpAction(float t)
    {
        var inner = _innerAction!;
        if (Share == 0)
        {
            while (_total < _times)
            {
                inner.LerpAction(1);
                inner.Stop();
                if (++_total < _times)
                    inner.StartWithTarget(GetTarget()!);
            }
            return;
        }
        if (t < _nextDt)
        {
            inner.LerpAction(_times * t % 1);
            return;
        }
        if (t > _nextDt)
            while (_total < _times)
            {
                inner.LerpAction(1);
                _total++;
                inner.Stop();
                inner.StartWithTarget(GetTarget()!);
                _nextDt = EndOf(_total + 1);
                if (_nextDt >= t)
                    break;
            }
        if (t >= 1 && _total < _times)
            _total++;
        if (_total == _times)
        {
            inner.LerpAction(1);
            inner.Stop();
        }
        else
            inner.LerpAction(t - (_nextDt - Share));
    }

    public override bool IsDone() => _total == _times;

    public override void Stop()
    {
        _innerAction!.Stop();
        base.Stop();
    }

    public override Action Reverse() => new Repeat(_innerAction!.Reverse() as FiniteTimeAction, _times);
    public override Action Clone() => new Repeat(_innerAction!.Clone() as FiniteTimeAction, _times);
}
