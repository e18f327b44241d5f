namespace Lirra.Runtime;

/// <summary>Shows a mesh made at run time. Without a picture it is drawn in its corners' colours.</summary>
public sealed class MeshView : Renderer
{
    /// <summary>None draws nothing.</summary>
    public Mesh? Mesh { get; set; }

    /// <summary>The picture that the mesh's uvs point into.</summary>
    [Authored] public Sprite? Sprite { get; set; }

    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public bool Additive { get; set; }

    public override Bounds LocalBounds => Mesh?.Bounds ?? default;

    protected internal override void Draw(Painter painter)
    {
        if (Mesh != null)
            painter.Draw(Mesh, Sprite, Object.ToWorld, Color * Shade, Additive);
    }
}
