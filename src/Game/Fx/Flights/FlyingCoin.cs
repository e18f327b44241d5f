namespace Lirra.Game;

/// <summary>A coin that is thrown, shrinks on its way and bursts where it arrives.</summary>
public sealed class FlyingCoin : Component
{
    /// <summary>World units, sideways: nearer counts as there.</summary>
    internal const float Reach = 0.2f;

    /// <summary>Seconds that the burst stays.</summary>
    const float BurstTime = 1;

    /// <summary>Left where the coin arrives.</summary>
    public GameObject? dieFx;

    internal float _deceleration = -10;

    bool _initialized;
    float _angle, _velocity, _sine, _cosine, _sign, _displacementHorizontal, _t;
    Vector3 _endPos, _endScale = Vector3.One;
    Action? _callback;

    /// <summary>World units that each step adds for a second of flight.</summary>
    public FlyingCoin SetInitialVelocity(float velocity)
    {
        _velocity = velocity;
        return this;
    }

    /// <param name="angle">above the horizontal</param>
    public FlyingCoin SetAngleDegrees(float angle)
    {
        _angle = float.DegreesToRadians(angle);
        return this;
    }

    /// <summary>Points of the world; the coin is at the first one at once.</summary>
    public FlyingCoin SetBeginEnd(Vector3 begin, Vector3 end)
    {
        Object.Position = begin;
        _endPos = end;
        return this;
    }

    public FlyingCoin SetCallback(Action? callback)
    {
        _callback = callback;
        return this;
    }

    /// <summary>The local scale with which it arrives; it starts with 1.</summary>
    public FlyingCoin SetEndScale(Vector3 scale)
    {
        _endScale = scale;
        return this;
    }

    public new void Animate()
    {
        var way = _endPos.X - Object.Position.X;
        _sign = way >= 0 ? 1 : -1;
        _displacementHorizontal = MathF.Abs(way);
        (_sine, _cosine) = MathF.SinCos(_angle);
        _initialized = true;
    }

    protected override void FixedStep()
    {
        if (!_initialized)
            return;
        Object.Position += new Vector3(_sign * _velocity * _cosine * _t, _velocity * _sine * _t + _deceleration / 2 * _t * _t, 0);
        _t += Clock.FixedDelta;
        // Below zero once it has flown past: late steps are wider than the reach.
        var gap = (_endPos.X - Object.Position.X) * _sign;
        Object.LocalScale = Slerp(Vector3.One, _endScale, _displacementHorizontal > 0 ? 1 - MathF.Abs(gap) / _displacementHorizontal : 1);
        if (gap <= Reach)
            Arrive();
    }

    void Arrive()
    {
        _initialized = false;
        _callback?.Invoke();
        AudioAssistant.main.Shot("CoinIntoCounter");
        if (dieFx.Exists())
        {
            var burst = dieFx.Copy(Object.Parent);
            burst.Position = Object.Position;
            burst.Rotation = Quaternion.Identity;
            burst.Destroy(BurstTime);
        }
        Object.Destroy();
    }

    /// <summary>Turns the one direction into the other while the length changes evenly.</summary>
    static Vector3 Slerp(Vector3 from, Vector3 to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var (start, end) = (from.Length(), to.Length());
        var angle = start * end > 0 ? MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / (start * end), -1, 1)) : 0;
        var sine = MathF.Sin(angle);
        if (sine < 1e-4f)
            return Vector3.Lerp(from, to, t);
        var direction = from / start * (MathF.Sin((1 - t) * angle) / sine) + to / end * (MathF.Sin(t * angle) / sine);
        return direction * float.Lerp(start, end, t);
    }
}
