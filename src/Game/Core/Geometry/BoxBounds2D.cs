namespace Lirra.Game;

/// <summary>A flat box on an object, in the object's own units.</summary>
public sealed class BoxBounds2D : Component
{
    /// <summary>Of its centre.</summary>
    public Vector2 offset;

    public Vector2 size;

    /// <summary>In the world. The size doesn't follow the object's scale.</summary>
    public Bounds bounds => Bounds.Around(Object.Position + new Vector3(offset, 0) * Object.WorldScale with { Z = 0 }, new(size, 0));

    /// <param name="screenPointer">pixels</param>
    public bool IsScreenPointerInBounds(Vector2 screenPointer)
    {
        if (Camera.Main is not { } camera)
            return false;
        var point = camera.ToWorld(screenPointer);
        var (low, high) = (Object.ToWorldPoint(new(offset - size / 2, 0)), Object.ToWorldPoint(new(offset + size / 2, 0)));
        return low.X <= point.X && point.X < high.X && low.Y <= point.Y && point.Y < high.Y;
    }
}
