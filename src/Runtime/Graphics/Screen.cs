namespace Lirra.Runtime;

/// <summary>The window's drawing area, in pixels.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 720;
    public static int Height { get; private set; } = 1280;

    /// <summary>The part free of notches and rounded corners: left, bottom, width, height, in pixels with y up.</summary>
    public static Vector4 SafeArea { get; private set; } = new(0, 0, 720, 1280);

    /// <summary>Dots per inch; never 0.</summary>
    public static float Dpi { get; private set; } = 96;

    /// <summary>Higher than wide. A square screen is neither this nor <see cref="IsLandscape"/>.</summary>
    public static bool IsPortrait => Width < Height;
    public static bool IsLandscape => Width > Height;
    public static float Aspect => (float)Width / Height;

    /// <summary>Nothing was missing in the last picture because it is still being drawn for the first time.</summary>
    public static bool IsComplete { get; internal set; } = true;

    /// <summary>
    /// The lowest picture of a page that comes and goes over everything else. What lies behind it is a picture of its own: it isn't drawn again
    /// for each frame in which the page fades, and no frame waits for it while the page hides it.
    /// </summary>
    public static Renderer? Curtain { get; set; }

    public static event Action? Resized;

    /// <summary>Gives the drawing area a size; without a window, tests and pictures choose it here.</summary>
    public static void Set(int width, int height, Vector4? safeArea = null, float dpi = 96)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));
        var area = safeArea ?? new(0, 0, width, height);
        Dpi = dpi > 0 ? dpi : 96;
        if (width == Width && height == Height && area == SafeArea)
            return;
        (Width, Height, SafeArea) = (width, height, area);
        Resized?.Invoke();
    }
}
