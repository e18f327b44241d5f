namespace Lirra.Runtime;

/// <summary>Turns between angles in degrees and rotations.</summary>
public static class Angles
{
    /// <summary>Of a way in the plane: 0 to the right, 90 upwards.</summary>
    public static float Of(float x, float y) => float.RadiansToDegrees(MathF.Atan2(y, x));

    const float Degree = MathF.PI / 180;

    public static Quaternion ToRotation(Vector3 degrees)
        => Quaternion.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    public static Vector3 FromRotation(Quaternion q)
    {
        var sine = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        float x, y, z;
        if (MathF.Abs(sine) > 0.99999f)
        {
            x = MathF.CopySign(90, sine);
            y = 2 * MathF.Atan2(q.Y, q.W) / Degree;
            z = 0;
        }
        else
        {
            x = MathF.Asin(sine) / Degree;
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / Degree;
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / Degree;
        }
        return new(Full(x), Full(y), Full(z));
    }

    /// <summary>The same angle within 0 to 360.</summary>
    public static float Full(float degrees)
    {
        var rest = degrees % 360;
        return rest < 0 ? rest + 360 : rest;
    }

    /// <summary>The shortest way from one angle to another, −180 to 180.</summary>
    public static float Difference(float from, float to)
    {
        var turn = Full(to - from);
        return turn > 180 ? turn - 360 : turn;
    }
}
