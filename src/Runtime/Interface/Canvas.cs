namespace Lirra.Runtime;

/// <summary>
/// Carries interface objects. One that stands by itself fills its camera's view, whatever the camera does, and gives its
/// objects the units of the art files. One within another only has a sorting layer and order of its own.
/// </summary>
public sealed class Canvas : Component
{
    static readonly List<Canvas> roots = [];
    static int seenTree = -1;

    // What the last fitting went by.
    Camera? fittedTo;
    uint cameraPlace, parentPlace;
    (float, int, int, Vector2, float) fittedBy;
    DrawLayer? sortingLayer;
    int? order;

    /// <summary>Who sees it; none for the main camera.</summary>
    [Authored] public Camera? Camera { get; set; }

    /// <summary>Units that always find room, on a screen that is higher than wide. A wide one has room for them lying down.</summary>
    [Authored] public Vector2 ReferenceSize { get; set; } = new(720, 1280);

    /// <summary>World units from the camera to the canvas.</summary>
    [Authored] public float Distance { get; set; } = 100;

    /// <summary>The layer of everything on it. None within another canvas: as there.</summary>
    [Authored]
    public DrawLayer? SortingLayer
    {
        get => sortingLayer;
        set
        {
            sortingLayer = value;
            TreeChanged();
        }
    }

    /// <summary>
    /// Within the sorting layer. A canvas by itself is below the world's pictures of order 0, so that a piece put on the same
    /// layer flies over it.
    /// </summary>
    [Authored]
    public int? Order
    {
        get => order;
        set
        {
            order = value;
            TreeChanged();
        }
    }

    /// <summary>Switched off, nothing on it takes the pointer.</summary>
    [Authored] public bool TakesPointer { get; set; } = true;

    /// <summary>Pixels a unit.</summary>
    public float ScaleFactor => Root.OwnScaleFactor;

    /// <summary>The outermost canvas around this one, or itself.</summary>
    public Canvas Root
    {
        get
        {
            var root = this;
            for (var at = Object?.Parent; at != null; at = at.Parent)
                if (at.Get<Canvas>() is { } above)
                    root = above;
            return root;
        }
    }

    /// <summary>The camera that sees it now.</summary>
    public Camera? SeenBy => Root.Camera.OrNone() ?? Camera.Main;

    float OwnScaleFactor
    {
        get
        {
            var reference = Screen.IsLandscape ? new(ReferenceSize.Y, ReferenceSize.X) : ReferenceSize;
            return MathF.Min(Screen.Width / reference.X, Screen.Height / reference.Y);
        }
    }

    /// <summary>Those that stand by themselves.</summary>
    public static IReadOnlyList<Canvas> Roots => roots;

    /// <summary>
    /// Fits all canvases to their cameras and lays out what has changed. Happens by itself every frame before drawing; call
    /// it to read places of interface objects right after the camera or the content changed.
    /// </summary>
    public static void UpdateAll()
    {
        foreach (var canvas in roots)
            canvas.Fit();
        Layout.Run();
        if (seenTree == Layout.TreeVersion)
        {
            InterfaceTree.UpdateClips();
            return;
        }
        seenTree = Layout.TreeVersion;
        InterfaceTree.Renew(roots);
    }

    internal override void RunningChanged(bool running)
    {
        if (running && Root == this)
        {
            roots.Add(this);
            Fit();
        }
        else if (!running)
            roots.Remove(this);
        Layout.TreeChanged();
    }

    void TreeChanged()
    {
        if (IsActiveAndEnabled)
            Layout.TreeChanged();
    }

    void Fit()
    {
        if ((Camera.OrNone() ?? Runtime.Camera.Main) is not { } camera || Object.Box is not { } box)
            return;
        var by = (camera.Size, Screen.Width, Screen.Height, ReferenceSize, Distance);
        var world = camera.Object.ToWorld;
        _ = Object.Parent?.ToWorld;
        if (fittedTo == camera && fittedBy == by && cameraPlace == camera.Object.PlaceVersion && parentPlace == (Object.Parent?.PlaceVersion ?? 0))
            return;
        (fittedTo, fittedBy, cameraPlace, parentPlace) = (camera, by, camera.Object.PlaceVersion, Object.Parent?.PlaceVersion ?? 0);
        var size = new Vector2(Screen.Width, Screen.Height) / OwnScaleFactor;
        Object.Rotation = camera.Object.Rotation;
        Object.WorldScale = new(2 * camera.Size / size.Y);
        Object.Position = world.Translation + Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation) * Distance;
        box.Drive(size);
    }
}
