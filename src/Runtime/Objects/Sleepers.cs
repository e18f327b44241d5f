namespace Lirra.Runtime;

/// <summary>Routines by the time at which they are due. Whoever is stopped leaves at once, and holds nothing any longer.</summary>
sealed class Sleepers
{
    // A heap: each is due no later than the two that stand at twice its place.
    (double Due, Routine Routine)[] items = new (double, Routine)[64];

    public int Count { get; private set; }

    public void Add(Routine routine, double due)
    {
        if (Count == items.Length)
            Array.Resize(ref items, Count * 2);
        routine.Bed = this;
        Rise(Count++, (due, routine));
    }

    /// <summary>The next one that is due, which then no longer sleeps here.</summary>
    public Routine? Wake(double now)
    {
        if (Count == 0 || items[0].Due > now)
            return null;
        var first = items[0].Routine;
        Remove(first);
        return first;
    }

    public void Remove(Routine routine)
    {
        var gap = routine.PlaceInBed;
        routine.Bed = null;
        var last = items[--Count];
        items[Count] = default;
        if (gap == Count)
            return;
        if (gap > 0 && last.Due < items[(gap - 1) / 2].Due)
            Rise(gap, last);
        else
            Sink(gap, last);
    }

    void Rise(int at, (double Due, Routine Routine) item)
    {
        for (int above; at > 0 && item.Due < items[above = (at - 1) / 2].Due; at = above)
            Put(at, items[above]);
        Put(at, item);
    }

    void Sink(int at, (double Due, Routine Routine) item)
    {
        for (int below; (below = at * 2 + 1) < Count; at = below)
        {
            if (below + 1 < Count && items[below + 1].Due < items[below].Due)
                below++;
            if (items[below].Due >= item.Due)
                break;
            Put(at, items[below]);
        }
        Put(at, item);
    }

    void Put(int at, (double Due, Routine Routine) item)
    {
        items[at] = item;
        item.Routine.PlaceInBed = at;
    }

    public void Clear()
    {
        for (var i = 0; i < Count; i++)
            items[i].Routine.Bed = null;
        Array.Clear(items);
        Count = 0;
    }
}
