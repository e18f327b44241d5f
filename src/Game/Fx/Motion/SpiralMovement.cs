/*
 * Moves an object around its parent's origin while radius and speed shrink, then lets its
 * particles fade out. Animate resets the run, puts the object at its first place at once and
 * starts Move, which waits, plays the particles and advances once a frame. IsAnimating holds from
 * the delay until the fade begins, or until the component is disabled. The controller starts all
 * spirals below it and reports whether one still runs.
 */
namespace Lirra.Game;

/// <summary>Circles its parent's middle on a shrinking way, then its sparks go out.</summary>
public sealed class SpiralMovement : Component
{
    const float FadeOut = 0.8f;

    public bool clockwise, playOnStart;

    /// <summary>Begins anywhere on the circle.</summary>
    public bool randomizeRadialOffset;

    /// <summary>Degrees.</summary>
    public float radialOffset;

    public float delaySeconds;
    public float initialRadius, endRadius;

    /// <summary>Radians a second, and what is lost of them each second.</summary>
    public float angularSpeed, deceleration;

    /// <summary>Lost from the radius each second.</summary>
    public float movementDelta;

    bool _isAnimating;
    float _animationTime, _currentRadius, _currentSpeed;

    protected override void OnStart()
    {
        if (playOnStart)
            Animate();
    }

    protected override void OnDisable() => _isAnimating = false;

    public bool IsAnimating() => _isAnimating;

    public new void Animate()
    {
        (_animationTime, _currentRadius, _currentSpeed) = (0, initialRadius, angularSpeed);
        // Overwrites the authored offset, so a later run without the random choice begins at the
        // last drawn angle.
        if (randomizeRadialOffset)
            radialOffset = Dice.Range(0, 360);
        Place();
        StartRoutine(Move());
    }

    IEnumerator Move()
    {
        _isAnimating = true;
        yield return Wait.Seconds(delaySeconds);
        foreach (var sparks in Object.GetAllBelow<ParticleView>())
            sparks.Play();
        while (_currentRadius > endRadius)
        {
            Place();
            _animationTime += Clock.Delta;
            _currentRadius -= movementDelta * Clock.Delta;
            _currentSpeed -= deceleration * Clock.Delta;
            // Spent speed ends the way even if the radius is still larger than endRadius.
            if (_currentSpeed <= 0)
                break;
            yield return null;
        }
        GetBelow<FadeOutParticles>()?.BeginFadeOut(FadeOut);
        _isAnimating = false;
    }

    void Place()
    {
        // Whole time multiplied by present speed, not a sum of frames, so lost speed also acts on
        // the way already made: from speed 4 with deceleration 1, it is 3 radians after one second
        // and 4 after two, plus the offset.
        var angle = _animationTime * (clockwise ? -1 : 1) * _currentSpeed + float.DegreesToRadians(radialOffset);
        Object.LocalPosition = new(MathF.Cos(angle) * _currentRadius, MathF.Sin(angle) * _currentRadius, 0);
    }
}

/// <summary>Starts all spirals below it.</summary>
public sealed class SpiralMovementController : Component
{
    List<SpiralMovement> spiralMovements = [];

    public new void Animate()
    {
        // Collected anew at each call, so spirals added since the last one start too.
        spiralMovements = Object.GetAllBelow<SpiralMovement>(inactive: !IsActiveAndEnabled);
        foreach (var spiral in spiralMovements)
            spiral.Animate();
    }

    public bool IsAnimating() => spiralMovements.Exists(spiral => spiral.IsAnimating());
}
