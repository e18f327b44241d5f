using System.Globalization;

namespace Lirra.Game;

/// <summary>Light around the lamps of a string, or behind lit windows: one object for all of them.</summary>
public sealed class FairyLights : Renderer
{
    /// <summary>Places in the object's space, "664,533 688,530".</summary>
    public string lamps = "";

    public Sprite? sprite;
    public Color color = Color.White;

    /// <summary>World units across.</summary>
    public float size = 0.3f;

    Vector2[] places = [];
    Bounds bounds;

    protected override void OnCreate()
    {
        places = [.. lamps.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(Parse)];
        // What shines beyond the outermost lamps is too little to be missed.
        if (places.Length > 0)
            bounds = places.Select(static place => new Bounds(new(place, 0), new(place, 0))).Aggregate(static (all, one) => all.Including(one));
    }

    static Vector2 Parse(string place)
    {
        var comma = place.IndexOf(',');
        return new(float.Parse(place[..comma], CultureInfo.InvariantCulture), float.Parse(place[(comma + 1)..], CultureInfo.InvariantCulture));
    }

    public override Bounds LocalBounds => bounds;

    protected override void Draw(Painter painter)
    {
        if (sprite == null)
            return;
        var shape = new SpriteShape(new(-size / 2), new(size));
        foreach (var place in places)
            painter.Draw(sprite, Matrix4x4.CreateTranslation(Object.ToWorldPoint(new(place, 0))), shape, color * Shade, additive: true);
    }
}
