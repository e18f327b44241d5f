namespace Lirra.Game;

/// <summary>
/// Moves an object along a way. A figure that walks on it makes whole steps, whatever the pace, forward and back in time.
/// Without points it stays where its last way ended.
/// </summary>
public sealed class PathControl : TimelineClip
{
    /// <summary>How the object is turned and stretched at a point of the way.</summary>
    public sealed class PathTransformPoint
    {
        /// <summary>Degrees about x, y and z.</summary>
        public Vector3 rotation;
        public Vector3 scale = Vector3.One;
    }

    static readonly PathTransformPoint Usual = new();

    public PathCore path = new();

    /// <summary>Share of the way by share of the time; without it slow at both ends.</summary>
    public Curve? progressCurve;

    public bool isAdditionalTransform;
    public List<PathTransformPoint> transformPoints = [];

    /// <summary>Height by which it is drawn before or behind others, where that isn't its place's own.</summary>
    public float? depth;

    /// <summary>The figure's animation on the way.</summary>
    public string plays = "";

    PathCore own = null!;
    ISkeletonView? figure;
    TrackEntry? entry;
    float step, last;
    int steps;

    protected override void Open()
    {
        own = path.Copy();
        own.holder = place => Director.ToWorld(new(place.X, place.Y), depth);
    }

    protected override void Begin()
    {
        (entry, last, steps) = (null, 0, -1);
        figure = plays == "" ? null : Target!.GetBelow<ISkeletonView>(inactive: true);
        if (figure is not { IsValid: true })
            return;
        entry = figure.State.Set(0, plays, loop: true);
        figure.FlipX = own.Evaluate(1).X < own.Evaluate(0).X;
        if (!entry.Animation.Carries)
            return;
        entry.TimeScale = 0;
        entry.Mix = 0;
        figure.Skeleton.IsLed = true;
        figure.Skeleton.Land();
        var drawn = figure.Skeleton.StepLength * MathF.Abs(((Component)figure).Object.WorldScale.X);
        step = own.PathLength / MathF.Max(1, MathF.Round(own.PathLength / drawn));
    }

    protected override void Step()
    {
        if (own.waypoints.Count == 0 || Target is not { } target)
            return;
        var progress = progressCurve?.Evaluate(Share) ?? Share * Share * (3 - 2 * Share);
        target.Position = own.Evaluate(progress);
        if (isAdditionalTransform)
            Turn(target, progress);
        if (entry is { Animation.Carries: true } && step > 0)
            Walk(progress * own.PathLength);
    }

    protected override void End(bool cut)
    {
        if (entry == null || figure == null)
            return;
        entry.TimeScale = 1;
        figure.Skeleton.IsLed = false;
        entry = null;
    }

    /// <summary>The feet pass each other after every step, so the distance says how far the animation is.</summary>
    void Walk(float distance)
    {
        if (distance < last || distance - last > step)
            figure!.Skeleton.Land();
        last = distance;
        entry!.Follow(distance / step * entry.Duration / 2);
        var now = (int)(distance / step + 0.001f);
        if (now == steps)
            return;
        steps = now;
        var (from, to) = (At(now * step), At((now + 1) * step));
        figure!.Skeleton.Step(new(from.X, from.Y), new(to.X, to.Y));
    }

    Vector3 At(float distance) => own.EvaluateWaypoint(own.DistanceToWaypoint(distance));

    void Turn(GameObject target, float progress)
    {
        var share = own.FindBoundingIndices(progress, out var i, out var j) - i;
        var (a, b) = (PointAt(i), PointAt(j));
        var turn = Vector3.Lerp(a.rotation, b.rotation, Math.Clamp(share, 0, 1)) * (MathF.PI / 180);
        target.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, turn.X) * Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn.Y)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turn.Z);
        target.LocalScale = Vector3.Lerp(a.scale, b.scale, share);
    }

    PathTransformPoint PointAt(int index) => index < transformPoints.Count ? transformPoints[index] : Usual;
}
