namespace Lirra.Game;

/// <summary>Lets all that lies right below it drift through its <see cref="BoxBounds2D"/>, over and over: clouds, birds, leaves on a river.</summary>
public sealed class ScrollContent : Component
{
    /// <summary>World units a second.</summary>
    public Vector3 velocity;

    BoxBounds2D _boxBounds => field.Exists() ? field : field = Get<BoxBounds2D>()!;

    protected override void Step()
    {
        if (velocity == Vector3.Zero)
            return;
        var extent = Vector3.Zero;
        foreach (var child in Object.Children)
            if (child.Get<Renderer>() is { } picture)
                extent = Vector3.Max(extent, picture.Bounds.Size);
        var box = _boxBounds.bounds;
        foreach (var child in Object.Children)
        {
            var place = child.Position + velocity * Clock.Delta;
            for (var axis = 0; axis < 3; axis++)
                if (velocity[axis] > 0 && box.Max[axis] < place[axis] - extent[axis] / 2)
                    place[axis] -= extent[axis] + box.Size[axis];
                else if (velocity[axis] < 0 && box.Min[axis] > place[axis] + extent[axis] / 2)
                    place[axis] += extent[axis] + box.Size[axis];
            child.Position = place;
        }
    }
}
