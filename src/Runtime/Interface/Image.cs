namespace Lirra.Runtime;

/// <summary>A sprite in its rectangle. Without a sprite it is an area of plain colour.</summary>
public class Image : Graphic
{
    Sprite? sprite;

    [Authored]
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            var sizeDiffers = sprite?.Pixels != value?.Pixels;
            sprite = value;
            if (sizeDiffers && IsActiveAndEnabled)
                Layout.MarkForRebuild(Object.Box);
        }
    }

    [Authored] public SpriteMode Mode { get; set; }

    /// <summary>How much of it is seen, 0 to 1.</summary>
    [Authored] public float Fill { get; set; } = 1;

    [Authored] public FillFrom FillFrom { get; set; }

    /// <summary>Keeps the sprite's proportions, centred in the rectangle.</summary>
    [Authored] public bool KeepAspect { get; set; }

    [Authored] public bool FlipX { get; set; }
    [Authored] public bool FlipY { get; set; }

    /// <summary>Units of the canvas for a unit of the file, for borders and repeats.</summary>
    [Authored] public float Unit { get; set; } = 1;

    /// <summary>Adds its light to what lies behind.</summary>
    [Authored] public bool Additive { get; set; }

    /// <summary>Gives the rectangle the sprite's own size.</summary>
    public void SetNativeSize()
    {
        if (sprite != null)
            Object.Box?.SetSize(sprite.Pixels);
    }

    public override float Preferred(int axis) => sprite == null ? -1 : sprite.Pixels[axis] * Unit;

    protected internal override void Draw(Painter painter)
    {
        var tint = Tint;
        if (tint.A <= 0 || Fill <= 0)
            return;
        var area = Rect;
        if (sprite == null)
        {
            painter.Draw(Plain, null, Matrix4x4.CreateScale(area.Width, area.Height, 1) * Matrix4x4.CreateTranslation(area.X, area.Y, 0) * Object.ToWorld, tint, Additive);
            return;
        }
        if (KeepAspect)
        {
            var size = sprite.Pixels * MathF.Min(area.Width / sprite.Pixels.X, area.Height / sprite.Pixels.Y);
            area = new(area.Center - size / 2, size);
        }
        painter.Draw(sprite, Object.ToWorld, new SpriteShape(area.Min, area.Size, Mode, Unit) { Fill = Fill, From = FillFrom, FlipX = FlipX, FlipY = FlipY }, tint, Additive);
    }

    static readonly Mesh Plain = MakePlain();

    static Mesh MakePlain()
    {
        var mesh = new Mesh { Name = "Plain" };
        mesh.Set([new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], [], [], [0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
