namespace Lirra.Game;

/// <summary>The rectangle of the level screen in which the board has to appear.</summary>
public sealed class FieldArea : Component
{
    static FieldArea? current;
    Box _fieldArea = null!;

    public static FieldArea main => current.OrNone()!;

    /// <summary>Relative to its anchor, in the canvas's units.</summary>
    public Vector2 Position { get; private set; }

    public Vector2 Size { get; private set; }

    /// <summary>The whole canvas.</summary>
    public Vector2 ScreenSize { get; private set; }

    protected override void OnCreate()
    {
        current = this;
        _fieldArea = Get<Box>()!;
    }

    protected override void OnEnable() => UpdateParameters();

    /// <summary>Measures the rectangle as it lies now.</summary>
    public void UpdateParameters()
    {
        Position = _fieldArea.AnchoredPosition;
        Size = _fieldArea.Size;
        ScreenSize = _fieldArea.Parent?.Size ?? Size;
    }

    public Bounds GetWorldBounds()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        _fieldArea.WorldCorners(corners);
        return new(corners[0] with { Z = 0 }, corners[2] with { Z = 0 });
    }
}
