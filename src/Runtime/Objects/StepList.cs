namespace Lirra.Runtime;

/// <summary>
/// Components that get one kind of step, in the order in which they were enabled. Leaving is a marked gap, closed before
/// the next round, so that components may come and go while the list is walked.
/// </summary>
sealed class StepList(StepList.Slot slot, Action<Component> step)
{
    public delegate ref int Slot(Component component);

    Component?[] items = new Component?[64];
    int count, gaps;

    public void Add(Component component)
    {
        if (count == items.Length)
            Array.Resize(ref items, count * 2);
        slot(component) = count;
        items[count++] = component;
    }

    public void Remove(Component component)
    {
        ref var at = ref slot(component);
        if (at < 0)
            return;
        items[at] = null;
        at = -1;
        gaps++;
    }

    /// <summary>Calls the step of all that were there when the round began.</summary>
    public void Run()
    {
        if (gaps > 0)
            Close();
        for (int i = 0, end = count; i < end; i++)
            if (items[i] is { IsStarted: true } component)
                try
                {
                    step(component);
                }
                catch (Exception error)
                {
                    Log.Error(component, error);
                }
    }

    void Close()
    {
        var to = 0;
        for (var i = 0; i < count; i++)
            if (items[i] is { } component)
            {
                slot(component) = to;
                items[to++] = component;
            }
        Array.Clear(items, to, count - to);
        count = to;
        gaps = 0;
    }
}
