namespace Lirra.Runtime;

/// <summary>
/// Finds what a point hits. Of several colliders it is the one whose picture is drawn last (the first renderer on its object
/// or below, by sorting layer and order), then the nearest to the viewer, then the youngest.
/// </summary>
public static class Picking
{
    /// <param name="layers">the objects' layers that count, a bit each</param>
    public static Collider? At(Vector2 world, int layers = -1)
    {
        Collider? front = null;
        foreach (var collider in Collider.All)
            if ((layers >> collider.Object.Layer & 1) != 0 && collider.Contains(world) && (front == null || IsBefore(collider, front)))
                front = collider;
        return front;
    }

    /// <summary>What is seen at a pixel through a camera that draws it.</summary>
    public static Collider? At(Camera camera, Vector2 pixel)
    {
        Collider? front = null;
        foreach (var collider in Collider.All)
        {
            if ((camera.Layers >> collider.Object.Layer & 1) == 0)
                continue;
            var world = camera.ToWorld(pixel, collider.Object.Position.Z);
            if (collider.Contains(new(world.X, world.Y)) && (front == null || IsBefore(collider, front)))
                front = collider;
        }
        return front;
    }

    /// <summary>The object of the interface that a pointer at a pixel would reach, if any.</summary>
    public static GameObject? InterfaceAt(Vector2 pixel) => InterfaceTree.Hit(pixel, out _);

    static bool IsBefore(Collider a, Collider b)
    {
        var (ofA, ofB) = (a.Object.GetBelow<Renderer>(), b.Object.GetBelow<Renderer>());
        var order = (ofA?.SortingLayer.Place ?? 0).CompareTo(ofB?.SortingLayer.Place ?? 0);
        if (order == 0)
            order = (ofA?.Order ?? 0).CompareTo(ofB?.Order ?? 0);
        if (order == 0)
            order = b.Object.Position.Z.CompareTo(a.Object.Position.Z);
        return order != 0 ? order > 0 : a.Age > b.Age;
    }
}
