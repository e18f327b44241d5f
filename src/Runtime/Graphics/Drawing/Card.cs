/*
 * Owns the OpenGL context and turns a painter's batches into draw calls. Open comes first, since
 * all drawing and texture work reaches the context through a property that throws without one;
 * Close empties the caches and disposes of it. A picture loads its vertices and indices into two
 * shared buffers, clears its parts, then draws call by call. On the way the class remembers
 * program, texture, scissor and stencil and sets only what changes. That memory is wiped before
 * and after each picture, because uploads and copies change the context's state without telling
 * it.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Lirra.Runtime;

/// <summary>The graphics card: its textures, buffers and calls. Everything here belongs to the main thread.</summary>
static unsafe class Card
{
    static GL? gl;
    static uint vertexArray, vertexBuffer, indexBuffer;
    /// <summary>
    /// Bytes reserved in each buffer, not bytes in use.
    /// </summary>
    static int vertexBytes, indexBytes;

    /// <summary>Corners in one call. Where the processor draws, it begins with the first portion while the next is prepared.</summary>
    const int Portion = 6 * 4096;

    // What the last call was drawn with.
    static Stencil stencil;
    static Material? material;
    static MaterialValues? values;
    static Page? page;
    static Area? scissor;

    /// <summary>
    /// Letters need a program of their own, so one shader can have two entries here.
    /// </summary>
    static readonly Dictionary<(Shader, bool IsForLetters), CardProgram> programs = [];
    static readonly Dictionary<Sprite, uint> spriteTextures = [];

    public static bool IsOpen => gl != null;

    public static GL Gl => gl ?? throw new InvalidOperationException("There is no drawing without a graphics context");

    /// <summary>What plain colours are drawn with.</summary>
    public static Page White { get; private set; } = null!;

    /// <summary>Calls made for the last picture, without copies of it.</summary>
    public static int Calls { get; set; }

    /// <summary>
    /// The context must be current on the calling thread, as the calls below already use it.
    /// </summary>
    public static void Open(Func<string, nint> find)
    {
        gl = GL.GetApi(find);
        // Goes by the renderer's name: these two are Mesa's drivers that draw on the processor.
        IsSoftware = gl.GetStringS(StringName.Renderer) is { } name && (name.Contains("llvmpipe") || name.Contains("softpipe"));
        gl.GetInteger(GetPName.MaxTextureSize, out int most);
        SpriteSheets.MostPixels = Math.Min(most, 8192);
        vertexArray = gl.GenVertexArray();
        gl.BindVertexArray(vertexArray);
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        // New buffers have no storage. Zero makes the first Fill reserve some, also when the
        // context is opened again.
        vertexBytes = indexBytes = 0;
        // One vertex: three floats from byte 0, two from 12, four halves from 20, two from 28 and
        // a float from 32, 36 bytes in all. It must match the layout of Vertex. Each pointer keeps
        // the array buffer bound at this moment, so the binding above has to come first; later
        // growth keeps the same buffer name and leaves the pointers valid.
        Attribute(0, 3, VertexAttribPointerType.Float, 0);
        Attribute(1, 2, VertexAttribPointerType.Float, 12);
        Attribute(2, 4, VertexAttribPointerType.HalfFloat, 20);
        Attribute(3, 2, VertexAttribPointerType.HalfFloat, 28);
        Attribute(4, 1, VertexAttribPointerType.Float, 32);
        gl.Enable(EnableCap.Blend);
        // Colours are expected with alpha multiplied in already, as Clear does it too; otherwise
        // edges would come out too bright.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        // Rows follow each other without padding. At OpenGL's usual alignment of 4, a row of 5
        // single bytes would be read as 8.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        White = new(NewTexture(1, 1, InternalFormat.Rgba8, PixelFormat.Rgba, [255, 255, 255, 255]), 1, 1, isShared: true);
        LetterSheet.Open();

        static void Attribute(uint index, int size, VertexAttribPointerType type, int offset)
        {
            Gl.EnableVertexAttribArray(index);
            Gl.VertexAttribPointer(index, size, type, false, Vertex.Bytes, (void*)offset);
        }
    }

    public static void Close()
    {
        // Textures and programs are names within this context and mean nothing in the next, so
        // whatever remembers them is emptied before it goes.
        Drawing.Lose();
        SpriteSheets.Forget();
        LetterSheet.Forget();
        programs.Clear();
        spriteTextures.Clear();
        gl?.Dispose();
        gl = null;
    }

    // Textures

    public static uint NewTexture(int width, int height, InternalFormat format, PixelFormat pixels, ReadOnlySpan<byte> start)
    {
        var texture = Gl.GenTexture();
        Gl.BindTexture(TextureTarget.Texture2D, texture);
        // An empty span is pinned as null, which makes OpenGL reserve the texture without filling
        // it. NewPage relies on this, so a new page's content is undefined until something is
        // uploaded.
        fixed (byte* at = start)
            Gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, pixels, PixelType.UnsignedByte, at);
        // Only level 0 exists. The default filter for shrinking asks for smaller levels, and
        // without them the texture would count as incomplete.
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        return texture;
    }

    public static Page NewPage(int width, int height, bool isShared)
        => new(NewTexture(width, height, InternalFormat.Rgba8, PixelFormat.Rgba, []), width, height, isShared);

    public static void Upload(Page page, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
        => Upload(page.Texture, PixelFormat.Rgba, x, y, width, height, pixels);

    public static void Upload(uint texture, PixelFormat format, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        Gl.BindTexture(TextureTarget.Texture2D, texture);
        fixed (byte* at = pixels)
            Gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)width, (uint)height, format, PixelType.UnsignedByte, at);
    }

    /// <summary>The texture of a material's value. A sprite gets one of its own, drawn at once.</summary>
    public static uint TextureOf(Texture? texture)
    {
        if (texture?.Raster is { } raster)
            return raster.Page.Texture;
        if (texture?.Sprite is not { } sprite)
            return White.Texture;
        if (spriteTextures.TryGetValue(sprite, out var known))
            return known;
        // The pixels can be given back at the end of the method, since the upload has copied them
        // by then. The texture stays in the dictionary until Close.
        using var pixels = SpriteCache.Get(sprite, SpriteSheets.UsualDensity * 2 * sprite.Detail, isWhole: true);
        return spriteTextures[sprite] = NewTexture(pixels.Width, pixels.Height, InternalFormat.Rgba8, PixelFormat.Rgba, Picture.Turn(pixels.Pixels, pixels.Width * 4));
    }

    public static void Copy(Page from, int fromX, int fromY, Page to, int x, int y, int width, int height)
    {
        // The copy reads from a framebuffer, so the source is attached to a passing one. Deleting
        // it while bound sets the read binding back to 0, not to what was bound before.
        var frame = Gl.GenFramebuffer();
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        Gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, from.Texture, 0);
        Gl.BindTexture(TextureTarget.Texture2D, to.Texture);
        Gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, x, y, fromX, fromY, (uint)width, (uint)height);
        Gl.DeleteFramebuffer(frame);
    }

    public static void Drop(Page page) => Gl.DeleteTexture(page.Texture);

    /// <summary>
    /// A driver without a graphics card draws several pictures side by side, and each place holds its textures, dropped or not, until
    /// another picture needs it. After a busy moment that can be never: small ones take all places.
    /// </summary>
    public static void LetGo()
    {
        const int Side = 64, Places = 64;

        if (!IsSoftware)
            return;
        using var target = new Target(Side, Side);
        target.Use();
        // Clearing obeys the colour mask, which an earlier draw may have left partly shut.
        Gl.ColorMask(true, true, true, true);
        for (var i = 0; i < Places; i++)
        {
            // Each round clears to another red, such as 16 / 64 = 0.25, and the flush sends it off
            // as work of its own.
            Fill(new(i / (float)Places, 0, 0));
            Gl.Flush();
        }
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    // Drawing

    public static void SetSize(int width, int height) => Gl.Viewport(0, 0, (uint)width, (uint)height);

    /// <summary>Draws a camera's picture, or parts of it, over what is there.</summary>
    public static void Draw(Painter painter, Selection selection)
    {
        // Has to come before the selection's indices, parts and calls are read.
        selection.Close();
        Load(painter.Vertices, selection.Indices);
        Forget();
        // All parts are cleared before the first call, and after Forget: clearing changes masks
        // that SetStencil doesn't hear of, and only a forgotten state makes it set them again.
        foreach (var (area, background) in selection.Parts)
            Clear(area, background, withStencil: painter.UsesStencil);
        foreach (ref readonly var call in selection.Calls)
            Draw(painter, painter.ToScreen, call.Batch, call.FirstIndex, call.Count, selection.Parts[call.Part].Area);
        Calls += selection.Calls.Length;
        // Also turns the scissor off, which would otherwise confine later clears of the window.
        Forget();
    }

    /// <summary>Draws a texture through a material.</summary>
    public static void Draw(Painter painter, in Matrix4x4 toScreen, int pass)
    {
        Load(painter.Vertices, painter.Indices);
        Forget();
        // Without a part no scissor is set, so a batch's clip has no effect here. These calls
        // aren't counted either.
        for (var i = 0; i < painter.Batches.Length; i++)
            Draw(painter, toScreen, i, painter.Batches[i].FirstIndex, painter.Batches[i].IndexCount, null, pass);
        Forget();
    }

    /// <summary>The window's lowest pixel on the left.</summary>
    public static uint ReadCorner()
    {
        uint pixel;
        // Waits until the card has finished what was asked of it so far. The four bytes of red,
        // green, blue and alpha fill the number in memory order.
        Gl.ReadPixels(0, 0, 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, &pixel);
        return pixel;
    }

    /// <summary>The processor draws: this machine has no graphics card, or no driver for it.</summary>
    public static bool IsSoftware { get; private set; }

    /// <summary>Paints the window in one colour.</summary>
    public static void Fill(Color color)
    {
        Gl.ClearColor(color.R, color.G, color.B, 1);
        Gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <summary>Covers the window with a picture; where its shape is another, the foot and the middle stay in view.</summary>
    public static void Cover(SpritePixels picture, int width, int height)
    {
        using var target = new Target(picture.Width, picture.Height);
        Upload(target.Page, 0, 0, picture.Width, picture.Height, Picture.Turn(picture.Pixels, picture.Width * 4));
        // The larger ratio fills both sides. A picture of 200 × 100 in a window of 400 × 400 gets
        // scale 4 and becomes 800 × 400; it starts at x = -200, so that 200 pixels are cut off on
        // either side.
        var scale = MathF.Max((float)width / picture.Width, (float)height / picture.Height);
        var (wide, high) = ((int)MathF.Ceiling(picture.Width * scale), (int)MathF.Ceiling(picture.Height * scale));
        target.Show((width - wide) / 2, 0, wide, high);
    }

    static void Clear(Area area, Color? background, bool withStencil)
    {
        ClearBufferMask what = 0;
        if (withStencil)
        {
            // Clearing obeys the write mask, which SetStencil leaves at 0 after calls that only
            // compare.
            Gl.StencilMask(255);
            what = ClearBufferMask.StencilBufferBit;
        }
        if (background is { } color)
        {
            Gl.ColorMask(true, true, true, true);
            // Alpha is multiplied in to suit the blending: red at alpha 0.5 is stored as (0.5, 0,
            // 0, 0.5).
            Gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
            what |= ClearBufferMask.ColorBufferBit;
        }
        if (what == 0)
            return;
        SetScissor(area);
        Gl.Clear(what);
    }

    /// <summary>Everything is set anew for the next call.</summary>
    static void Forget()
    {
        // A colour mask of -1 is none that four bits can give, so the next SetStencil sends its
        // own.
        stencil = new(-1, 0, 0, -1);
        (material, values, page, scissor) = (null, null, null, null);
        Gl.Disable(EnableCap.ScissorTest);
    }

    static void Load(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        // The index buffer's binding is part of the vertex array, so the array must be bound
        // before Fill binds that buffer.
        Gl.BindVertexArray(vertexArray);
        Fill(BufferTargetARB.ArrayBuffer, vertexBuffer, ref vertexBytes, vertices);
        Fill(BufferTargetARB.ElementArrayBuffer, indexBuffer, ref indexBytes, indices);
    }

    static void Draw(Painter painter, in Matrix4x4 toScreen, int number, int firstIndex, int count, Area? part, int pass = 0)
    {
        ref readonly var batch = ref painter.Batches[number];
        // Compares with the page of the last call, so page may only be replaced further down.
        // After Forget it is null, which differs from both true and false and brings in a program.
        if (!ReferenceEquals(material, batch.Material) || !ReferenceEquals(values, batch.Values) || page?.HoldsLetters != batch.Page.HoldsLetters)
        {
            (material, values) = (batch.Material, batch.Values);
            Program(material.Shader, batch.Page.HoldsLetters).Use(toScreen, material, values, pass);
        }
        if (part is { } area)
            SetScissor(area.And(painter.AreaOf(batch.Clip)));
        SetStencil(batch.Stencil, batch.Material.Shader.IsMask);
        if (!ReferenceEquals(page, batch.Page))
        {
            page = batch.Page;
            // A texture is bound to whichever unit is active, so unit 0 is chosen explicitly.
            Gl.ActiveTexture(TextureUnit.Texture0);
            Gl.BindTexture(TextureTarget.Texture2D, page.Texture);
        }
        // Portion is 24576, a multiple of 3, so no triangle is torn apart. 60000 corners go as
        // 24576, 24576 and 10848, each flushed; a call that fits in one portion isn't. The offset
        // is in bytes, 4 for each index.
        for (var drawn = 0; drawn < count; drawn += Portion)
        {
            Gl.DrawElements(PrimitiveType.Triangles, (uint)Math.Min(Portion, count - drawn), DrawElementsType.UnsignedInt, (void*)((firstIndex + drawn) * sizeof(int)));
            if (count > Portion)
                Gl.Flush();
        }
    }

    static void SetScissor(Area wanted)
    {
        if (scissor == wanted)
            return;
        scissor = wanted;
        if (wanted.Size == (long)Screen.Width * Screen.Height)
        {
            Gl.Disable(EnableCap.ScissorTest);
            return;
        }
        Gl.Enable(EnableCap.ScissorTest);
        // Areas that don't meet can have a negative width: Left 300 and Right 200 give -100, which
        // as an unsigned number would be 4294967196. A scissor of zero size draws nothing.
        if (wanted.IsEmpty)
            Gl.Scissor(0, 0, 0, 0);
        else
            Gl.Scissor(wanted.Left, wanted.Bottom, (uint)wanted.Width, (uint)wanted.Height);
    }

    static void Fill<T>(BufferTargetARB target, uint buffer, ref int capacity, ReadOnlySpan<T> content) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(content);
        // Mapping a range of length 0 is an error in OpenGL.
        if (bytes.IsEmpty)
            return;
        Gl.BindBuffer(target, buffer);
        if (capacity < bytes.Length)
        {
            // Grows to powers of two, from 262144 bytes up, so that small changes don't reserve
            // anew: 300000 bytes get 524288. The reference carries the size back to the static
            // field.
            capacity = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(bytes.Length, 1 << 18));
            Gl.BufferData(target, (nuint)capacity, null, BufferUsageARB.StreamDraw);
        }
        // The card may still read the last content: then it gives other memory, and only then.
        var at = Gl.MapBufferRange(target, 0, (nuint)bytes.Length, MapBufferAccessMask.WriteBit | MapBufferAccessMask.InvalidateBufferBit);
        bytes.CopyTo(new(at, bytes.Length));
        // The card can't draw from a buffer that is still mapped.
        Gl.UnmapBuffer(target);
    }

    static void SetStencil(Stencil wanted, bool isMask)
    {
        // A mask is set each time, since the remembered state doesn't tell that writing is on.
        if (stencil == wanted && !isMask)
            return;
        // Bits 8, 4, 2 and 1 stand for red, green, blue and alpha; 0 draws into the stencil alone.
        if (wanted.ColorMask != stencil.ColorMask)
            Gl.ColorMask((wanted.ColorMask & 8) != 0, (wanted.ColorMask & 4) != 0, (wanted.ColorMask & 2) != 0, (wanted.ColorMask & 1) != 0);
        // A disabled test also writes nothing, so a mask needs it enabled even when it compares
        // with nothing.
        if (wanted.Comparison == Comparison.Always && !isMask)
            Gl.Disable(EnableCap.StencilTest);
        else
        {
            Gl.Enable(EnableCap.StencilTest);
            Gl.StencilMask(isMask ? 255u : 0u);
            // OpenGL numbers its comparisons in a row from Never, so Comparison must count in the
            // same order from 1.
            Gl.StencilFunc(StencilFunction.Never + ((int)wanted.Comparison - 1), wanted.Reference, (uint)wanted.ReadMask);
            // Both kinds of call replace where they pass; for those that aren't masks, the write
            // mask of 0 keeps the stencil as it is.
            Gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Replace);
        }
        // After a mask only the colour mask is remembered truly. Were the wanted state kept, a
        // following call with the same values would return early and go on writing.
        stencil = isMask ? new(-1, 0, 0, wanted.ColorMask) : wanted;
    }

    static CardProgram Program(Shader shader, bool isForLetters)
    {
        // If building the program throws, nothing is stored and the next request tries again.
        if (!programs.TryGetValue((shader, isForLetters), out var program))
            programs[(shader, isForLetters)] = program = new(shader, isForLetters);
        return program;
    }

    /// <summary>Compiles the shader; a fault is a sentence with file and line.</summary>
    public static void Check(Shader shader)
    {
        // Both variants are built, and stay for later drawing.
        Program(shader, false);
        Program(shader, true);
    }
}
