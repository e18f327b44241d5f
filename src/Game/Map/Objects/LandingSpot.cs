namespace Lirra.Game;

/// <summary>Where a bird likes to sit. Scared, it flies out of sight, and after a while it is back.</summary>
public sealed class LandingSpot : Component
{
    /// <summary>How far off it is out of sight, in world units.</summary>
    static readonly Vector2 Away = new(5, 6);

    const float FlightTime = 1.3f, LeastAbsence = 5, LongestAbsence = 12;

    // What moves for show leaves the game's dice alone.
    static readonly Random chance = new();

    /// <summary>An object below the spot, that looks to the right.</summary>
    public SpriteView bird = null!;

    /// <summary>Knows the clips "Scare", before it flies, "Fly", and "Peck" for whenever it likes.</summary>
    public ClipPlayer clips = null!;

    /// <summary>What a scared bird leaves behind.</summary>
    public ParticleView? feathers;

    Sprite? sitting;
    bool isAway;

    protected override void OnCreate() => sitting = bird.Sprite;

    protected override void OnEnable()
    {
        Land();
        StartRoutine(Sit());
    }

    /// <summary>The bird flies off, if one sits here.</summary>
    public void ReleaseChild()
    {
        if (isAway || !IsActiveAndEnabled)
            return;
        SetAway(true);
        StopRoutines();
        StartRoutine(FlyRound());
    }

    void Land()
    {
        SetAway(false);
        (bird.Sprite, bird.Order) = (sitting, 0);
        bird.Object.IsActive = true;
        bird.Object.LocalPosition = default;
    }

    /// <summary>An empty spot can't be tapped.</summary>
    void SetAway(bool away)
    {
        isAway = away;
        Get<Collider>()?.Enabled = !away;
    }

    IEnumerator Sit()
    {
        while (true)
        {
            yield return Wait.Seconds(2 + 6 * chance.NextSingle());
            if (chance.Next(3) == 0)
                Look(chance.Next(2) == 0);
            else
                clips.Play("Peck");
        }
    }

    void Look(bool right) => bird.Object.LocalScale = new(right ? 1 : -1, 1, 1);

    IEnumerator FlyRound()
    {
        var toRight = chance.Next(2) == 0;
        Look(toRight);
        clips.Play("Scare");
        feathers.OrNone()?.Play();
        yield return Wait.Seconds(0.25f);
        bird.Order = 1;                                         // over the trees
        var away = Away * new Vector2(toRight ? 1 : -1, 1);
        yield return Fly(default, away);
        bird.Object.IsActive = false;
        yield return Wait.Seconds(LeastAbsence + (LongestAbsence - LeastAbsence) * chance.NextSingle());
        bird.Object.IsActive = true;
        Look(!toRight);
        yield return Fly(away, default);
        Land();
        StartRoutine(Sit());
    }

    /// <summary>Steeply where it sits, and level far away.</summary>
    IEnumerator Fly(Vector2 from, Vector2 to)
    {
        clips.Play("Fly");
        for (var t = 0f; t < 1;)
        {
            t = MathF.Min(1, t + Clock.Delta / FlightTime);
            var sideways = to == default ? EasingFunctions.easeOutQuad(t) : EasingFunctions.easeInQuad(t);
            bird.Object.Position = Object.Position + new Vector3(from + (to - from) * new Vector2(sideways, t), 0);
            yield return null;
        }
        clips.Stop();
    }
}
