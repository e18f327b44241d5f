using System.Runtime.InteropServices;

namespace Lirra.Runtime;

/// <summary>
/// Throws a burst of particles. Light that belongs behind the pieces is drawn in <see cref="BackLayer"/>, everything else in the
/// view's own layer. Playing and stopping also reach the views below the object.
/// </summary>
[AnimationStage(AnimationStage.Particles)]
public sealed class ParticleView : Renderer
{
    /// <summary>More than this is never in the air: further bursts keep their light and two pieces of matter.</summary>
    public const int MostParticles = 200, MostGlows = 16;

    /// <summary>Slots from the centre at which particles start.</summary>
    const float StartDistance = 0.45f;

    /// <summary>Share of the speed that the air takes a second.</summary>
    const float Drag = 4;

    static int inTheAir, glows;

    // Not the game's dice: what is thrown for show must not change what falls next.
    static readonly Random chance = new();

    readonly List<Particle> particles = [];
    float time, nextThrow;

    /// <summary>Length of a slot where the particles are: in the object's space, or in the world for trails.</summary>
    float slot;

    Vector3 before;
    int started;

    /// <summary>For weak devices: half as many particles, and no light behind the pieces.</summary>
    public static bool IsSparing { get; set; }

    [Authored] public Burst? Burst { get; set; }

    /// <summary>The colour of what bursts.</summary>
    [Authored] public Color Own { get; set; } = Color.White;

    /// <summary>Picks the picture with this ending where a look has several ("red" of the petals); without it they are mixed.</summary>
    [Authored] public string Variant { get; set; } = "";

    /// <summary>Length of a slot in the object's space: the board's by default, 74 in windows.</summary>
    [Authored] public float Unit { get; set; } = 0.7111111f;

    /// <summary>All sizes, speeds and distances times this.</summary>
    [Authored] public float Size { get; set; } = 1;

    [Authored] public bool PlayOnEnable { get; set; } = true;

    /// <summary>Particles stay where they were thrown when the object moves on.</summary>
    [Authored] public bool Trails { get; set; }

    [Authored] public DrawLayer BackLayer { get; set; }
    [Authored] public int BackOrder { get; set; }

    /// <summary>New particles still come.</summary>
    public bool IsEmitting { get; private set; }

    /// <summary>Particles fly or will still come, here or in a view below.</summary>
    public bool IsAlive => IsAliveIn(Object);

    static bool IsAliveIn(GameObject at)
    {
        if (at.Get<ParticleView>() is { } view && (view.IsEmitting || view.particles.Count > 0))
            return true;
        for (var i = 0; i < at.Children.Count; i++)
            if (IsAliveIn(at.Children[i]))
                return true;
        return false;
    }

    /// <summary>What flies now; writable, so that the game can fade or move it.</summary>
    public Span<Particle> Particles => CollectionsMarshal.AsSpan(particles);

    /// <summary>Seconds in which it throws.</summary>
    public float Duration => Burst?.Duration ?? 0;

    public float Lifetime => Burst?.Lifetime ?? 0;

    /// <summary>Throws from the start; what flies goes on.</summary>
    public void Play()
    {
        Start();
        foreach (var child in Object.Children)
            foreach (var below in child.GetAllBelow<ParticleView>())
                below.Start();
    }

    /// <summary>No new particles; those in the air go on, or vanish at once when cleared.</summary>
    public void Stop(bool clear = false)
    {
        End(clear);
        foreach (var child in Object.Children)
            foreach (var below in child.GetAllBelow<ParticleView>())
                below.End(clear);
    }

    void Start()
    {
        (IsEmitting, time, nextThrow, started) = (Burst != null, 0, 0, 0);
        // What is left behind keeps the size that the object had when it set out.
        before = Object.Position;
        slot = Trails ? Unit * Object.WorldScale.X : Unit;
    }

    void End(bool clear)
    {
        IsEmitting = false;
        if (clear)
            Clear();
    }

    /// <summary>Puts these in place of all that flies.</summary>
    public void SetParticles(ReadOnlySpan<Particle> now)
    {
        Clear();
        particles.AddRange(now);
        foreach (ref var particle in Particles)
            Count(particle, 1);
    }

    /// <summary>Removes what flies.</summary>
    public void Clear()
    {
        foreach (ref var particle in Particles)
            Count(particle, -1);
        particles.Clear();
    }

    protected override void OnEnable()
    {
        if (Burst is { } burst && burst.Parts.Any(part => part.Look.IsBehind))
            _ = Object.Get<ParticleBack>() ?? Object.Add<ParticleBack>();
        if (PlayOnEnable)
            Start();
    }

    protected override void OnDisable() => End(true);

    protected override void Animate()
    {
        if (particles.Count > 0)
            Move(Clock.Delta);
        if (IsEmitting && Clock.Delta > 0)
            Emit();
    }

    void Emit()
    {
        if (Burst is not { } burst)
            return;
        if (burst.Every > 0)
        {
            // A thing that stands still leaves no trail.
            var place = Object.Position;
            var isStill = Trails && Vector3.DistanceSquared(place, before) < 1e-8f;
            before = place;
            for (; nextThrow <= time; nextThrow += burst.Every)
                for (var i = 0; i < burst.Parts.Count && !isStill; i++)
                    Throw(burst, burst.Parts[i]);
        }
        else
        {
            for (var i = 0; i < burst.Parts.Count; i++)
                if (burst.Parts[i].Delay <= time + 1e-4f && (started & 1 << i) == 0)
                {
                    started |= 1 << i;
                    Throw(burst, burst.Parts[i]);
                }
            IsEmitting = started != (1 << burst.Parts.Count) - 1;
        }
        time += Clock.Delta;
    }

    void Throw(Burst burst, BurstPart part)
    {
        var look = part.Look;
        var count = part.Count;
        if (look.IsBehind ? glows >= MostGlows : inTheAir + count > MostParticles)
            count = look.IsLight ? look.IsBehind ? 0 : 1 : Math.Min(count, 2);
        if (IsSparing)
            count = look.IsBehind ? 0 : (count + 1) / 2;
        var turn = Between(0f, 360f);
        for (var i = 0; i < count; i++)
        {
            var angle = burst.IsThrown ? Between(60f, 85f) : turn + 360f * i / count;
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            var way = new Vector2(cos, sin);
            var speed = part.Speed * Size * (1 + Between(-0.3f, 0.3f));
            var size = part.From * Size * (count > 1 ? 1 + Between(-0.25f, 0.25f) : 1);
            var particle = new Particle
            {
                Position = part.Speed > 0 && count > 1 && !burst.IsThrown ? way * StartDistance * Size : default,
                Velocity = way * speed,
                Life = part.Life,
                StartSize = size,
                Growth = part.From == 0 ? 1 : part.To / part.From,
                StartColor = part.IsOwnColor ? Own : part.Color ?? (look.Colors.Length > 0 ? look.Colors[i % look.Colors.Length] : Color.White),
                Fall = part.Fall * Size,
                Look = look,
                Sprite = Pick(look, i),
                Angle = look.Motion == ParticleMotion.Tumble && look.Sprites.Length + count > 2 ? Between(0f, 360f) : 0,
                Spin = look.Motion switch { ParticleMotion.Tumble when !look.IsLight => Between(-360f, 360f), ParticleMotion.Whirl => -180, _ => 0 },
            };
            if (Trails)
            {
                var place = Object.ToWorld;
                particle.Position += new Vector2(place.M41, place.M42) / slot;
                if (look.Motion == ParticleMotion.Follow)
                    particle.Angle = Angles.Of(place.M11, place.M12);
            }
            Count(particle, 1);
            particles.Add(particle);
        }
    }

    Sprite Pick(ParticleLook look, int index)
    {
        if (look.Sprites.Length > 1 && Variant != "")
            foreach (var sprite in look.Sprites)
                if (sprite.Name.EndsWith(Variant, StringComparison.Ordinal))
                    return sprite;
        return look.Sprites[index % look.Sprites.Length];
    }

    static float Between(float low, float high) => low + (high - low) * chance.NextSingle();

    static void Count(in Particle particle, int change)
    {
        inTheAir += change;
        if (particle.Look.IsBehind)
            glows += change;
    }

    void Move(float delta)
    {
        var kept = 0;
        var drag = MathF.Exp(-Drag * delta);
        foreach (ref var particle in Particles)
        {
            particle.Age += delta;
            if (particle.Age >= particle.Life)
            {
                Count(particle, -1);
                continue;
            }
            particle.Velocity *= drag;
            particle.Velocity.Y -= particle.Fall * delta;
            particle.Position += particle.Velocity * delta;
            particle.Angle += particle.Spin * delta;
            particles[kept++] = particle;
        }
        particles.RemoveRange(kept, particles.Count - kept);
    }

    public override Bounds LocalBounds
    {
        get
        {
            if (particles.Count == 0)
                return default;
            Vector2 low = new(float.MaxValue), high = new(float.MinValue);
            foreach (ref readonly var particle in Particles)
            {
                low = Vector2.Min(low, particle.Position - new Vector2(particle.Size));
                high = Vector2.Max(high, particle.Position + new Vector2(particle.Size));
            }
            var box = new Bounds(new(low * slot, 0), new(high * slot, 0));
            return Trails && Matrix4x4.Invert(Object.ToWorld, out var toLocal) ? box.Moved(toLocal) : box;
        }
    }

    protected internal override void Draw(Painter painter) => Draw(painter, behind: false);

    internal void Draw(Painter painter, bool behind)
    {
        var toWorld = Trails ? Matrix4x4.Identity : Object.ToWorld;
        var tint = Shade;
        foreach (ref readonly var particle in Particles)
            if (particle.Look.IsBehind == behind)
                painter.Draw(particle.Sprite, PlaceOf(particle) * toWorld, particle.Color * tint, particle.Look.IsLight);
    }

    Matrix4x4 PlaceOf(in Particle particle)
    {
        var size = particle.Size * slot / particle.Sprite.Size.X;
        var angle = particle.Angle;
        var width = size;
        switch (particle.Look.Motion)
        {
            case ParticleMotion.Lead:
                angle = Angles.Of(particle.Velocity.X, particle.Velocity.Y) + 90;
                break;
            case ParticleMotion.Sway:
                angle = 15 * MathF.Sin(particle.Age * 6);
                break;
            case ParticleMotion.Flutter:
                width *= MathF.Cos(particle.Age * 9 + particle.Spin);
                break;
        }
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(cos * width, sin * width, 0, 0, -sin * size, cos * size, 0, 0, 0, 0, 1, 0, particle.Position.X * slot, particle.Position.Y * slot, 0, 1);
    }
}
