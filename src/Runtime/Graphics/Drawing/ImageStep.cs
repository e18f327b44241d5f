using Silk.NET.OpenGL;

namespace Lirra.Runtime;

/// <summary>
/// What a camera has drawn, to be drawn again through materials. Their "_MainTex" is the source; a shader tells its passes
/// apart by <c>pass</c>. Textures made here go when the step is over.
/// </summary>
public sealed class ImageStep : IDisposable
{
    static readonly Painter painter = new();
    static readonly Mesh whole = MakeWhole();

    readonly Dictionary<Texture, Target> targets = [];
    readonly int screen;

    internal ImageStep()
    {
        screen = Card.Gl.GetInteger(GetPName.DrawFramebufferBinding);
        Source = Temporary(Screen.Width, Screen.Height);
        var gl = Card.Gl;
        gl.BindTexture(TextureTarget.Texture2D, targets[Source].Page.Texture);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, (uint)screen);
        gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, 0, 0, (uint)Screen.Width, (uint)Screen.Height);
    }

    /// <summary>The picture as it stands, with what earlier cameras drew.</summary>
    public Texture Source { get; }

    public Texture Temporary(int width, int height)
    {
        var target = new Target(width, height);
        var texture = new Texture("Temporary", width, height) { Raster = new(target.Page, 1, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One) };
        targets[texture] = target;
        return texture;
    }

    /// <param name="to">one of the temporary textures; none for the screen</param>
    public void Draw(Texture from, Texture? to, Material material, int pass = 0)
    {
        if (to == null)
            Card.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, (uint)screen);
        else
            targets[to].Use();
        Card.SetSize(to?.Width ?? Screen.Width, to?.Height ?? Screen.Height);
        painter.Begin(from, material);
        painter.Draw(whole, null, Matrix4x4.Identity, Color.White);
        // The source covers all that was there, also where it is clear.
        Card.Gl.Disable(EnableCap.Blend);
        Card.Draw(painter, Matrix4x4.Identity, pass);
        Card.Gl.Enable(EnableCap.Blend);
        Card.SetSize(Screen.Width, Screen.Height);
        Card.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, (uint)screen);
    }

    static Mesh MakeWhole()
    {
        var mesh = new Mesh { Name = "Whole picture" };
        mesh.Set([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)], [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [], [0, 1, 2, 0, 2, 3]);
        return mesh;
    }

    public void Dispose()
    {
        Card.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, (uint)screen);
        foreach (var target in targets.Values)
            target.Dispose();
    }
}
