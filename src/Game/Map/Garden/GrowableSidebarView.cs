/*
 * Follows the current growable from beside the map: a timer while it is Active, an exclamation
 * mark and a hint while it waits for the player. Attach and Detach move the two subscriptions
 * together with currentGrowable, and Refresh redraws the sign, going over to the next growable
 * once the present one is Complete. State changes and changes in the count of its seed lead to
 * Refresh, time changes only to the text.
 */
namespace Lirra.Game;

/// <summary>The garden's sign beside the map: how long it still takes, or that something waits.</summary>
public sealed class GrowableSidebarView : Component
{
    const string HintId = "growable";

    public GameObject timerHolder = null!, exclamationImage = null!;
    public Label timerText = null!;

    /// <summary>
    /// The one that carries our handlers, so only Attach and Detach may change it. When it is null,
    /// timer and mark are hidden and the hint is removed.
    /// </summary>
    Growable? currentGrowable;

    protected override void OnEnable()
    {
        EventsAssistant.main.Event.InventoryChanged.Add(OnInventoryChanged);
        Attach();
        Refresh();
    }

    protected override void OnDisable()
    {
        EventsAssistant.main.OrNone()?.Event.InventoryChanged.Remove(OnInventoryChanged);
        Detach();
    }

    void Attach()
    {
        currentGrowable = MechanicsAssistant.main.grow.FindCurrentGrowable();
        currentGrowable?.OnStateChanged += OnStateChanged;
        currentGrowable?.OnTimeChanged += OnTimeChanged;
    }

    void Detach()
    {
        // Handlers come off before the field is cleared; afterwards the growable could no longer
        // be reached.
        currentGrowable?.OnStateChanged -= OnStateChanged;
        currentGrowable?.OnTimeChanged -= OnTimeChanged;
        currentGrowable = null;
    }

    void OnStateChanged(string slotId, GrowState state) => Refresh();

    void OnTimeChanged(string slotId, float seconds)
    {
        // Refresh calls this in whatever state the growable is, so the text is written only while
        // the timer shows.
        if (currentGrowable is { GetState: GrowState.Active })
            timerText.Text = TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromSeconds(seconds), ":", withSeconds: true);
    }

    void OnInventoryChanged(string itemId, long count)
    {
        // The seed's count can change CanBePlanted, and with it the mark, without any change of
        // state.
        if (itemId == currentGrowable?.GetSlotParameters.growableSource?.itemId)
            Refresh();
    }

    void Refresh()
    {
        if (currentGrowable is { GetState: GrowState.Complete })
        {
            // Detach has to come first, since Attach overwrites the field and the finished
            // growable would keep our handlers.
            Detach();
            Attach();
        }
        timerHolder.IsActive = currentGrowable is { GetState: GrowState.Active };
        if (currentGrowable != null)
            OnTimeChanged(currentGrowable.SlotId, currentGrowable.Duration);
        // In Start, for example, the mark shows without the timer.
        exclamationImage.IsActive = IsWaiting;
        if (IsWaiting)
            ServiceAssistant.main.AddActiveHint(new() { id = HintId, targetTransform = Object, direction = Side.Right, isWindowOnTop = true, pageType = PageType.LevelList });
        else
            ServiceAssistant.main.OrNone()?.RemoveActiveHint(HintId);
    }

    /// <summary>Also for the player who left while the seed was still flying: until the next visit nothing grows.</summary>
    bool IsWaiting => currentGrowable is { GetState: GrowState.Ready or GrowState.Start } or { CanBePlanted: true };

    public void OnClick() => GrowableProgressPopup.Show(isSeedFound: false);
}
