using System.Globalization;

namespace Lirra.Game;

/// <summary>Counts an item on its own label. A time blinks its colon every second.</summary>
public sealed class InventoryItemCounter : ItemCounterBase
{
    /// <summary>The lettering draws it as a blank as wide as the colon.</summary>
    const string HiddenColon = "∇";

    public string itemID = "";

    /// <summary>Follows every change; else only when it is shown or something lands.</summary>
    public bool refreshing = true;

    /// <summary>Counts up or down to a new value. Not for times: they would be counted in ticks.</summary>
    public bool animate = true;

    bool _timer, isJoined;
    long _changed;

    public override string GetID() => itemID;
    public override long GetRealCount() => ProfileAssistant.main?.local_profile[itemID] ?? 0;

    public override void Initialize()
    {
        base.Initialize();
        _timer = ProfileAssistant.main?.local_profile.GetInventory(itemID).IsTimer ?? false;
        if (!refreshing || isJoined)
            return;
        isJoined = true;
        EventsAssistant.main.AddInventoryListener(itemID, OnItemChanged);
    }

    protected override void OnEnable() => Refresh();

    protected override void OnDestroy()
    {
        if (isJoined)
            EventsAssistant.main?.RemoveInventoryListener(itemID, OnItemChanged);
    }

    public override void Refresh()
    {
        if (animate)
            StopRoutines();
        _count.Value = GetRealCount();
        Show(GetModifiedCount(), ":");
    }

    void Show(long count, string colon)
        => _label?.Text = _timer ? TimeFormatter.SimpleFormatTimeSpan(new(Math.Max(count, 0)), colon, withSeconds: false) : Text(count);

    void OnItemChanged(string itemId, long newCount)
    {
        if (!Object.IsActiveInTree)
            _count.Value = newCount;
        else if (animate)
            StartRoutine(CountTo(newCount));
        else
        {
            Show(newCount + GetDiff(), _timer && _changed++ % 2 != 0 ? HiddenColon : ":");
            _count.Value = newCount;
        }
    }

    IEnumerator CountTo(long newCount)
    {
        var start = _count.Value;
        for (var t = 0f; t < 1;)
        {
            t = Math.Min(1, t + Clock.Delta);
            _label?.Text = Text(start + (long)(t * (newCount - start)));
            yield return null;
        }
        _count.Value = newCount;
        _label?.Text = Text(newCount);
    }

    static string Text(long count) => count.ToString(CultureInfo.InvariantCulture);
}
