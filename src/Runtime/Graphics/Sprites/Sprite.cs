namespace Lirra.Runtime;

/// <summary>An authored picture. It is drawn as sharply as the screen can show it, whatever its size.</summary>
public sealed partial class Sprite
{
    /// <summary>The units of a picture's file that make one unit of the world.</summary>
    public const float UnitsPerWorld = 180;

    internal Sprite(string name, string path, Vector2 origin, Vector2 pixels)
        => (Name, Path, Origin, Pixels) = (name, path, origin, pixels);

    /// <summary>Folder and file below assets/sprites, without the ending: "board/chip-red".</summary>
    public string Name { get; }

    internal string Path { get; }

    /// <summary>Width and height in the file's own units; a slot's picture is 128 wide.</summary>
    public Vector2 Pixels { get; }

    /// <summary>Width and height in the world.</summary>
    public Vector2 Size => Pixels / UnitsPerWorld;

    /// <summary>Where the picture's upper left corner lies in the drawing it was cut from, in file units; y points down.</summary>
    public Vector2 Origin { get; }

    /// <summary>The point that stands at the object's place: (0, 0) is the lower left corner, (1, 1) the upper right.</summary>
    public Vector2 Pivot { get; internal set; } = new(0.5f);

    /// <summary>Left, top, right and bottom border that keep their size when the picture is stretched, in file units.</summary>
    public Vector4 Slices { get; internal set; }

    /// <summary>How far the drawing reaches over its own edges: left, top, right, bottom, in file units.</summary>
    internal Vector4 Overhang { get; set; }

    /// <summary>Width and height with what hangs over, in file units.</summary>
    internal Vector2 Drawn => Pixels + new Vector2(Overhang.X + Overhang.Z, Overhang.Y + Overhang.W);

    /// <summary>How finely it is drawn, as a share of what the screen can show.</summary>
    internal float Detail { get; set; } = 1;

    /// <summary>The picture's place around the object, in world units.</summary>
    public Bounds Bounds
    {
        get
        {
            var low = -Pivot * Size;
            return new(new(low, 0), new(low + Size, 0));
        }
    }

    public override string ToString() => Name;
}
