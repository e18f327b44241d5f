/*
 * Lists the running renderers in one array and tells them when they enter or leave view. Removing
 * only empties a slot; Look closes the gaps first, then marks with the frame number whoever a
 * camera sees, and finally passes the result to each renderer.
 */
namespace Lirra.Runtime;

/// <summary>All active renderers, kept in their total order from frame to frame.</summary>
static class Renderers
{
    static Renderer?[] items = new Renderer?[256];
    static int count, gaps;
    static uint ages;

    public static ReadOnlySpan<Renderer?> All => items.AsSpan(0, count);

    public static void Add(Renderer renderer)
    {
        if (count == items.Length)
            Array.Resize(ref items, count * 2);
        // Ages start at 1 and are given anew each time, so a renderer that is added again counts
        // as the youngest.
        renderer.Age = ++ages;
        renderer.Slot = count;
        items[count++] = renderer;
    }

    public static void Remove(Renderer renderer)
    {
        // A negative slot means it isn't listed, so removing twice does no harm to the gap count.
        if (renderer.Slot < 0)
            return;
        // The others stay where they are, so their Slot remains right until the next Close.
        items[renderer.Slot] = null;
        renderer.Slot = -1;
        gaps++;
    }

    /// <summary>Notes who is in some camera's view and who no longer is.</summary>
    public static void Look(int frame)
    {
        Close();
        foreach (var camera in Camera.All)
            for (var i = 0; i < count; i++)
                if (items[i] is { } renderer && renderer.SeenFrame != frame && camera.Sees(renderer))
                    renderer.SeenFrame = frame;
        // See runs event handlers, which may remove renderers; that only leaves a null here, hence
        // the check.
        for (var i = 0; i < count; i++)
            items[i]?.See(items[i]!.SeenFrame == frame);
    }

    static void Close()
    {
        if (gaps == 0)
            return;
        // Moves entries forward in their order: A, null, B becomes A, B, with B's Slot now 1 and
        // count 2.
        var to = 0;
        for (var i = 0; i < count; i++)
            if (items[i] is { } renderer)
            {
                renderer.Slot = to;
                items[to++] = renderer;
            }
        Array.Clear(items, to, count - to);
        count = to;
        gaps = 0;
    }
}
