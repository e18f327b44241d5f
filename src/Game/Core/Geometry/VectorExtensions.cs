namespace Lirra.Game;

public static class VectorExtensions
{
    public const float Epsilon = 0.0001f;

    public static Vector3 ProjectOntoPlane(this Vector3 vector, Vector3 planeNormal) => vector - Vector3.Dot(vector, planeNormal) * planeNormal;

    public static bool AlmostZero(this Vector3 v) => v.LengthSquared() < Epsilon * Epsilon;

    /// <summary>Degrees from one to the other; negative when they turn against the normal.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 refNormal)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        var side = Vector3.Dot(Vector3.Cross(from, to), refNormal);
        var along = Math.Clamp(Vector3.Dot(from, to), -1, 1);
        return MathF.Abs(side) < Epsilon ? along < 0 ? 180 : 0 : MathF.Sign(side) * MathF.Acos(along) * 180 / MathF.PI;
    }

    /// <summary>Where on the segment the point lies nearest: 0 at its start, 1 at its end.</summary>
    public static float ClosestPointOnSegment(this Vector3 p, Vector3 s0, Vector3 s1)
    {
        var way = s1 - s0;
        var length = way.LengthSquared();
        return length < Epsilon ? 0 : Math.Clamp(Vector3.Dot(p - s0, way) / length, 0, 1);
    }

    public static float ClosestPointOnSegment(this Vector2 p, Vector2 s0, Vector2 s1)
        => new Vector3(p, 0).ClosestPointOnSegment(new(s0, 0), new(s1, 0));

    /// <summary>Turns and stretches from one vector to the other, around the given up.</summary>
    public static Vector3 SlerpWithReferenceUp(Vector3 vA, Vector3 vB, float t, Vector3 up)
    {
        var (a, b) = (vA.Length(), vB.Length());
        t = Math.Clamp(t, 0, 1);
        if (a < Epsilon || b < Epsilon)
            return Vector3.Lerp(vA, vB, t);
        var rotation = QuaternionExtensions.SlerpWithReferenceUp(QuaternionExtensions.Look(vA / a, up), QuaternionExtensions.Look(vB / b, up), t, up);
        return Vector3.Transform(Vector3.UnitZ, rotation) * (a + (b - a) * t);
    }
}
