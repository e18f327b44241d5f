using System.Runtime.CompilerServices;

namespace Lirra.Runtime;

// Where an object is: local values, and the world's derived from them when asked.
public sealed partial class GameObject
{
    Vector3 localPosition;
    Vector3 localScale = Vector3.One;
    Quaternion localRotation = Quaternion.Identity;
    Matrix4x4 toWorld = Matrix4x4.Identity;
    StrongBox<Pose>? pose;
    bool stale = true;

    /// <summary>Changes with the place in the world, so that what was derived from it can be kept.</summary>
    internal uint PlaceVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value)
                return;
            localPosition = value;
            Touch();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            Touch();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation == value)
                return;
            localRotation = value;
            Touch();
        }
    }

    /// <summary>The local turn around z in degrees, 0 to 360, for everything that lies flat.</summary>
    public float Angle
    {
        get => LocalEuler.Z;
        set => LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, value * (MathF.PI / 180));
    }

    /// <summary>Degrees around x, y, z, applied in the order z, x, y; each 0 to 360.</summary>
    public Vector3 LocalEuler
    {
        get => Angles.FromRotation(localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    /// <summary>What animations add when this object and those below it are drawn.</summary>
    public Pose Pose
    {
        get => pose?.Value ?? Pose.Rest;
        set
        {
            if (value == Pose)
                return;
            (pose ??= new()).Value = value;
            Touch();
        }
    }

    /// <summary>Brightness and opacity that the poses of this object and of those above it give to what is drawn here.</summary>
    public Color PoseTint
    {
        get
        {
            float light = 1, alpha = 1;
            for (var at = this; at != null; at = at.Parent)
                if (at.pose != null)
                {
                    light *= at.pose.Value.Brightness;
                    alpha *= at.pose.Value.Alpha;
                }
            return new(light, light, light, alpha);
        }
    }

    /// <summary>From local points to where they are drawn: with the poses of this object and of those above it.</summary>
    public Matrix4x4 ToWorld
    {
        get
        {
            if (stale)
                Renew();
            return toWorld;
        }
    }

    public Vector3 Position
    {
        get => Parent == null ? localPosition : Parent.ToWorldPoint(localPosition);
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
        set => LocalRotation = Parent == null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>Product of the scales from the root down; exact while nothing between is both turned and stretched.</summary>
    public Vector3 WorldScale
    {
        get => Parent == null ? localScale : Parent.WorldScale * localScale;
        set
        {
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new(Over(value.X, above.X), Over(value.Y, above.Y), Over(value.Z, above.Z));
            static float Over(float a, float b) => b == 0 ? 0 : a / b;
        }
    }

    public Vector3 ToWorldPoint(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 ToLocal(Vector3 world)
    {
        var from = ToWorld;
        // What is flat in depth still has a place for every point of its plane.
        if (from is { M31: 0, M32: 0, M33: 0 })
            from.M33 = 1;
        return Matrix4x4.Invert(from, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;
    }

    /// <summary>Local values of another object, as they are.</summary>
    public void PlaceAs(GameObject other)
    {
        (localPosition, localRotation, localScale) = (other.localPosition, other.localRotation, other.localScale);
        Touch();
    }

    internal void Place(Vector3 position, Quaternion rotation, Vector3 scale) => (localPosition, localRotation, localScale) = (position, rotation, scale);

    internal void Touch()
    {
        if (stale)
            return;
        stale = true;
        foreach (var child in children)
            child.Touch();
    }

    void Renew()
    {
        Matrix4x4 local;
        if (localRotation.IsIdentity)
            local = new(localScale.X, 0, 0, 0, 0, localScale.Y, 0, 0, 0, 0, localScale.Z, 0,
                localPosition.X, localPosition.Y, localPosition.Z, 1);
        else
        {
            local = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
            local.Translation = localPosition;
        }
        if (pose != null)
        {
            // About the object's own place, along the directions and in the units of what it lies in.
            local.Translation = Vector3.Zero;
            local *= pose.Value.ToMatrix();
            local.Translation += localPosition;
        }
        toWorld = Parent == null ? local : local * Parent.ToWorld;
        stale = false;
        PlaceVersion++;
    }
}
