using System.Runtime.InteropServices;

namespace Lirra.Runtime;

/// <summary>A corner as the graphics card gets it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
struct Vertex
{
    public const int Bytes = 36;

    public Vector3 Position;

    /// <summary>Place in the texture page.</summary>
    public Vector2 Uv;

    public PackedColor Color;

    /// <summary>Place in the picture itself, 0 to 1.</summary>
    public PackedPoint Spot;

    /// <summary>For letters, the distance from the centre line at which the ink ends.</summary>
    public float Edge;
}

[StructLayout(LayoutKind.Sequential, Pack = 4)]
readonly record struct PackedPoint(Half X, Half Y);

/// <summary>Already multiplied with its opacity. Without opacity but with colour it adds light, in the same call as all others.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
readonly struct PackedColor(Color color, bool additive)
{
    readonly Half r = (Half)(color.R * color.A), g = (Half)(color.G * color.A), b = (Half)(color.B * color.A), a = additive ? Half.Zero : (Half)color.A;

    /// <summary>It neither lets through what lies below nor adds light to it.</summary>
    public bool IsOpaque => a == Half.One;

    /// <param name="most">by which each share of the colour may differ</param>
    public bool IsNear(PackedColor other, float most)
    {
        return IsClose(r, other.r) && IsClose(g, other.g) && IsClose(b, other.b) && IsClose(a, other.a);

        bool IsClose(Half one, Half another) => MathF.Abs((float)one - (float)another) < most;
    }

    PackedColor(Half r, Half g, Half b, Half a) : this(default, default) => (this.r, this.g, this.b, this.a) = (r, g, b, a);

    public PackedColor Times(Color tint)
        => new((Half)((float)r * tint.R * tint.A), (Half)((float)g * tint.G * tint.A), (Half)((float)b * tint.B * tint.A), (Half)((float)a * tint.A));
}
