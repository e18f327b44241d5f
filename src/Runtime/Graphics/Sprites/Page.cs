namespace Lirra.Runtime;

/// <summary>A texture on the graphics card that holds many pictures, packed in shelves.</summary>
sealed class Page(uint texture, int width, int height, bool isShared)
{
    readonly List<(int Y, int Height, int End)> shelves = [];
    int top;

    public uint Texture => texture;
    public int Width => width;
    public int Height => height;

    /// <summary>False for a texture that one large picture has for itself.</summary>
    public bool IsShared => isShared;

    /// <summary>It shows how far a point is from the letters' lines, not colours.</summary>
    public bool HoldsLetters { get; init; }

    /// <summary>What lies on it, with its owner.</summary>
    public List<(Sprite Owner, Raster Raster)> Rasters { get; } = [];

    public bool IsHalfEmpty => top < height / 2;

    public bool TryPlace(int wide, int high, out int x, out int y)
    {
        // The lowest shelf that is high enough, unless it wastes too much.
        var best = -1;
        for (var i = 0; i < shelves.Count; i++)
            if (shelves[i].Height >= high && shelves[i].End + wide <= width && (best < 0 || shelves[i].Height < shelves[best].Height))
                best = i;
        if ((best < 0 || shelves[best].Height > high * 1.3f) && top + high <= height && wide <= width)
        {
            shelves.Add((top, high, 0));
            top += high;
            best = shelves.Count - 1;
        }
        (x, y) = (0, 0);
        if (best < 0)
            return false;
        (x, y) = (shelves[best].End, shelves[best].Y);
        shelves[best] = shelves[best] with { End = x + wide };
        return true;
    }
}
