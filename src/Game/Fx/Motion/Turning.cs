namespace Lirra.Game;

/// <summary>Turns about its upright axis like a coin on its edge, without end.</summary>
public sealed class RotatingCoin : Component
{
    /// <summary>Seconds of one turn.</summary>
    public float rotationPeriodSec = 1;

    protected override void OnEnable() => Animate();

    public new void Animate() => StartRoutine(TurnRoutine());

    IEnumerator TurnRoutine()
    {
        Object.LocalRotation = Quaternion.Identity;
        for (var angle = 0f; ; angle += Clock.Delta * 360 / rotationPeriodSec)
        {
            Object.Rotation = Angles.ToRotation(new(0, angle % 360, 0));
            yield return null;
        }
    }
}

/// <summary>Turns step by step like the hand of a clock, also while the game stands still.</summary>
public sealed class RotateByStep : Component
{
    /// <summary>Degrees, clockwise.</summary>
    public float step = 1;

    /// <summary>Steps a second; at 0 it ends.</summary>
    public float speed = 1;

    public bool playOnEnable;

    protected override void OnEnable()
    {
        if (playOnEnable)
            StartRotate();
    }

    public void StartRotate() => StartRoutine(StepRoutine());

    IEnumerator StepRoutine()
    {
        while (speed != 0)
        {
            Object.LocalRotation *= Quaternion.CreateFromAxisAngle(-Vector3.UnitZ, float.DegreesToRadians(step));
            yield return Wait.RealSeconds(1 / speed);
        }
    }
}

/// <summary>Turns evenly.</summary>
public sealed class RotateZ : Component
{
    /// <summary>Degrees a second, against the clock.</summary>
    public float velocity;

    protected override void Step()
        => Object.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(velocity * Clock.Delta));
}
