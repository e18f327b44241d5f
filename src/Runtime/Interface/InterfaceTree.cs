namespace Lirra.Runtime;

/// <summary>
/// What interface pictures get from what lies above them: turn, sorting layer and order of their canvas, opacity, and the
/// box that cuts them off. Worked out anew only when the tree has changed.
/// </summary>
static class InterfaceTree
{
    const int RootOrder = -100;

    /// <summary>All on active canvases, the front-most last.</summary>
    static readonly List<Graphic> graphics = [];

    static readonly List<ClipBox> clips = [];
    static readonly DrawLayer RootLayer = "UI";
    static int place;

    readonly record struct Above(Canvas Canvas, DrawLayer Layer, int Order, float Alpha, ClipBox? Clip);

    public static void Renew(List<Canvas> roots)
    {
        graphics.Clear();
        clips.Clear();
        place = 0;
        foreach (var canvas in roots)
            Visit(canvas.Object, new(canvas, canvas.SortingLayer ?? RootLayer, canvas.Order ?? RootOrder, 1, null), isRoot: true);
        graphics.Sort(static (a, b) =>
        {
            var order = a.SortingLayer.Place.CompareTo(b.SortingLayer.Place);
            if (order == 0)
                order = a.Order.CompareTo(b.Order);
            return order != 0 ? order : a.Place.CompareTo(b.Place);
        });
        UpdateClips(always: true);
    }

    static void Visit(GameObject at, Above above, bool isRoot = false)
    {
        var components = at.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsActiveAndEnabled)
                switch (components[i])
                {
                    case Canvas canvas when !isRoot:
                        above = above with { Canvas = canvas, Layer = canvas.SortingLayer ?? above.Layer, Order = canvas.Order ?? above.Order };
                        break;
                    case FadeGroup group:
                        above = above with { Alpha = (group.IgnoreAbove ? 1 : above.Alpha) * group.Alpha };
                        break;
                }
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Renderer { IsActiveAndEnabled: true } renderer)
                Join(renderer, above);
        if (at.Get<ClipBox>() is { IsActiveAndEnabled: true } clip)
        {
            clip.Begin(above.Clip);
            clips.Add(clip);
            above = above with { Clip = clip };
        }
        foreach (var child in at.ChildList)
            if (child.IsActive)
                Visit(child, above);
    }

    static void Join(Renderer renderer, Above above)
    {
        above.Clip?.Take(renderer);
        if (above.Clip == null && renderer.Clip != null)
            renderer.Clip = null;
        renderer.Place = ++place;
        if (renderer is not Graphic graphic)
        {
            // Figures and particles that stand on a canvas are drawn there, unless they were given a layer or an order.
            if ((renderer.SortingLayer, renderer.Order) == renderer.Inherited)
                (renderer.SortingLayer, renderer.Order) = renderer.Inherited = (above.Layer, above.Order);
            return;
        }
        graphics.Add(graphic);
        graphic.Join(above.Canvas, above.Layer, above.Order, above.Clip);
        graphic.GroupAlpha = above.Alpha;
    }

    /// <summary>Brings the opacity of an object and everything below it in line with the groups.</summary>
    public static void Fade(GameObject at, float above)
    {
        if (at.Get<FadeGroup>() is { IsActiveAndEnabled: true } group)
            above = (group.IgnoreAbove ? 1 : above) * group.Alpha;
        foreach (var component in at.ComponentList)
            if (component is Graphic graphic)
                graphic.GroupAlpha = above;
        foreach (var child in at.ChildList)
            if (child.IsActive)
                Fade(child, above);
    }

    /// <summary>Lets what is cut off follow the boxes that cut it.</summary>
    public static void UpdateClips(bool always = false)
    {
        foreach (var clip in clips)
            clip.Update(always);
    }

    /// <summary>The object of the front-most picture at a pixel that takes the pointer.</summary>
    public static GameObject? Hit(Vector2 pixel, out Camera? camera)
    {
        camera = null;
        Canvas? canvas = null;
        var (takes, world) = (false, Vector3.Zero);
        for (var i = graphics.Count - 1; i >= 0; i--)
        {
            var graphic = graphics[i];
            if (!graphic.IsTarget || !graphic.IsActiveAndEnabled || graphic.Canvas is not { } its)
                continue;
            if (its != canvas)
            {
                canvas = its;
                camera = its.SeenBy;
                takes = its.TakesPointer && its.IsActiveAndEnabled && camera != null;
                if (takes)
                    world = camera!.ToWorld(pixel, its.Object.Position.Z);
            }
            if (takes && graphic.Bounds.Contains(new Vector2(world.X, world.Y)) && graphic.ClippedBy?.Contains(world) != false
                && graphic.Object.ToLocal(world) is var local && graphic.Hits(new(local.X, local.Y)) && FadeGroup.TakesPointer(graphic.Object))
                return graphic.Object;
        }
        camera = null;
        return null;
    }
}
