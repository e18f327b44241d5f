/*
 * Holds a framebuffer whose colours go into a page and whose depth and stencil share one
 * renderbuffer. After Use, drawing lands in it; the result then reaches the window by a blit, goes
 * area by area through a mesh of rectangles into whatever is bound, or is read back as a Picture.
 * The painter, mesh, lists and material for copying are shared by all targets, so two copies must
 * not run at once.
 */
using Silk.NET.OpenGL;

namespace Lirra.Runtime;

/// <summary>A texture that can be drawn into, with a stencil of its own.</summary>
sealed class Target : IDisposable
{
    static readonly Painter copier = new();
    static readonly Mesh mesh = new() { Name = "Parts" };
    static readonly List<Vector3> corners = [];
    static readonly List<int> indices = [];
    static Material? material;

    readonly uint frame, stencil;
    readonly Texture texture;

    public Target(int width, int height)
    {
        var gl = Card.Gl;
        Page = Card.NewPage(width, height, isShared: false);
        texture = new("Target", width, height) { Raster = new(Page, 1, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One) };
        frame = gl.GenFramebuffer();
        stencil = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, stencil);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
        // The new framebuffer stays bound after the constructor, so whoever draws elsewhere next
        // has to bind that first.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Page.Texture, 0);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, stencil);
    }

    public Page Page { get; }

    public void Use() => Card.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);

    /// <summary>Copies it into the window, stretched if that has another size.</summary>
    public void Show(int width, int height) => Show(0, 0, width, height);

    public void Show(int x, int y, int width, int height)
    {
        var gl = Card.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        // At equal size each pixel is taken over exactly; only stretching needs blending between
        // neighbours.
        var filter = width == Page.Width && height == Page.Height ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        gl.BlitFramebuffer(0, 0, Page.Width, Page.Height, x, y, x + width, y + height, ClearBufferMask.ColorBufferBit, filter);
        // The blit needed separate bindings for reading and drawing; this points both at the
        // window again.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    /// <summary>Copies parts of it to the same places in the window, which has its size.</summary>
    public void Show(List<Area> parts)
    {
        // Copy draws into whatever is bound, so the window has to be bound before it.
        Card.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Card.SetSize(Page.Width, Page.Height);
        Copy(parts);
    }

    /// <summary>Copies parts of it to the same places in the picture that is being drawn. They go in one call: where the processor draws, each has a price.</summary>
    public void Copy(List<Area> parts)
    {
        corners.Clear();
        indices.Clear();
        var size = new Vector2(Page.Width, Page.Height);
        foreach (var area in parts)
        {
            // Turns pixel edges into clip space, which runs from -1 to 1: in a page 800 wide, a
            // left edge at 200 becomes 200 / 800 * 2 - 1 = -0.5.
            var (low, high) = (new Vector2(area.Left, area.Bottom) / size * 2 - Vector2.One, new Vector2(area.Right, area.Top) / size * 2 - Vector2.One);
            // Indices count through the corners of all areas: the second rectangle starts at 4 and
            // gets 4, 5, 6 and 4, 6, 7.
            var first = corners.Count;
            corners.AddRange([new(low, 0), new(low.X, high.Y, 0), new(high, 0), new(high.X, low.Y, 0)]);
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        mesh.Set([.. corners], [], [], [.. indices]);
        copier.Begin(texture, material ??= new(Shader.Find("Sprites/Copy")!));
        copier.Draw(mesh, null, Matrix4x4.Identity, Color.White);
        // Copied pixels must replace what is there, not mix with it by their opacity. Blending is
        // on afterwards, whatever it was before.
        Card.Gl.Disable(EnableCap.Blend);
        Card.Draw(copier, Matrix4x4.Identity, pass: 0);
        Card.Gl.Enable(EnableCap.Blend);
    }

    public unsafe Picture Read()
    {
        // Leaves this target bound. Rows come lowest first, as Picture expects, and at four bytes
        // a pixel they need no padding.
        Use();
        var pixels = new byte[Page.Width * Page.Height * 4];
        fixed (byte* at = pixels)
            Card.Gl.ReadPixels(0, 0, (uint)Page.Width, (uint)Page.Height, PixelFormat.Rgba, PixelType.UnsignedByte, at);
        return new(Page.Width, Page.Height, pixels);
    }

    public void Dispose()
    {
        Card.Gl.DeleteFramebuffer(frame);
        Card.Gl.DeleteRenderbuffer(stencil);
        Card.Drop(Page);
    }
}
