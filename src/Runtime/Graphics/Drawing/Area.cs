namespace Lirra.Runtime;

/// <summary>A rectangle of pixels, counted from the screen's lower left corner; the last column and row don't belong to it.</summary>
readonly record struct Area(int Left, int Bottom, int Right, int Top)
{
    public int Width => Right - Left;
    public int Height => Top - Bottom;
    public long Size => IsEmpty ? 0 : (long)Width * Height;
    public bool IsEmpty => Left >= Right || Bottom >= Top;

    public Area And(Area other)
        => new(Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top));

    public Area Around(Area other)
        => new(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right), Math.Max(Top, other.Top));

    public bool Meets(Area other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;
}
