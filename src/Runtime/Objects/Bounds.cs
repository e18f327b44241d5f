/*
 * Holds a box as two corners, and its methods return new boxes instead of changing this one.
 * Contains tests only x and y and needs Min at or below Max on both; edges count as inside.
 */
namespace Lirra.Runtime;

/// <summary>A box along the axes.</summary>
public record struct Bounds(Vector3 Min, Vector3 Max)
{
    public static Bounds Around(Vector3 center, Vector3 size) => new(center - size / 2, center + size / 2);

    public readonly Vector3 Center => (Min + Max) / 2;
    public readonly Vector3 Size => Max - Min;

    public readonly bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    /// <summary>The box around this one after it has been moved, turned and stretched.</summary>
    public readonly Bounds Moved(in Matrix4x4 by)
    {
        var center = Vector3.Transform(Center, by);
        var half = Size / 2;
        // Each matrix row is where one axis goes, so absolute values add up to the new half size:
        // half (2, 1, 0) turned 90 degrees about z gives (1, 2, 0).
        var reach = Vector3.Abs(new Vector3(by.M11, by.M12, by.M13) * half.X)
            + Vector3.Abs(new Vector3(by.M21, by.M22, by.M23) * half.Y)
            + Vector3.Abs(new Vector3(by.M31, by.M32, by.M33) * half.Z);
        return new(center - reach, center + reach);
    }

    public readonly Bounds Including(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));
}
