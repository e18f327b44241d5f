namespace Lirra.Game;

/// <summary>Lets a character stand and walk on the map's path, and show feelings where it stands.</summary>
public sealed class CharacterNavigation : Component
{
    const string Idle = "idle", Walk = "walk";

    /// <summary>Near enough to a waypoint to stand at it.</summary>
    const float Reach = 0.01f;

    public NavSplinePath? path;
    public SkeletonView figure = null!;

    /// <summary>World units a second.</summary>
    public float speed = 1.2f;

    float _position, _target;
    Routine? _walk, _feeling;

    public bool IsMoving => _walk is { HasEnded: false };

    public int GetWaypointsNumber() => path.OrNone()?.waypoints.Count ?? 0;

    /// <summary>Whether it stands at a place of the path, counted in waypoints.</summary>
    public bool IsInTarget(float waypoint) => !IsMoving && MathF.Abs(_position - waypoint) < Reach;

    protected override void OnEnable() => Play(Idle, loop: true);

    protected override void OnDisable() => _walk = _feeling = null;

    /// <summary>Puts it there at once.</summary>
    public void SpawnTo(float waypoint)
    {
        StopMoving();
        Place(waypoint);
    }

    /// <summary>Walks there; who walks already goes on to the new place.</summary>
    public void MoveTo(float waypoint)
    {
        _target = waypoint;
        if (!IsMoving)
            _walk = StartRoutine(WalkRoutine());
    }

    public void StopMoving()
    {
        if (!IsMoving)
            return;
        _walk!.Stop();
        Play(Idle, loop: true);
    }

    IEnumerator WalkRoutine()
    {
        _feeling?.Stop();
        Play(Walk, loop: true);
        while (MathF.Abs(_target - _position) >= Reach && path.Exists())
        {
            var (at, end) = (path.GetPathDistanceFromPosition(_position), path.GetPathDistanceFromPosition(_target));
            var step = Clock.Delta * speed;
            var next = MathF.Abs(end - at) <= step ? _target : path.GetPathPositionFromDistance(at + MathF.Sign(end - at) * step);
            var before = Object.Position.X;
            Place(next);
            if (MathF.Abs(Object.Position.X - before) > 0.1f * step)
                figure.FlipX = Object.Position.X < before;
            yield return null;
        }
        Play(Idle, loop: true);
    }

    /// <summary>Whoever stands lower on the map stands before the others.</summary>
    void Place(float position)
    {
        _position = position;
        if (!path.Exists())
            return;
        var place = path.EvaluatePosition(position);
        Object.Position = place with { Z = place.Y };
    }

    void Play(string animation, bool loop) => figure.State.Set(0, animation, loop);

    /// <summary>Plays a feeling once. The callback comes at its end, and also when it can't be played.</summary>
    public void StartAnimation(string animation, Action? onFinish = null, float delay = 0)
    {
        _feeling?.Stop();
        if (!Object.IsActiveInTree || IsMoving || figure.Data?.FindAnimation(animation) == null)
            onFinish?.Invoke();
        else
            _feeling = StartRoutine(FeelingRoutine(animation, onFinish, delay));
    }

    IEnumerator FeelingRoutine(string animation, Action? onFinish, float delay)
    {
        try
        {
            if (delay > 0)
                yield return Wait.Seconds(delay);
            Play(animation, loop: false);
            while (figure.State.Current(0) is { IsComplete: false } entry && entry.Name == animation)
                yield return null;
            if (!IsMoving)
                Play(Idle, loop: true);
        }
        finally
        {
            onFinish?.Invoke();
        }
    }
}
