namespace Lirra.Runtime;

/// <summary>
/// What an animation adds to an object while it is drawn: it moves, turns, stretches and tints the picture and all below it,
/// and the object's own place, turn, scale and colours stay as the game set them.
/// </summary>
/// <param name="Axis">degrees by which the directions of <paramref name="Scale"/> are turned, for a squash along a diagonal</param>
/// <param name="Brightness">1 as drawn, more brightens</param>
public readonly record struct Pose(Vector2 Offset, float Angle, Vector2 Scale, float Axis, float Alpha, float Brightness)
{
    public static readonly Pose Rest = new(default, 0, Vector2.One, 0, 1, 1);

    public Matrix4x4 ToMatrix()
    {
        const float degree = MathF.PI / 180;
        var stretch = Matrix3x2.CreateScale(Scale);
        if (Axis != 0 && Scale.X != Scale.Y)
            stretch = Matrix3x2.CreateRotation(-Axis * degree) * stretch * Matrix3x2.CreateRotation(Axis * degree);
        var flat = stretch * Matrix3x2.CreateRotation(Angle * degree);
        return new(flat.M11, flat.M12, 0, 0, flat.M21, flat.M22, 0, 0, 0, 0, 1, 0, Offset.X, Offset.Y, 0, 1);
    }
}
