using Silk.NET.OpenGL;

namespace Lirra.Runtime;

/// <summary>A texture that can be drawn into, with a stencil of its own.</summary>
sealed class Target : IDisposable
{
    readonly uint frame, stencil;

    public Target(int width, int height)
    {
        var gl = Card.Gl;
        Page = Card.NewPage(width, height, isShared: false);
        frame = gl.GenFramebuffer();
        stencil = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, stencil);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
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
        var filter = width == Page.Width && height == Page.Height ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        gl.BlitFramebuffer(0, 0, Page.Width, Page.Height, x, y, x + width, y + height, ClearBufferMask.ColorBufferBit, filter);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    /// <summary>Copies parts of it to the same places in the window.</summary>
    public void Show(List<Area> parts)
    {
        var gl = Card.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        foreach (var part in parts)
            gl.BlitFramebuffer(part.Left, part.Bottom, part.Right, part.Top, part.Left, part.Bottom, part.Right, part.Top,
                ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    public unsafe Picture Read()
    {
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
