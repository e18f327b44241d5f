namespace Lirra.Game;

public static class QuaternionExtensions
{
    /// <summary>The rotation that turns the forward axis into a direction and keeps the up axis as near to the given one as can be.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        forward = Vector3.Normalize(forward);
        var right = Vector3.Cross(up, forward);
        if (right.AlmostZero())
            right = Vector3.Cross(MathF.Abs(forward.Y) < 0.9f ? Vector3.UnitY : -Vector3.UnitZ * MathF.Sign(forward.Y), forward);
        right = Vector3.Normalize(right);
        var top = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(right.X, right.Y, right.Z, 0, top.X, top.Y, top.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Turns from one rotation to the other without rolling out of the given up.</summary>
    public static Quaternion SlerpWithReferenceUp(Quaternion qA, Quaternion qB, float t, Vector3 up)
    {
        var fA = Vector3.Transform(Vector3.UnitZ, qA).ProjectOntoPlane(up);
        var fB = Vector3.Transform(Vector3.UnitZ, qB).ProjectOntoPlane(up);
        t = Math.Clamp(t, 0, 1);
        if (fA.AlmostZero() || fB.AlmostZero())
            return Quaternion.Slerp(qA, qB, t);
        var heading = Look(fA, up);
        var (a, b) = (Angles.FromRotation(Quaternion.Inverse(heading) * qA), Angles.FromRotation(Quaternion.Inverse(heading) * qB));
        return heading * Angles.ToRotation(new(Between(a.X, b.X), Between(a.Y, b.Y), Between(a.Z, b.Z)));

        float Between(float from, float to) => from + Angles.Difference(from, to) * t;
    }

    public static Quaternion Normalized(this Quaternion q) => q.Length() > 0.00001f ? Quaternion.Normalize(q) : default;

    /// <summary>Degrees, pitch and yaw, that turn a camera so that it looks along a direction.</summary>
    public static Vector2 GetCameraRotationToTarget(this Quaternion orient, Vector3 lookAtDir, Vector3 worldUp)
    {
        if (lookAtDir.AlmostZero())
            return Vector2.Zero;
        var back = Quaternion.Inverse(orient);
        var (up, direction) = (Vector3.Transform(worldUp, back), Vector3.Transform(lookAtDir, back));
        var yaw = 0f;
        var flat = direction.ProjectOntoPlane(up);
        if (!flat.AlmostZero())
        {
            var ahead = Vector3.UnitZ.ProjectOntoPlane(up);
            if (ahead.AlmostZero())
                ahead = (Vector3.Dot(ahead, up) <= 0 ? Vector3.UnitY : -Vector3.UnitY).ProjectOntoPlane(up);
            yaw = VectorExtensions.SignedAngle(ahead, flat, up);
        }
        var turned = Quaternion.CreateFromAxisAngle(up, yaw * MathF.PI / 180);
        return new(VectorExtensions.SignedAngle(Vector3.Transform(Vector3.UnitZ, turned), direction, Vector3.Transform(Vector3.UnitX, turned)), yaw);
    }

    /// <param name="rot">degrees, pitch and yaw</param>
    public static Quaternion ApplyCameraRotation(this Quaternion orient, Vector2 rot, Vector3 worldUp)
        => Quaternion.CreateFromAxisAngle(worldUp, rot.Y * MathF.PI / 180) * orient * Quaternion.CreateFromAxisAngle(Vector3.UnitX, rot.X * MathF.PI / 180);
}
