using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Lirra.Runtime;

/// <summary>
/// One texture for all letters of all sizes. It holds how far each point is from the letter's centre lines, so that any weight,
/// outline and shadow is a question of where the ink ends.
/// </summary>
static class LetterSheet
{
    const int Side = 2048;

    /// <summary>Font units a texel.</summary>
    const float Texel = 1000f / 72;

    /// <summary>Distances beyond this are all the same, in font units: half the heaviest line, its border and a soft edge.</summary>
    const float Reach = 165;

    const float UsualWeight = 120;

    static Page? page;

    public static Page Page => page!;

    /// <summary>Turns steps across the texture into steps of distance.</summary>
    public const float Scale = Side * Texel / Reach;

    public static void Open()
    {
        var far = new byte[Side * Side];
        Array.Fill(far, (byte)255);
        page = new(Card.NewTexture(Side, Side, InternalFormat.R8, PixelFormat.Red, far), Side, Side, isShared: true) { HoldsLetters = true };
    }

    public static void Forget()
    {
        page = null;
        foreach (var glyph in Lettering.Main.Glyphs)
            glyph.Picture = null;
    }

    /// <summary>Where the ink ends, as shaders want it.</summary>
    /// <param name="border">added on each side, in font units</param>
    public static float Edge(float weight, float border) => (weight / 2 + border) / Reach;

    public static LetterPicture? Find(Glyph glyph)
    {
        if (glyph.Picture != null || glyph.IsEmpty)
            return glyph.Picture;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var stroke in glyph.Strokes)
            foreach (var point in stroke.Points)
            {
                var wide = new Vector2(Reach + MathF.Max(0, stroke.Pen - 1) * UsualWeight / 2);
                (low, high) = (Vector2.Min(low, point - wide), Vector2.Max(high, point + wide));
            }
        var (width, height) = ((int)MathF.Ceiling((high.X - low.X) / Texel), (int)MathF.Ceiling((high.Y - low.Y) / Texel));
        if (!page!.TryPlace(width + 1, height + 1, out var x, out var y))
            return null;
        Card.Upload(page.Texture, PixelFormat.Red, x, y, width, height, Measure(glyph.Strokes, low, width, height));
        var size = new Vector2(width, height);
        var corner = new Vector2(x, y);
        return glyph.Picture = new(new(low.X, -low.Y - height * Texel), size * Texel,
            new Vector2(corner.X, corner.Y + size.Y) / Side, new Vector2(corner.X + size.X, corner.Y) / Side);
    }

    static byte[] Measure(Stroke[] strokes, Vector2 low, int width, int height)
    {
        var wide = (width + Vector<float>.Count - 1) / Vector<float>.Count * Vector<float>.Count;
        Span<float> columns = new float[wide], row = new float[wide], line = new float[wide];
        for (var x = 0; x < wide; x++)
            columns[x] = low.X + (x + 0.5f) * Texel;
        var xs = MemoryMarshal.Cast<float, Vector<float>>(columns);
        var nearest = MemoryMarshal.Cast<float, Vector<float>>(row);
        var current = MemoryMarshal.Cast<float, Vector<float>>(line);
        var values = new byte[width * height];
        for (var y = 0; y < height; y++)
        {
            var py = low.Y + (y + 0.5f) * Texel;
            row.Fill(Reach);
            foreach (var (pen, points) in strokes)
            {
                line.Fill(float.MaxValue);
                for (var i = 1; i < points.Length; i++)
                    Approach(current, xs, py, points[i - 1], points[i]);
                // A thicker pen is as if the lines were nearer.
                var nearer = new Vector<float>((pen - 1) * UsualWeight / 2);
                for (var i = 0; i < nearest.Length; i++)
                    nearest[i] = Vector.Min(nearest[i], Vector.SquareRoot(current[i]) - nearer);
            }
            for (var x = 0; x < width; x++)
                values[y * width + x] = (byte)(Math.Clamp(row[x] / Reach, 0, 1) * 255 + 0.5f);
        }
        return values;
    }

    /// <summary>Keeps the squared distance to the nearest line so far.</summary>
    static void Approach(Span<Vector<float>> nearest, ReadOnlySpan<Vector<float>> xs, float py, Vector2 from, Vector2 to)
    {
        var along = to - from;
        var length = MathF.Max(along.LengthSquared(), 1e-6f);
        var (ax, ay) = (new Vector<float>(along.X), new Vector<float>(along.Y));
        var dy = new Vector<float>(py - from.Y);
        var fromX = new Vector<float>(from.X);
        for (var i = 0; i < xs.Length; i++)
        {
            var dx = xs[i] - fromX;
            var t = Vector.Min(Vector.Max((dx * ax + dy * ay) / length, Vector<float>.Zero), Vector<float>.One);
            var (rx, ry) = (dx - t * ax, dy - t * ay);
            nearest[i] = Vector.Min(nearest[i], rx * rx + ry * ry);
        }
    }
}
