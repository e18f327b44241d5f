using System.Globalization;
using System.Runtime.CompilerServices;

namespace Lirra.Game;

/// <summary>
/// A coordinate on the board's grid: x grows to the right, y to the top. No coordinate at all is <c>int2?</c> without a value;
/// <see cref="Null"/> is a real coordinate that marks the lack of a position where the data needs one.
/// </summary>
public struct int2(int x, int y) : IEquatable<int2>
{
    public int x = x, y = y;

    public static readonly int2 right = new(1, 0);
    public static readonly int2 up = new(0, 1);
    public static readonly int2 left = new(-1, 0);
    public static readonly int2 down = new(0, -1);
    public static readonly int2 zero = new(0, 0);
    public static readonly int2 Null = new(int.MinValue, int.MinValue);

    public static int2 operator +(int2 a, int2 b) => new(a.x + b.x, a.y + b.y);
    public static int2 operator -(int2 a, int2 b) => new(a.x - b.x, a.y - b.y);
    public static int2 operator *(int2 a, int2 b) => new(a.x * b.x, a.y * b.y);
    public static int2 operator *(int2 a, int k) => new(a.x * k, a.y * k);
    public static int2 operator *(int k, int2 a) => a * k;
    public static int2 operator +(int2 a, Side side) => a + Utils.SideOffset(side);
    public static int2 operator -(int2 a, Side side) => a - Utils.SideOffset(side);

    public static bool operator ==(int2 a, int2 b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(int2 a, int2 b) => !(a == b);

    public readonly bool Equals(int2 other) => this == other;
    public override readonly bool Equals(object? other) => other is int2 coordinate && this == coordinate;

    /// <summary>Gives few different values on a board; large tables keyed by coordinates use <see cref="Comparer"/>.</summary>
    public override readonly int GetHashCode() => x + y;

    /// <summary>Spreads the coordinates of a board over all of a table.</summary>
    public static IEqualityComparer<int2> Comparer { get; } = new Spread();

    sealed class Spread : IEqualityComparer<int2>
    {
        public bool Equals(int2 a, int2 b) => a == b;
        public int GetHashCode(int2 coordinate) => coordinate.y * 1031 + coordinate.x;
    }

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x}, {y})");

    /// <summary>Reads "4x7".</summary>
    public static int2 Parse(string strCoord)
    {
        var parts = strCoord.Split('x');
        return parts.Length > 1
            ? new(int.Parse(parts[0], CultureInfo.InvariantCulture), int.Parse(parts[1], CultureInfo.InvariantCulture))
            : throw new FormatException($"'{strCoord}' is not a coordinate: write 4x7");
    }

    /// <summary>Whether it lies between the two corners, both included.</summary>
    public readonly bool IsItHit(int min_x, int min_y, int max_x, int max_y) => min_x <= x && x <= max_x && min_y <= y && y <= max_y;

    /// <summary>The distance to another coordinate.</summary>
    public readonly float Magnitude(int2 other)
    {
        var (dx, dy) = ((float)(other.x - x), (float)(other.y - y));
        return MathF.Sqrt(dx * dx + dy * dy);
    }

    public readonly int2 GetClone() => this;

    // Scenes and templates write a coordinate as "3,4".
    [ModuleInitializer]
    internal static void RegisterText() => AuthoredText.Register(text => text.Split(',') is [var x, var y]
        ? new int2(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture))
        : throw new FormatException($"'{text}' is not a coordinate: write 3,4"));
}
