namespace Lirra.Runtime;

/// <summary>A picture of the interface: fills its object's <see cref="Box"/> and has its turn in the canvas tree.</summary>
public abstract class Graphic : Renderer, ILayoutElement
{
    static Material? usual;

    ColorFade opacity = new(Color.White), controlTint = new(Color.White);

    internal float GroupAlpha = 1;

    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Takes the pointer, for itself or for a control above it.</summary>
    [Authored] public bool IsTarget { get; set; } = true;

    /// <summary>Opacity beside that of <see cref="Color"/> and of the groups above.</summary>
    public override float Alpha
    {
        get => opacity.Now.A;
        set => opacity.Set(new(1, 1, 1, value));
    }

    /// <summary>Lets <see cref="Alpha"/> go evenly to a value.</summary>
    public void FadeTo(float alpha, float seconds, bool unscaled = false) => opacity.Start(new(1, 1, 1, alpha), seconds, unscaled);

    /// <summary>How a control shows its state, beside the picture's own colour.</summary>
    internal void TintTo(Color tint, float seconds) => controlTint.Start(tint, seconds, unscaled: true);

    /// <summary>The canvas nearest above.</summary>
    public Canvas? Canvas { get; private set; }

    internal ClipBox? ClippedBy { get; private set; }

    public Rect Rect => Object.Box?.Rect ?? default;

    public override Bounds LocalBounds
    {
        get
        {
            var rect = Rect;
            return new(new(rect.Min, 0), new(rect.Max, 0));
        }
    }

    protected override Color Shade
    {
        get
        {
            var shade = base.Shade * controlTint.Now;
            return shade with { A = shade.A * GroupAlpha };
        }
    }

    /// <summary>The colour that is drawn: its own, with what fades, animations and controls make of it.</summary>
    protected Color Tint => Color * Shade;

    protected override Material DefaultMaterial => usual ??= Material.Find("UI/Default");

    /// <summary>Whether a point, in the object's own units, hits it.</summary>
    public virtual bool Hits(Vector2 local) => Rect.Contains(local);

    internal void Join(Canvas canvas, DrawLayer layer, int order, ClipBox? clip)
        => (Canvas, SortingLayer, Order, ClippedBy) = (canvas, layer, order, clip);

    public virtual float Minimum(int axis) => 0;

    /// <summary>The size that the content would like; −1 for no say.</summary>
    public virtual float Preferred(int axis) => -1;

    protected override void OnEnable() => Layout.MarkForRebuild(Object.Box);
}
