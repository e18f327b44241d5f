namespace Lirra.Runtime;

/// <summary>What renderers draw with. It collects neighbours that look alike into one call of the graphics card.</summary>
public sealed class Painter
{
    /// <summary>The camera that is being drawn.</summary>
    public Camera Camera { get; internal set; } = null!;

    /// <summary>The whole sprite with its pivot at the matrix's origin, in world units.</summary>
    public void Draw(Sprite sprite, in Matrix4x4 toWorld, Color color, bool additive = false)
        => Draw(sprite, toWorld, new SpriteShape(-sprite.Pivot * sprite.Size, sprite.Size), color, additive);

    public void Draw(Sprite sprite, in Matrix4x4 toWorld, in SpriteShape shape, Color color, bool additive = false) { }

    /// <summary>Triangles; their uvs run over the sprite from its lower left corner, or are free without one.</summary>
    public void Draw(Mesh mesh, Sprite? sprite, in Matrix4x4 toWorld, Color color, bool additive = false) { }
}
