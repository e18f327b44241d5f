using System.Collections.Concurrent;

namespace Lirra.Runtime;

/// <summary>A picture of its own for a material's values or a mesh: a whole sprite, or what a camera's step has drawn.</summary>
public sealed partial class Texture
{
    static readonly ConcurrentDictionary<string, Texture> sprites = [];

    Texture(string name, int width, int height) => (Name, Width, Height) = (name, width, height);

    public static readonly Texture White = new("White", 1, 1);

    public string Name { get; }
    public int Width { get; private set; }
    public int Height { get; private set; }
    internal Sprite? Sprite { get; private init; }

    /// <summary>The texture that shows a sprite from edge to edge.</summary>
    public static Texture Of(Sprite sprite)
        => sprites.GetOrAdd(sprite.Name, static (name, sprite) => new(name, (int)sprite.Pixels.X, (int)sprite.Pixels.Y) { Sprite = sprite }, sprite);

    public override string ToString() => Name;
}
