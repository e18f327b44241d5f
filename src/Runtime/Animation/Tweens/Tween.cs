namespace Lirra.Runtime;

/// <summary>
/// A single change over time, run by the runtime after the frame's routines. It ends when its target is destroyed.
/// <code>yield return Tween.Scale(icon, 1.2f, 0.1f).Ease(Tween.Out).Wait();</code>
/// </summary>
public sealed class Tween
{
    static readonly List<Tween> running = [];

    readonly Entity target;
    readonly float seconds;
    readonly Action<float> apply;
    Action? begin;
    Func<float, float> ease = Soft;
    Action? onStep, onDone;
    float time, delay;
    bool hasBegun;

    static Tween() => Frame.Join(FramePhase.Tweens, RunAll);

    Tween(Entity target, float seconds, Action? begin, Action<float> apply)
    {
        (this.target, this.seconds, this.begin, this.apply) = (target, seconds, begin, apply);
        running.Add(this);
    }

    // The usual shapes; any function from 0..1 to 0..1 will do.
    public static float Soft(float t) => 0.5f - 0.5f * MathF.Cos(MathF.PI * t);
    public static float Linear(float t) => t;
    public static float In(float t) => t * t;
    public static float Out(float t) => t * (2 - t);

    /// <summary>False once it has ended or was killed.</summary>
    public bool IsActive { get; private set; } = true;

    public static Tween Value(Entity target, float from, float to, float seconds, Action<float> set)
        => new(target, seconds, null, t => set(from + (to - from) * t));

    /// <summary>To a place in the world.</summary>
    public static Tween Move(GameObject target, Vector3 to, float seconds)
    {
        var from = Vector3.Zero;
        return new(target, seconds, () => from = target.Position, t => target.Position = from + (to - from) * t);
    }

    public static Tween MoveLocal(GameObject target, Vector3 to, float seconds)
    {
        var from = Vector3.Zero;
        return new(target, seconds, () => from = target.LocalPosition, t => target.LocalPosition = from + (to - from) * t);
    }

    /// <summary>From its place through the points, smoothly; local or in the world.</summary>
    public static Tween Path(GameObject target, ReadOnlySpan<Vector3> points, float seconds, bool local = false)
    {
        var way = points.ToArray();
        Spline? spline = null;
        return new(target, seconds, () => spline = new([local ? target.LocalPosition : target.Position, .. way]), t =>
        {
            if (local)
                target.LocalPosition = spline!.AtLength(t);
            else
                target.Position = spline!.AtLength(t);
        });
    }

    public static Tween Scale(GameObject target, float to, float seconds) => Scale(target, new Vector3(to), seconds);

    public static Tween Scale(GameObject target, Vector3 to, float seconds)
    {
        var from = Vector3.One;
        return new(target, seconds, () => from = target.LocalScale, t => target.LocalScale = from + (to - from) * t);
    }

    /// <summary>To a local angle in degrees, the shortest way.</summary>
    public static Tween Rotate(GameObject target, float to, float seconds)
    {
        float from = 0, turn = 0;
        return new(target, seconds, () => turn = Angles.Difference(from = target.Angle, to), t => target.Angle = from + turn * t);
    }

    /// <summary>A picture's opacity.</summary>
    public static Tween Fade(SpriteView target, float to, float seconds)
    {
        float from = 0;
        return new(target, seconds, () => from = target.Color.A, t => target.Color = target.Color.WithAlpha(from + (to - from) * t));
    }

    public Tween Ease(Func<float, float> shape)
    {
        ease = shape;
        return this;
    }

    public Tween Ease(Curve curve) => Ease(curve.Evaluate);

    /// <summary>Begins so many seconds later, from the state that it then finds.</summary>
    public Tween After(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Called after each change.</summary>
    public Tween OnStep(Action action)
    {
        onStep += action;
        return this;
    }

    public Tween OnDone(Action action)
    {
        onDone += action;
        return this;
    }

    /// <summary>For routines: waits until it has ended or was killed.</summary>
    public IEnumerator Wait()
    {
        while (IsActive)
            yield return null;
    }

    /// <param name="complete">goes to its end first, with its callbacks</param>
    public void Kill(bool complete = false)
    {
        if (!IsActive)
            return;
        if (complete && !IsGone)
            Advance(float.MaxValue);
        IsActive = false;
    }

    /// <summary>Ends all that change this object or component; of an object also those of its components.</summary>
    public static void KillAll(Entity target, bool complete = false)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].target == target || running[i].target is Component component && component.Object == target)
                running[i].Kill(complete);
    }

    bool IsGone => !target.Exists();

    void Advance(float delta)
    {
        time += delta;
        if (time < delay)
            return;
        if (!hasBegun)
        {
            hasBegun = true;
            begin?.Invoke();
        }
        var share = seconds <= 0 ? 1 : MathF.Min(1, (time - delay) / seconds);
        apply(ease(share));
        onStep?.Invoke();
        if (share < 1)
            return;
        IsActive = false;
        onDone?.Invoke();
    }

    static void RunAll()
    {
        for (int i = 0, end = running.Count; i < end; i++)
        {
            var tween = running[i];
            if (tween.IsActive && tween.IsGone)
                tween.IsActive = false;
            if (!tween.IsActive)
                continue;
            try
            {
                tween.Advance(Clock.Delta);
            }
            catch (Exception error)
            {
                tween.IsActive = false;
                Log.Error(tween.target as Component, error);
            }
        }
        running.RemoveAll(static tween => !tween.IsActive);
    }
}
