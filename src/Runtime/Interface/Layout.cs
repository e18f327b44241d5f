namespace Lirra.Runtime;

/// <summary>Says how much room its object needs. Axis 0 is x, 1 is y.</summary>
public interface ILayoutElement
{
    /// <summary>Works the sizes of an axis out anew; those of everything below are up to date by then, as is the width for axis 1.</summary>
    void Calculate(int axis) { }

    float Minimum(int axis);
    float Preferred(int axis);

    /// <summary>The share in room that is left over, 0 for none.</summary>
    float Flexible(int axis) => 0;

    /// <summary>Of several on one object the highest priority counts; below 0 it has no say.</summary>
    int Priority => 0;
}

/// <summary>Gives its own object a size.</summary>
public interface IFitter
{
    void Fit(int axis);
}

/// <summary>
/// Rectangles that depend on their content. A rebuild asks everything from the leaves up how wide it wants to be, places
/// it from the top down, then does the same for the heights. It happens once a frame, after the late steps, for what was
/// marked, or at once by <see cref="RebuildNow"/>.
/// </summary>
public static class Layout
{
    // A layout that still asks for another after so many rounds of a frame never comes to rest: the rest waits for the next frame.
    const int MostRounds = 10;

    static List<Box> marked = [], rebuilding = [];
    static readonly List<Action> afterwards = [], afterwardsNow = [];
    static Box? current;

    /// <summary>Rises when interface objects are added, removed, activated or change their order.</summary>
    internal static int TreeVersion { get; private set; }

    /// <summary>Says that what a rectangle needs has changed. The topmost group that depends on it is laid out in this frame.</summary>
    public static void MarkForRebuild(Box? box)
    {
        if (!box.Exists() || !box.Object.IsActiveInTree)
            return;
        var top = box;
        while (top.Parent is { } parent && Has<LayoutGroup>(parent))
            top = parent;
        if (top == box && !Has<LayoutGroup>(box) && !Has<IFitter>(box) || top == current || top.IsMarked)
            return;
        top.IsMarked = true;
        marked.Add(top);
    }

    /// <summary>Gives a component another value on which its needs depend.</summary>
    internal static void Change<T>(Component of, ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (of.IsActiveAndEnabled)
            MarkForRebuild(of.Object.Box);
    }

    /// <summary>Lays out a rectangle and everything below it inside the call.</summary>
    public static void RebuildNow(Box box)
    {
        Rebuild(box, everything: true);
        for (var i = marked.Count - 1; i >= 0; i--)
            if (marked[i].Object.IsWithin(box.Object))
            {
                marked[i].IsMarked = false;
                marked.RemoveAt(i);
            }
    }

    /// <summary>Calls once, when the layouts of this frame are done (those of the next one, if that is over).</summary>
    public static void Afterwards(Action step) => afterwards.Add(step);

    public static float MinimumOf(Box box, int axis) => Ask(box, axis, static (element, axis) => element.Minimum(axis), 0);
    public static float FlexibleOf(Box box, int axis) => Ask(box, axis, static (element, axis) => element.Flexible(axis), 0);

    public static float PreferredOf(Box box, int axis)
        => MathF.Max(MinimumOf(box, axis), Ask(box, axis, static (element, axis) => element.Preferred(axis), 0));

    static float Ask(Box box, int axis, Func<ILayoutElement, int, float> question, float otherwise)
    {
        var answer = otherwise;
        var priority = -1;
        foreach (var component in box.Object.ComponentList)
            if (component is ILayoutElement element && component.Enabled && element.Priority >= priority && question(element, axis) is >= 0 and var value)
            {
                answer = element.Priority > priority ? value : MathF.Max(answer, value);
                priority = element.Priority;
            }
        return answer;
    }

    internal static void TreeChanged() => TreeVersion++;

    internal static void ChildrenChanged(Box? parent)
    {
        TreeVersion++;
        if (parent != null && Has<LayoutGroup>(parent))
            MarkForRebuild(parent);
    }

    /// <summary>The frame's layout: what was marked, then those who wait for it.</summary>
    internal static void Run()
    {
        for (var round = 0; marked.Count > 0 && round < MostRounds; round++)
        {
            (rebuilding, marked) = (marked, rebuilding);
            if (rebuilding.Count > 1)
                rebuilding.Sort(static (a, b) => Depth(a).CompareTo(Depth(b)));
            foreach (var box in rebuilding)
                box.IsMarked = false;
            foreach (var box in rebuilding)
                if (box.Exists() && box.Object.IsActiveInTree)
                    Rebuild(box, everything: false);
            rebuilding.Clear();
        }
        if (afterwards.Count > 0)
        {
            afterwardsNow.AddRange(afterwards);
            afterwards.Clear();
            foreach (var step in afterwardsNow)
                step();
            afterwardsNow.Clear();
        }
    }

    static void Rebuild(Box box, bool everything)
    {
        var outer = current;
        current = box;
        try
        {
            for (var axis = 0; axis < 2; axis++)
            {
                Calculate(box, axis, everything);
                Place(box, axis, everything);
            }
        }
        finally
        {
            current = outer;
        }
    }

    static void Calculate(Box box, int axis, bool everything)
    {
        if (everything || TakesPart(box))
            foreach (var child in box.Object.ChildList)
                if (child.IsActive && child.Box is { } below)
                    Calculate(below, axis, everything);
        var components = box.Object.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutElement element && components[i].Enabled)
                element.Calculate(axis);
        // Whoever places it next asks for its size, so that has to fit by now.
        FitToContent(box, axis);
    }

    static void FitToContent(Box box, int axis)
    {
        var components = box.Object.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IFitter fitter && components[i].Enabled)
                fitter.Fit(axis);
    }

    static void Place(Box box, int axis, bool everything)
    {
        FitToContent(box, axis);
        var components = box.Object.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup { Enabled: true } group)
                group.Place(axis);
        if (everything || TakesPart(box))
            for (var i = 0; i < box.Object.ChildList.Count; i++)
                if (box.Object.ChildList[i] is { IsActive: true, Box: { } below })
                    Place(below, axis, everything);
    }

    static bool TakesPart(Box box) => Has<ILayoutElement>(box) || Has<IFitter>(box);

    /// <summary>Whether one of that kind is enabled on the box's object.</summary>
    static bool Has<T>(Box box)
    {
        foreach (var component in box.Object.ComponentList)
            if (component is T && component.Enabled)
                return true;
        return false;
    }

    static int Depth(Box box)
    {
        var depth = 0;
        for (var at = box.Object; at != null; at = at.Parent)
            depth++;
        return depth;
    }
}
