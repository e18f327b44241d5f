using System.Globalization;

namespace Lirra.Game;

/// <summary>Light around the lamps of a string, or behind lit windows: one object for all of them.</summary>
public sealed class FairyLights : Renderer
{
    /// <summary>Places in the object's space, "664,533 688,530"; a third number is that light's own size there.</summary>
    public string lamps = "";

    public Sprite? sprite;
    public Color color = Color.White;

    /// <summary>World units across, for lights without a size of their own.</summary>
    public float size = 0.3f;

    Vector3[] places = [];
    Bounds bounds;

    protected override void OnCreate()
    {
        places = [.. lamps.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(Parse)];
        // What shines beyond the outermost lamps is too little to be missed.
        if (places.Length > 0)
            bounds = places.Select(static place => new Bounds(place with { Z = 0 }, place with { Z = 0 })).Aggregate(static (all, one) => all.Including(one));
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
        foreach (var place in places)
        {
            var wide = place.Z > 0 ? place.Z * unit : size;
            painter.Draw(sprite, Matrix4x4.CreateTranslation(Object.ToWorldPoint(place with { Z = 0 })), new SpriteShape(new(-wide / 2), new(wide)), color * Shade, additive: true);
        }
    }
}
