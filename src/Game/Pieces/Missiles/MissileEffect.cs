namespace Lirra.Game;

/// <summary>A burst that flies from one object to another, wherever both go meanwhile.</summary>
public sealed class MissileEffect : Component
{
    /// <summary>Templates of what flies, and of what is seen where it arrives.</summary>
    public GameObject? missle, explosion;

    /// <summary>Seconds.</summary>
    public float duration = 1;

    /// <summary>What its light is tinted with.</summary>
    [NotAuthored] public Color color = Color.White;

    GameObject? _start, _end;

    public bool IsArrived { get; private set; }

    /// <summary>Until the last of its sparks has gone out.</summary>
    public bool IsPlaying { get; private set; }

    public static MissileEffect CreateMissileEffect(string template, GameObject start, GameObject end)
    {
        var missile = Content.GetItem<MissileEffect>(template) ?? throw new InvalidOperationException($"Template '{template}' has no {nameof(MissileEffect)}");
        (missile._start, missile._end) = (start, end);
        return missile;
    }

    protected override void OnStart() => StartRoutine(FlyRoutine());

    IEnumerator FlyRoutine()
    {
        if (!_start.Exists() || !_end.Exists())
        {
            Object.Destroy();
            yield break;
        }
        IsPlaying = true;
        var normal = Bend(_start.Position, _end.Position);
        var (flying, effect) = Throw(missle!, _start.Position);
        for (var t = 0f; t < 1;)
        {
            if (!_start.Exists() || !_end.Exists())
            {
                flying.Destroy();
                Object.Destroy();
                yield break;
            }
            t = MathF.Min(1, t + Clock.Delta / duration);
            var before = flying.Position;
            flying.Position = Vector3.Lerp(_start.Position, _end.Position + normal * MathF.Sin(MathF.PI * t), EasingFunctions.easeInOutQuad(t));
            if (flying.Position - before is var way && way != Vector3.Zero)
                flying.Angle = Angles.Of(way.X, way.Y);
            yield return null;
        }
        effect.OrNone()?.Stop(clear: false);
        IsArrived = true;
        if (_end.Exists() && explosion != null)
        {
            var (burst, sparks) = Throw(explosion, _end.Position);
            while (sparks.OrNone()?.IsAlive == true)
                yield return null;
            burst.Destroy();
        }
        while (effect.OrNone()?.IsAlive == true)
            yield return null;
        flying.Destroy();
        IsPlaying = false;
        Object.Destroy();
    }

    (GameObject Item, ParticleView? Effect) Throw(GameObject template, Vector3 position)
    {
        var item = Assets.Copy(template.Name);
        item.Position = position;
        Tint(item, color);
        var effect = item.GetBelow<ParticleView>();
        effect?.Play();
        return (item, effect);
    }

    /// <summary>Gives an effect the colour of what it belongs to.</summary>
    internal static void Tint(GameObject effect, Color color)
    {
        foreach (var view in effect.GetAllBelow<ParticleView>())
            view.Own = color;
        foreach (var light in effect.GetAllBelow<SpriteView>())
            light.Color = color;
    }

    /// <summary>A sideways push for the middle of a flight: a fifth to two fifths of its length, to either side.</summary>
    public static Vector3 Bend(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var normal = new Vector3(-way.Y, way.X, 0) * Dice.Range(0.2f, 0.4f);
        return Dice.Value > 0.5f ? -normal : normal;
    }
}
