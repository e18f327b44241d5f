using System.Collections.Concurrent;

namespace Lirra.Runtime;

/// <summary>A picture for a material's values: a whole sprite, or what a camera's step has drawn.</summary>
public sealed class Texture
{
    static readonly ConcurrentDictionary<string, Texture> sprites = [];

    internal Texture(string name, int width, int height) => (Name, Width, Height) = (name, width, height);

    public string Name { get; }

    /// <summary>In pixels; for sprites in their file's units.</summary>
    public int Width { get; }

    public int Height { get; }

    internal Sprite? Sprite { get; private init; }

    /// <summary>The pixels, when they are not a sprite's.</summary>
    internal Raster? Raster { get; init; }

    /// <summary>The texture that shows a sprite from edge to edge.</summary>
    public static Texture Of(Sprite sprite)
        => sprites.GetOrAdd(sprite.Name, static (name, sprite) => new(name, (int)sprite.Pixels.X, (int)sprite.Pixels.Y) { Sprite = sprite }, sprite);

    public override string ToString() => Name;
}
