namespace Lirra.Game;

/// <summary>A piece of the border around a field.</summary>
public sealed class Wall : Component
{
    /// <summary>Half the depth of the border, in world units.</summary>
    public static float thickness { get; private set; }

    public Vector2 size;

    protected override void OnCreate() => thickness = size.X / 2;
}
