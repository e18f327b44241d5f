namespace Lirra.Game;

/// <summary>Takes the controller beside it from one end of its way to the other.</summary>
public sealed class NavLineAnimator : Component
{
    /// <summary>In a loop: always the same way, or back and forth.</summary>
    public enum AnimationMode { Forward = 0, PingPong = 1 }

    public AnimationMode animationMode;

    /// <summary>Pace by how much of the way is over.</summary>
    public Curve movementDynamic = new((0, 1), (1, 1));

    public bool loop, autoPlay;

    /// <summary>Shares of the way a second.</summary>
    public float speed = 1;

    public Signal onStopAction = new();

    NavLineController _navController = null!;

    public bool IsPlaying { get; set; }

    protected override void OnCreate() => _navController = Get<NavLineController>()!;

    protected override void OnStart()
    {
        if (autoPlay)
            Play();
    }

    // Who is switched off on the way could never arrive.
    protected override void OnDisable() => IsPlaying = false;

    public void Play()
    {
        if (!IsPlaying)
            StartRoutine(MoveRoutine());
    }

    public void JumpStart() => _navController.path = 0;
    public void JumpEnd() => _navController.path = _navController.MaxPos;

    /// <summary>The end that is farther away.</summary>
    float Target => _navController.path < _navController.MaxPos * 0.5f ? _navController.MaxPos : 0;

    IEnumerator MoveRoutine()
    {
        IsPlaying = true;
        yield return null;
        var (start, target) = (_navController.path, Target);
        do
        {
            for (var t = 0f; t < 1;)
            {
                t += Clock.Delta * speed * movementDynamic.Evaluate(t);
                _navController.path = start + (target - start) * Math.Clamp(t, 0, 1);
                yield return null;
            }
            if (animationMode == AnimationMode.PingPong)
                (start, target) = (target, Target);
        }
        while (loop);
        IsPlaying = false;
        onStopAction.Invoke();
    }
}
