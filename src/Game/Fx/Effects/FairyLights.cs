using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// Light around lamps that breathes, each in its own time. It does so in steps that nobody sees, so that the screen can rest between them.
/// </summary>
public sealed class FairyLights : Renderer
{
    /// <summary>Places in the object's space, "664,533 688,530"; a third number is that light's own size there.</summary>
    public string lamps = "";

    public Sprite? sprite;
    public Color color = Color.White;

    /// <summary>World units across, for lights without a size of their own.</summary>
    public float size = 0.3f;

    /// <summary>Breaths in six seconds, about.</summary>
    public float speed = 0.9f;

    /// <summary>Share of the light that is left at the darkest moment.</summary>
    public float low = 0.72f;

    /// <summary>Changes a second, and the least share of the light that one of them is.</summary>
    const float Rate = 5, Least = 0.05f;

    Vector3[] places = [];
    Bounds bounds;

    protected override void OnCreate()
    {
        places = [.. lamps.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(Parse)];
        var unit = MathF.Abs(Object.WorldScale.X);
        if (places.Length > 0)
            bounds = places.Select(place => Bounds.Around(place with { Z = 0 }, new(place.Z > 0 ? place.Z : size / unit))).Aggregate(static (all, one) => all.Including(one));
    }

    static Vector3 Parse(string place)
    {
        var numbers = Array.ConvertAll(place.Split(','), static number => float.Parse(number, CultureInfo.InvariantCulture));
        return new(numbers[0], numbers[1], numbers.ElementAtOrDefault(2));
    }

    public override Bounds LocalBounds => bounds;

    protected override void Draw(Painter painter)
    {
        if (sprite == null)
            return;
        var unit = MathF.Abs(Object.WorldScale.X);
        var time = MathF.Floor(Clock.Now * Rate) / Rate * speed;
        foreach (var place in places)
        {
            var wide = place.Z > 0 ? place.Z * unit : size;
            var own = (place.X * 5.3f + place.Y * 3.1f) * unit;
            var breath = 0.5f + 0.3f * MathF.Sin(time + own) + 0.2f * MathF.Sin(time * 2.7f + own * 1.7f);
            var strength = MathF.Round(float.Lerp(low, 1, breath) / Least) * Least;
            var light = color * Shade;
            painter.Draw(sprite, Matrix4x4.CreateTranslation(Object.ToWorldPoint(place with { Z = 0 })), new SpriteShape(new(-wide / 2), new(wide)),
                light.WithAlpha(light.A * strength), additive: true);
        }
    }
}
