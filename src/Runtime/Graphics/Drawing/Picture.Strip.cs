/*
 * Scales each picture into a cell of a grid, filled from left to right and from the top down, then
 * encodes the whole surface and writes it to the path.
 */
using SkiaSharp;

namespace Lirra.Runtime;

public sealed partial class Picture
{
    /// <summary>Saves several pictures as one, row by row; as JPEG or PNG, by the file's name.</summary>
    /// <param name="width">pixels of each</param>
    public static unsafe void SaveStrip(IReadOnlyList<Picture> pictures, int columns, int width, string path)
    {
        const int gap = 4, quality = 88;

        // The first picture sets the shape of every cell, so the list can't be empty and pictures
        // of other proportions are stretched.
        var height = width * pictures[0].Height / pictures[0].Width;
        // Rounds up: 7 pictures in 3 columns give (7 + 2) / 3 = 3 rows.
        var rows = (pictures.Count + columns - 1) / columns;
        // Gaps lie only between cells: 3 columns of 100 pixels take 3 * 104 - 4 = 308.
        using var strip = SKSurface.Create(new SKImageInfo(columns * (width + gap) - gap, rows * (height + gap) - gap));
        for (var i = 0; i < pictures.Count; i++)
            fixed (byte* at = Turn(pictures[i].pixels, pictures[i].Width * 4))
            {
                using var image = SKImage.FromPixels(new SKImageInfo(pictures[i].Width, pictures[i].Height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)at);
                var (x, y) = (i % columns * (width + gap), i / columns * (height + gap));
                strip.Canvas.DrawImage(image, new SKRect(x, y, x + width, y + height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }
        using var whole = strip.Snapshot();
        using var data = whole.Encode(path.EndsWith(".png", StringComparison.OrdinalIgnoreCase) ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg, quality);
        using var file = File.Create(path);
        data.SaveTo(file);
    }
}
