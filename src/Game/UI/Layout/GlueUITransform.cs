namespace Lirra.Game;

/// <summary>Sits on an object of the world and keeps a panel of the interface, a speech bubble for instance, beside it on the screen.</summary>
public sealed class GlueUITransform : Component
{
    /// <summary>The side or corner of the bubble that touches the point.</summary>
    public enum Anchor { Center, Left, Top, Right, Bottom, TopLeft, TopRight, BottomLeft, BottomRight }

    /// <summary>Shows the world object.</summary>
    public Camera? mainCamera;

    /// <summary>Whose panel is the bubble.</summary>
    public PageType pageName;

    public Anchor anchor;

    /// <summary>From the object to the point, in the object's units.</summary>
    public Vector2 offset;

    /// <summary>x: how far the bubble may be pushed back from the canvas's right edge.</summary>
    public Vector2 correctionSpace;

    Box? _canvas, _rectTransform;

    public GameObject? GetBubbleObject() => _rectTransform.OrNone()?.Object;

    protected override void OnStart()
    {
        if (UIAssistant.main.OrNone()?.GetPanel(pageName) is not { } panel)
            return;
        _rectTransform = panel.Object.Box;
        _canvas = panel.GetAbove<Canvas>()?.Object.Box;
    }

    protected override void OnEnable() => Show(true);
    protected override void OnDisable() => Show(false);

    void Show(bool visible)
    {
        if (GetBubbleObject() is { } bubble)
            bubble.IsActive = visible;
    }

    protected override void Step()
    {
        if (!_rectTransform.Exists() || !_canvas.Exists() || !mainCamera.Exists())
            return;
        var scale = Object.WorldScale.X;
        var seen = mainCamera.ToViewport(Object.Position + new Vector3(offset * scale, 0));
        var (area, bubble) = (_canvas.SizeDelta, _rectTransform.SizeDelta);
        var place = seen * area - area / 2 + Side() * bubble / 2;
        if (correctionSpace.X > 0)
            place.X += MathF.Min(0, MathF.Max(_canvas.Rect.Max.X - (place.X + bubble.X / 2), -correctionSpace.X));
        _rectTransform.AnchoredPosition = place;
    }

    /// <summary>Where the bubble's middle lies from its touching side: −1, 0 or 1 on each axis.</summary>
    Vector2 Side() => anchor switch
    {
        Anchor.Left => new(1, 0),
        Anchor.Top => new(0, -1),
        Anchor.Right => new(-1, 0),
        Anchor.Bottom => new(0, 1),
        Anchor.TopLeft => new(1, -1),
        Anchor.TopRight => new(-1, -1),
        Anchor.BottomLeft => new(1, 1),
        Anchor.BottomRight => new(-1, 1),
        _ => default,
    };
}
