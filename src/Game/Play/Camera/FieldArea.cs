namespace Lirra.Game;

/// <summary>The rectangle of the level screen in which the board has to appear.</summary>
public sealed class FieldArea : Component
{
    static FieldArea? current;

    public static FieldArea main => current.OrNone()!;

    /// <summary>Relative to its anchor, in the canvas's units.</summary>
    public Vector2 Position { get; private set; }

    public Vector2 Size { get; private set; }

    /// <summary>The whole canvas.</summary>
    public Vector2 ScreenSize { get; private set; }

    protected override void OnCreate() => current = this;

    public void UpdateParameters() { }

    public Bounds GetWorldBounds() => default;
}
