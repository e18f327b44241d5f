namespace Lirra.Runtime;

/// <summary>What lies below its object is seen, and takes the pointer, only within its rectangle. It must not be turned.</summary>
public sealed class ClipBox : Component
{
    readonly List<Renderer> content = [];
    ClipBox? outer;
    uint seenPlace;
    Rect seenRect;
    Bounds area;

    protected override void OnEnable() => Layout.TreeChanged();
    protected override void OnDisable() => Layout.TreeChanged();

    internal void Begin(ClipBox? outer)
    {
        this.outer = outer;
        content.Clear();
    }

    internal void Take(Renderer renderer) => content.Add(renderer);

    /// <summary>Brings the content's clip in line with where the rectangle now stands.</summary>
    internal void Update(bool always)
    {
        if (Object.Box is not { } box)
            return;
        _ = Object.ToWorld;
        if (!always && seenPlace == Object.PlaceVersion && seenRect == box.Rect && outer == null)
            return;
        (seenPlace, seenRect) = (Object.PlaceVersion, box.Rect);
        Span<Vector3> corners = stackalloc Vector3[4];
        box.WorldCorners(corners);
        var now = new Bounds(Vector3.Min(corners[0], corners[2]), Vector3.Max(corners[0], corners[2]));
        if (outer != null)
            now = new(Vector3.Max(now.Min, outer.area.Min), Vector3.Min(now.Max, outer.area.Max));
        if (!always && now == area)
            return;
        area = now;
        foreach (var renderer in content)
            renderer.Clip = now;
    }

    internal bool Contains(Vector3 world) => area.Contains(new Vector2(world.X, world.Y));
}
