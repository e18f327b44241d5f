namespace Lirra.Runtime;

/// <summary>Whether masks cut a picture that has no stencil settings of its own.</summary>
public enum MaskInteraction
{
    None,

    /// <summary>Seen only where a mask has been drawn before.</summary>
    Inside,

    /// <summary>Seen only where none has.</summary>
    Outside,
}

/// <summary>
/// What cameras draw. All renderers of the world share one order: sorting layer, order, the material's queue, place in the
/// canvas tree, depth (far first), age.
/// </summary>
public abstract class Renderer : Component
{
    static Material? usual;

    Material? material, own;
    MaterialValues? values;
    uint boundsVersion = uint.MaxValue;
    Bounds bounds, localBounds;
    internal int Slot = -1;
    internal uint Age;

    /// <summary>Frame in which a camera last saw it.</summary>
    internal int SeenFrame = -1;

    /// <summary>Its place among what was drawn last, while two pictures are compared.</summary>
    internal int FirstPiece;

    [Authored] public DrawLayer SortingLayer { get; set; }

    /// <summary>Within the sorting layer; higher ones are drawn later. −32768 to 32767.</summary>
    [Authored] public int Order { get; set; }

    /// <summary>The shared material; changes to it show on all that use it. Never none: without one it is the class's usual.</summary>
    [Authored]
    public Material Material
    {
        get => material ?? DefaultMaterial;
        set => material = value;
    }

    /// <summary>The same, but none stands for the usual one: for whoever changes the material for a while and puts it back.</summary>
    public Material? GivenMaterial
    {
        get => material;
        set => material = value;
    }

    /// <summary>False while it uses its class's usual material.</summary>
    public bool HasMaterial => material != null;

    /// <summary>This renderer's private material: a copy of the shared one, made when first asked for.</summary>
    public Material OwnMaterial
        => own != null && ReferenceEquals(material, own) ? own : material = own = Material.Copy();

    [Authored] public MaskInteraction MaskInteraction { get; set; }

    /// <summary>Opacity beside that of its colours: what fades set.</summary>
    public virtual float Alpha { get; set; } = 1;

    /// <summary>What fades and animations make of the colours drawn here; every class multiplies its own with it.</summary>
    protected virtual Color Shade => Object.PoseTint is var tint ? tint with { A = tint.A * Alpha } : default;

    /// <summary>Values that stand over the material's for this renderer alone.</summary>
    public MaterialValues Values => values ??= new();

    internal MaterialValues? OwnValues => values is { Count: > 0 } ? values : null;

    /// <summary>Multiplied with what is drawn, corner by corner: gets the corner's place in the object's space. Between corners colours run evenly.</summary>
    public Func<Vector2, Color>? CornerTint { get; set; }

    /// <summary>Cuts off what lies outside a box of the world; none cuts nothing.</summary>
    public Bounds? Clip { get; set; }

    /// <summary>Its box in the world as it now stands.</summary>
    public Bounds Bounds
    {
        get
        {
            var local = LocalBounds;
            var toWorld = Object.ToWorld;
            if (boundsVersion != Object.PlaceVersion || local != localBounds)
            {
                (boundsVersion, localBounds) = (Object.PlaceVersion, local);
                bounds = local.Moved(toWorld);
            }
            return bounds;
        }
    }

    /// <summary>Some camera saw it in the last frame.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>It came into or went out of all cameras' view.</summary>
    public event Action<bool>? VisibilityChanged;

    /// <summary>Its box in the object's own space.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>What it looks like; called once for each camera that sees it.</summary>
    protected internal abstract void Draw(Painter painter);

    protected virtual Material DefaultMaterial => usual ??= Material.Find("Sprites/Default");

    /// <summary>Layer and order last taken from a canvas; what still has them has none of its own.</summary>
    internal (DrawLayer Layer, int Order) Inherited;

    /// <summary>Its turn in its canvas, counted through the tree; 0 outside canvases.</summary>
    protected internal int Place { get; set; }

    internal override void RunningChanged(bool running)
    {
        if (running)
            Renderers.Add(this);
        else
        {
            Renderers.Remove(this);
            See(false);
        }
        if (Object.IsOnCanvas)
            Layout.TreeChanged();
    }

    internal void See(bool visible)
    {
        if (IsVisible == visible)
            return;
        IsVisible = visible;
        try
        {
            VisibilityChanged?.Invoke(visible);
        }
        catch (Exception error)
        {
            Log.Error(this, error);
        }
    }
}
