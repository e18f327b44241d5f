namespace Lirra.Game;

/// <summary>Flies its own object to a place along a bend, or an S.</summary>
public sealed class MissileDynamic : Component
{
    [NotAuthored] public Vector2 targetPosition;
    public bool playOnAwake = true;

    /// <summary>Called once: when it has arrived, or when the flight is cut short.</summary>
    [NotAuthored] public Action finishAction = static () => { };

    /// <summary>Degrees; a note to whoever authors the object, without effect on the flight.</summary>
    public float angle;

    bool _isFinishInvoked;

    protected override void OnCreate()
    {
        if (playOnAwake)
            Play();
    }

    public void Play() => StartRoutine(PlayRoutine());

    IEnumerator PlayRoutine()
    {
        var startPosition = Object.Position;
        var finalPosition = new Vector3(targetPosition, 0);
        var speed = Dice.Range(6f, 8f) / MathF.Max(Vector3.Distance(startPosition, finalPosition), 1e-3f);
        var normal = MissileEffect.Bend(startPosition, finalPosition);
        var swing = normal.X < 0 ? MathF.Tau : MathF.PI;
        for (var time = 0f; time < 1;)
        {
            time += Clock.Delta * speed;
            var eased = Math.Clamp(EasingFunctions.easeInOutQuad(time), 0, 1);
            Object.Position = Vector3.Lerp(startPosition, finalPosition + normal * MathF.Sin(time * swing), eased);
            yield return null;
        }
        _isFinishInvoked = true;
        finishAction();
    }

    protected override void OnDisable()
    {
        if (_isFinishInvoked)
            return;
        _isFinishInvoked = true;
        finishAction();
    }
}
