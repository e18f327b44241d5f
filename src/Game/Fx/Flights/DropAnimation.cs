namespace Lirra.Game;

/// <summary>
/// Carries an item through the air to where it is counted, then goes. Whoever throws it says where to, starts it, and learns from
/// <see cref="onFlyFinished"/> that it has landed.
/// </summary>
public sealed class DropAnimation : Component
{
    public enum EffectType
    {
        LinearFly = 0,

        /// <summary>Sideways off the straight line by a tenth of its length.</summary>
        ArcFly = 1,

        /// <summary>First somewhere near, and after a rest to the target.</summary>
        ScatterFly = 2,
    }

    /// <summary>Local scale at the end of the flight.</summary>
    public Vector3 targetScale = Vector3.One;

    public EffectType effectType = EffectType.LinearFly;

    /// <summary>Flights a second, or units a second without <see cref="constantTime"/>.</summary>
    public float speed = 1;

    /// <summary>Every flight takes as long, however far it goes.</summary>
    public bool constantTime = true;

    /// <summary>Turns round twice on the way.</summary>
    public bool rotate;

    public bool flyOnAwake;
    public ClipPlayer? m_Animation;

    /// <summary>Clips before and after the flight.</summary>
    public string animationStart = "", animationFinish = "";

    /// <summary>Plays during the flight, and at its end.</summary>
    public ParticleView? flyEffect, dieEffect;

    /// <summary>Once, when the flight is over, also when its target went away meanwhile.</summary>
    public event Action onFlyFinished = static () => { };

    public DropTarget? dropTarget;
    public GameObject? targetTransform;

    public GameObject? TargetTransform => dropTarget.Exists() ? dropTarget.Object : targetTransform.OrNone();

    /// <summary>The target may still be set after this, within the same frame.</summary>
    public void StartFly()
    {
        if (!Object.IsActiveInTree)
            return;
        if (flyEffect.Exists())
            flyEffect.Play();
        StartRoutine(FlyRoutine());
    }

    public void SetDropTarget(GameObject transform) => targetTransform = transform;

    public void SetDropTarget(DropTarget target) => dropTarget = target;

    /// <summary>For items without a place to go to: plays the end clip and goes.</summary>
    public void Dissapear() => StartRoutine(DissapearRoutine());

    protected override void OnCreate()
    {
        if (flyOnAwake)
            StartFly();
    }

    IEnumerator FlyRoutine()
    {
        yield return null;
        if (animationStart != "")
            yield return PlayRoutine(animationStart);
        if (TargetTransform != null)
            switch (effectType)
            {
                case EffectType.LinearFly:
                    yield return StraightRoutine(bulging: false);
                    break;
                case EffectType.ArcFly:
                    yield return StraightRoutine(bulging: true);
                    break;
                case EffectType.ScatterFly:
                    yield return ScatterRoutine();
                    break;
            }

        if (flyEffect.Exists())
            flyEffect.Stop();
        if (dieEffect.Exists())
            dieEffect.Play();
        onFlyFinished();
        if (animationFinish != "")
            yield return PlayRoutine(animationFinish);

        if (rotate)
            Object.Rotation = Quaternion.Identity;
        if (TargetTransform is { } target)
            Object.Position = target.Position;
        Object.LocalScale = targetScale;
        while (flyEffect.Exists() && flyEffect.IsAlive || dieEffect.Exists() && dieEffect.IsAlive)
            yield return null;
        Object.Destroy();
    }

    IEnumerator PlayRoutine(string clip)
    {
        if (!m_Animation.Exists())
            yield break;
        m_Animation.Play(clip);
        while (m_Animation.Exists() && m_Animation.IsPlaying)
            yield return null;
    }

    float Rate(float distance) => constantTime ? speed : speed / distance;

    static float Step(float rate) => MathF.Min(1, Clock.Delta * rate);

    IEnumerator StraightRoutine(bool bulging)
    {
        var (start, startScale) = (Object.Position, Object.LocalScale);
        var way = TargetTransform!.Position - start;
        var rate = Rate(way.Length());
        var bulge = bulging ? new Vector3(-way.Y, way.X, 0) * (way.Y < 0 ? -0.1f : 0.1f) : Vector3.Zero;
        for (var t = 0f; t < 1;)
        {
            t += Step(rate);
            if (TargetTransform is not { IsActiveInTree: true } target)
                yield break;
            Object.Position = Vector3.Lerp(start, target.Position, MathF.Min(1, t * t)) + bulge * MathF.Sin(MathF.PI * t);
            if (rotate)
                Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -720 * t * (MathF.PI / 180));
            Object.LocalScale = Vector3.Lerp(startScale, targetScale, MathF.Min(1, t));
            yield return null;
        }
    }

    IEnumerator ScatterRoutine()
    {
        var start = Object.Position;
        var near = start + new Vector3(4 * Dice.Value - 1, 4 * Dice.Value - 1, 0);
        var rate = Rate(Vector3.Distance(start, near));
        for (var t = 0f; t < 1;)
        {
            t += Step(rate);
            Object.Position = Vector3.Lerp(start, near, Math.Clamp(EasingFunctions.easeInOutQuad(t), 0, 1));
            yield return null;
        }
        yield return Wait.Seconds(1);

        start = Object.Position;
        for (var t = 0f; t < 1;)
        {
            t += Step(speed);
            if (TargetTransform is not { IsActiveInTree: true } target)
                yield break;
            Object.Position = Vector3.Lerp(start, target.Position, MathF.Min(1, t * t));
            yield return null;
        }
    }

    IEnumerator DissapearRoutine()
    {
        if (m_Animation.Exists() && animationFinish != "")
            yield return PlayRoutine(animationFinish);
        Object.Destroy();
    }
}
