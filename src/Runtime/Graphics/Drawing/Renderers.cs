namespace Lirra.Runtime;

/// <summary>All active renderers, kept in their total order from frame to frame.</summary>
static class Renderers
{
    /// <summary>The order as one number: what counts most stands in front.</summary>
    readonly record struct Key(ulong High, ulong Low) : IComparable<Key>
    {
        public int CompareTo(Key other) => High != other.High ? High.CompareTo(other.High) : Low.CompareTo(other.Low);
    }

    static Renderer?[] items = new Renderer?[256];
    static Key[] keys = [];
    static int count, gaps;
    static uint ages;

    // Objects come into and go out of view also where nothing is drawn.
    static Renderers() => Frame.Join(FramePhase.Draw, Drawing.Run);

    public static ReadOnlySpan<Renderer?> All => items.AsSpan(0, count);

    public static void Add(Renderer renderer)
    {
        if (count == items.Length)
            Array.Resize(ref items, count * 2);
        renderer.Age = ++ages;
        renderer.Slot = count;
        items[count++] = renderer;
    }

    public static void Remove(Renderer renderer)
    {
        if (renderer.Slot < 0)
            return;
        items[renderer.Slot] = null;
        renderer.Slot = -1;
        gaps++;
    }

    /// <summary>Notes who is in some camera's view and who no longer is.</summary>
    public static void Look(int frame)
    {
        Close();
        foreach (var camera in Camera.AtWork)
        {
            var sight = new Sight(camera);
            for (var i = 0; i < count; i++)
                if (items[i] is { } renderer && renderer.SeenFrame != frame && sight.Contains(renderer))
                    renderer.SeenFrame = frame;
        }
        for (var i = 0; i < count; i++)
            if (items[i] is { } renderer)
                renderer.See(renderer.SeenFrame == frame);
    }

    /// <summary>Brings all into the order in which they are drawn. Mostly they already are.</summary>
    public static void Sort()
    {
        Close();
        if (keys.Length < count)
            keys = new Key[items.Length];
        var isSorted = true;
        for (var i = 0; i < count; i++)
        {
            keys[i] = KeyOf(items[i]!, items[i]!.Object.ToWorld.M43);
            isSorted &= i == 0 || keys[i].CompareTo(keys[i - 1]) >= 0;
        }
        if (isSorted)
            return;
        Array.Sort(keys, items, 0, count);
        for (var i = 0; i < count; i++)
            items[i]!.Slot = i;
    }

    /// <summary>The same order as a turned camera sees it.</summary>
    public static void SortFor(Camera camera, List<Renderer> seen)
    {
        var view = camera.ToCamera;
        seen.Sort((a, b) => KeyOf(a, Vector3.Transform(a.Object.Position, view).Z).CompareTo(KeyOf(b, Vector3.Transform(b.Object.Position, view).Z)));
    }

    static Key KeyOf(Renderer renderer, float depth)
    {
        var high = (ulong)(byte)(renderer.SortingLayer.Place + 128) << 56
            | (ulong)(uint)(Math.Clamp(renderer.Order, short.MinValue, short.MaxValue) - short.MinValue) << 40
            | (ulong)(uint)Math.Clamp(renderer.Material.Queue, 0, 8191) << 27
            | (uint)Math.Clamp(renderer.Place, 0, (1 << 27) - 1);
        // Far ones first; the bits of a real number sort like a whole one once negative ones are turned round.
        var bits = BitConverter.SingleToInt32Bits(-depth + 0f);
        var sortable = (uint)(bits >= 0 ? bits ^ int.MinValue : ~bits);
        return new(high, (ulong)sortable << 32 | renderer.Age);
    }

    static void Close()
    {
        if (gaps == 0)
            return;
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
