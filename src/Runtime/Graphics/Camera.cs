namespace Lirra.Runtime;

/// <summary>Shows the world on the screen, looking along its object's z. Several are drawn one over the other.</summary>
public sealed partial class Camera : Component
{
    static readonly List<Camera> all = [];
    static Camera? main;

    /// <summary>Those at work, in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All => all;

    /// <summary>The same list for loops that must not allocate.</summary>
    internal static List<Camera> AtWork => all;

    /// <summary>The camera that is authored or set as the main one, else the first at work.</summary>
    public static Camera? Main
    {
        get
        {
            if (main.Exists() && main.IsActiveAndEnabled)
                return main;
            foreach (var camera in all)
                if (camera.IsMain)
                    return main = camera;
            return all.Count > 0 ? all[0] : null;
        }
        set => main = value;
    }

    [Authored] public bool IsMain { get; set; }

    /// <summary>Half the height of the view in world units.</summary>
    [Authored] public float Size { get; set; } = 5;

    [Authored] public bool Orthographic { get; set; } = true;

    /// <summary>Height of a perspective camera's view, in degrees.</summary>
    [Authored] public float FieldOfView { get; set; } = 60;

    /// <summary>Higher ones draw over lower ones.</summary>
    [Authored]
    public int Order
    {
        get;
        set
        {
            field = value;
            if (all.Remove(this))
                Join();
        }
    }

    /// <summary>The layers of objects that it draws, a bit each.</summary>
    [Authored] public int Layers { get; set; } = -1;

    /// <summary>Painted first; none leaves what earlier cameras drew.</summary>
    [Authored] public Color? Background { get; set; }

    /// <summary>What lies nearer or farther along the camera's z is not drawn.</summary>
    [Authored] public float Near { get; set; } = -1000;

    [Authored] public float Far { get; set; } = 1000;

    /// <summary>After everything in view is drawn: the place for effects over the whole picture.</summary>
    public event Action<ImageStep>? Rendered;

    internal Action<ImageStep>? Steps => Rendered;

    public float Aspect => Screen.Aspect;

    /// <summary>The part of the world in view, at z 0.</summary>
    public Bounds View
    {
        get
        {
            var (low, high) = (ToWorld(Vector2.Zero), ToWorld(new(Screen.Width, Screen.Height)));
            var (left, right) = (ToWorld(new(0, Screen.Height)), ToWorld(new(Screen.Width, 0)));
            return new(Vector3.Min(Vector3.Min(low, high), Vector3.Min(left, right)), Vector3.Max(Vector3.Max(low, high), Vector3.Max(left, right)));
        }
    }

    /// <summary>From the world to the camera's own space, without its object's scale.</summary>
    public Matrix4x4 ToCamera
    {
        get
        {
            var rotation = Quaternion.Inverse(Object.Rotation);
            var matrix = Matrix4x4.CreateFromQuaternion(rotation);
            matrix.Translation = Vector3.Transform(-Object.Position, rotation);
            return matrix;
        }
    }

    /// <summary>From the camera's own space to −1 to 1 across the screen; w is the distance of perspective views.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var depth = Far - Near;
            if (Orthographic)
                return new(1 / (Size * Aspect), 0, 0, 0, 0, 1 / Size, 0, 0, 0, 0, 2 / depth, 0, 0, 0, -(Far + Near) / depth, 1);
            var near = MathF.Max(Near, 0.01f);
            var height = 1 / MathF.Tan(FieldOfView * MathF.PI / 360);
            return new(height / Aspect, 0, 0, 0, 0, height, 0, 0, 0, 0, (Far + near) / (Far - near), 1, 0, 0, -2 * Far * near / (Far - near), 0);
        }
    }

    /// <summary>The pixel, counted from the lower left corner, at which a point of the world is seen.</summary>
    public Vector2 ToScreen(Vector3 world) => ToViewport(world) * new Vector2(Screen.Width, Screen.Height);

    /// <summary>The same from (0, 0), lower left, to (1, 1).</summary>
    public Vector2 ToViewport(Vector3 world)
    {
        var seen = Vector4.Transform(new Vector4(world, 1), ToCamera * Projection);
        var w = seen.W == 0 ? 1 : seen.W;
        return new Vector2(seen.X / w, seen.Y / w) / 2 + new Vector2(0.5f);
    }

    /// <summary>The point of the world at a pixel, on the plane of that z.</summary>
    public Vector3 ToWorld(Vector2 pixel, float z = 0)
    {
        var (start, direction) = Ray(pixel);
        return direction.Z == 0 ? start : start + direction * ((z - start.Z) / direction.Z);
    }

    /// <summary>The line of sight through a pixel.</summary>
    public (Vector3 Start, Vector3 Direction) Ray(Vector2 pixel)
    {
        var at = (pixel / new Vector2(Screen.Width, Screen.Height) * 2 - Vector2.One) * new Vector2(Aspect, 1);
        var rotation = Object.Rotation;
        if (Orthographic)
            return (Object.Position + Vector3.Transform(new(at * Size, 0), rotation), Vector3.Transform(Vector3.UnitZ, rotation));
        var reach = MathF.Tan(FieldOfView * MathF.PI / 360);
        return (Object.Position, Vector3.Normalize(Vector3.Transform(new(at * reach, 1), rotation)));
    }

    /// <summary>How many pixels one unit of the world takes at a point.</summary>
    public float PixelsPerUnit(Vector3 at)
        => Screen.Height / (2 * (Orthographic ? Size : MathF.Tan(FieldOfView * MathF.PI / 360) * MathF.Max(Vector3.Transform(at, ToCamera).Z, 0.01f)));

    /// <summary>Whether any part of a box lies in view.</summary>
    public bool Sees(Bounds bounds) => new Sight(this).Contains(bounds);

    internal override void RunningChanged(bool running)
    {
        if (running)
            Join();
        else
            all.Remove(this);
    }

    void Join()
    {
        var at = all.FindIndex(other => other.Order > Order);
        all.Insert(at < 0 ? all.Count : at, this);
    }
}
