namespace Lirra.Runtime;

/// <summary>An area of the world that can be hit by the pointer.</summary>
public abstract class Collider : Component
{
    static readonly List<Collider> all = [];
    static uint ages;

    uint seenPlace = uint.MaxValue;
    Bounds bounds, seenLocal;
    internal uint Age;

    public static IReadOnlyList<Collider> All => all;

    /// <summary>The middle, in the object's own units.</summary>
    [Authored] public Vector2 Offset { get; set; }

    /// <summary>Its box in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            var local = LocalBounds;
            var toWorld = Object.ToWorld;
            if (seenPlace != Object.PlaceVersion || seenLocal != local)
                (seenPlace, seenLocal, bounds) = (Object.PlaceVersion, local, local.Moved(toWorld));
            return bounds;
        }
    }

    protected abstract Bounds LocalBounds { get; }

    /// <summary>Whether the area holds a point of its own space.</summary>
    protected abstract bool Holds(Vector2 local);

    /// <summary>Whether it covers a point of the world, seen from the front.</summary>
    public bool Contains(Vector2 world)
    {
        if (!Bounds.Contains(world))
            return false;
        var local = Object.ToLocal(new(world, Object.Position.Z));
        return Holds(new(local.X, local.Y));
    }

    internal override void RunningChanged(bool running)
    {
        if (running)
        {
            Age = ++ages;
            all.Add(this);
        }
        else
            all.Remove(this);
    }
}

public sealed class BoxCollider : Collider
{
    [Authored] public Vector2 Size { get; set; } = Vector2.One;

    protected override Bounds LocalBounds => Bounds.Around(new(Offset, 0), new(Size, 0));
    protected override bool Holds(Vector2 local) => LocalBounds.Contains(local);
}

public sealed class CircleCollider : Collider
{
    [Authored] public float Radius { get; set; } = 0.5f;

    protected override Bounds LocalBounds => Bounds.Around(new(Offset, 0), new(Radius * 2, Radius * 2, 0));
    protected override bool Holds(Vector2 local) => Vector2.DistanceSquared(local, Offset) <= Radius * Radius;
}
