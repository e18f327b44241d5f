namespace Lirra.Runtime;

/// <summary>Shows a sprite at its object's place.</summary>
public sealed class SpriteView : Renderer
{
    [Authored] public Sprite? Sprite { get; set; }
    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public bool FlipX { get; set; }
    [Authored] public bool FlipY { get; set; }

    /// <summary>Width and height in the object's space; zero is the sprite's own.</summary>
    [Authored] public Vector2 Size { get; set; }

    [Authored] public SpriteMode Mode { get; set; }

    /// <summary>How much of it is seen, 0 to 1.</summary>
    [Authored] public float Fill { get; set; } = 1;

    [Authored] public FillFrom FillFrom { get; set; }

    /// <summary>Adds its light to what lies behind.</summary>
    [Authored] public bool Additive { get; set; }

    /// <summary>The size it is drawn at, in the object's space.</summary>
    public Vector2 DrawnSize => Size != Vector2.Zero ? Size : Sprite?.Size ?? Vector2.Zero;

    public override Bounds LocalBounds
    {
        get
        {
            if (Sprite is not { } sprite)
                return default;
            var size = DrawnSize;
            var low = LowCorner(sprite, size);
            return new(new(low, 0), new(low + size, 0));
        }
    }

    protected internal override void Draw(Painter painter)
    {
        if (Sprite is not { } sprite || Color.A <= 0)
            return;
        var size = DrawnSize;
        var shape = new SpriteShape(LowCorner(sprite, size), size, Mode) { Fill = Fill, From = FillFrom, FlipX = FlipX, FlipY = FlipY };
        painter.Draw(sprite, Object.ToWorld, shape, Color * Shade, Additive);
    }

    // A flip mirrors the picture about the object's place, not about its own middle.
    Vector2 LowCorner(Sprite sprite, Vector2 size)
        => new Vector2(FlipX ? sprite.Pivot.X - 1 : -sprite.Pivot.X, FlipY ? sprite.Pivot.Y - 1 : -sprite.Pivot.Y) * size;
}
