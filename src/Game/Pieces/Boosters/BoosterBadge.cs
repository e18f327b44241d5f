namespace Lirra.Game;

/// <summary>In the corner of a booster's button: how many the player has, or that there is one to buy.</summary>
public sealed class BoosterBadge : Component
{
    public string itemId = "";
    public GameObject? number, plus;
    public Label? count;

    /// <summary>Over everything while the booster is still locked.</summary>
    public GameObject? locked;

    protected override void OnCreate() => EventsAssistant.main.AddInventoryListener(itemId, OnCountChanged);

    protected override void OnDestroy() => EventsAssistant.main?.RemoveInventoryListener(itemId, OnCountChanged);

    protected override void OnEnable() => Refresh();

    void OnCountChanged(string id, long now) => Refresh();

    void Refresh()
    {
        var isAvailable = MUBoosterButton.IsAvailable(itemId);
        var held = ProfileAssistant.main.local_profile[itemId];
        number.OrNone()?.IsActive = isAvailable && held > 0;
        plus.OrNone()?.IsActive = isAvailable && held == 0;
        locked.OrNone()?.IsActive = !isAvailable;
        count.OrNone()?.Text = held > 99 ? "99" : $"{held}";
    }
}
