namespace Lirra.Runtime;

/// <summary>
/// A figure of parts that turn about their joints, with its skins and animations; read from assets/skeletons.
/// Places inside it are file units of its pictures: y down, angles clockwise.
/// </summary>
public sealed partial class SkeletonData
{
    public string Name { get; private init; } = "";

    /// <summary>File units of all parts' pictures.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The point of the pictures that stands on the object's origin.</summary>
    public Vector2 Origin { get; private set; }

    public IReadOnlyList<SkeletonPart> Parts => parts;
    public IReadOnlyList<SkeletonAnimation> Animations => animations;
    public IReadOnlyList<string> Skins => [.. skins.Keys];

    readonly List<SkeletonPart> parts = [];
    readonly List<SkeletonAnimation> animations = [];
    readonly Dictionary<string, Dictionary<int, string>> skins = [];
    readonly Dictionary<string, PartPose[]> poses = [];

    /// <summary>Feet that stand on the ground.</summary>
    internal readonly List<Sole> Soles = [];

    /// <summary>From back to front; of each row one part is drawn, or none (-1).</summary>
    internal readonly List<int[]> Rows = [];

    public SkeletonAnimation? FindAnimation(string name)
    {
        foreach (var animation in animations)
            if (animation.Name == name)
                return animation;
        return null;
    }

    public bool HasSkin(string name) => skins.ContainsKey(name);

    /// <exception cref="KeyNotFoundException">neither empty nor one of its skins</exception>
    internal void CheckSkin(string name)
    {
        if (name != "" && !HasSkin(name))
            throw new KeyNotFoundException($"Skeleton '{Name}' has no skin '{name}': it has {string.Join(", ", skins.Keys)}");
    }

    /// <summary>The picture of a part in a skin; none when the part is only a joint.</summary>
    internal string? PictureOf(int part, string skin)
        => skins.TryGetValue(skin, out var own) && own.TryGetValue(part, out var picture) ? picture : parts[part].Picture;

    public int IndexOf(string part) => parts.FindIndex(one => one.Name == part);

    public override string ToString() => Name;
}

/// <param name="Parent">index of the part that carries it, or −1</param>
/// <param name="Pivot">the joint about which it turns</param>
/// <param name="Bounds">left, top, width and height of what its picture shows</param>
/// <param name="Picture">name of its sprite; none for a mere joint</param>
public sealed record SkeletonPart(string Name, int Parent, Vector2 Pivot, Vector4 Bounds, string? Picture);

/// <summary>How one part is turned, moved and stretched against its parent.</summary>
struct PartPose
{
    public float Angle;
    public Vector2 Move, Scale;
    public float Alpha;

    /// <summary>1 in the row's place, 0 not drawn.</summary>
    public bool IsShown;

    public static readonly PartPose Rest = new() { Scale = Vector2.One, Alpha = 1 };

    public static PartPose Mix(in PartPose a, in PartPose b, float t) => new()
    {
        Angle = a.Angle + (b.Angle - a.Angle) * t,
        Move = Vector2.Lerp(a.Move, b.Move, t),
        Scale = Vector2.Lerp(a.Scale, b.Scale, t),
        Alpha = a.Alpha + (b.Alpha - a.Alpha) * t,
        IsShown = b.IsShown,
    };
}
