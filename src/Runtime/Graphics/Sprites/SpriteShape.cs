namespace Lirra.Runtime;

public enum SpriteMode
{
    /// <summary>The whole picture is stretched to the size.</summary>
    Simple,

    /// <summary>The borders of <see cref="Sprite.Slices"/> keep their width, what lies between is stretched.</summary>
    Sliced,

    /// <summary>The picture is repeated from the lower left corner on; sliced pictures repeat only their middle and edges.</summary>
    Tiled,
}

/// <summary>From which side a partly filled picture is filled.</summary>
public enum FillFrom { Left, Right, Bottom, Top }

/// <summary>How a sprite fills a rectangle of its object's space.</summary>
/// <param name="Low">the rectangle's lower left corner</param>
/// <param name="Unit">length of one unit of the picture's file, for borders and repeats</param>
public readonly record struct SpriteShape(Vector2 Low, Vector2 Size, SpriteMode Mode = SpriteMode.Simple, float Unit = 1 / Sprite.UnitsPerWorld)
{
    /// <summary>The filled share, 0 to 1.</summary>
    public float Fill { get; init; } = 1;

    public FillFrom From { get; init; }
    public bool FlipX { get; init; }
    public bool FlipY { get; init; }
}
