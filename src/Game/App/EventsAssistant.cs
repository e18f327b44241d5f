namespace Lirra.Game;

/// <summary>Carries news between parts of the game that don't know each other.</summary>
public sealed class EventsAssistant : AssistantSingleton<EventsAssistant>
{
    readonly Dictionary<string, InventoryChangedEvent> _inventoryDispatchers = [];

    public EventDispatchers Event { get; } = new();

    internal InventoryChangedEvent GetInventoryItemEvent(string itemId)
    {
        if (!_inventoryDispatchers.TryGetValue(itemId, out var dispatcher))
            _inventoryDispatchers[itemId] = dispatcher = new();
        return dispatcher;
    }

    public void AddInventoryListener(string itemId, Action<string, long> callback) => GetInventoryItemEvent(itemId).Add(callback);

    public void RemoveInventoryListener(string itemId, Action<string, long> callback) => GetInventoryItemEvent(itemId).Remove(callback);

    /// <summary>Tells all who listen to a single item what the player has of it now.</summary>
    public void RefreshAllInventoryListeners()
    {
        foreach (var (itemId, dispatcher) in _inventoryDispatchers.ToArray())
            dispatcher.Invoke(itemId, ProfileAssistant.main.local_profile[itemId]);
    }

    /// <summary>Those who listen to this item alone hear it first.</summary>
    public void OnInventoryChanged(string itemId, long count)
    {
        GetInventoryItemEvent(itemId).Invoke(itemId, count);
        Event.InventoryChanged.Invoke(itemId, count);
    }

    public sealed class InventoryChangedEvent : Listeners<Action<string, long>>
    {
        public void Invoke(string itemId, long count) => Tell(listener => listener(itemId, count));
    }

    /// <summary>Something went wrong that the player should know of.</summary>
    public sealed class AttentionEvent : News<string>;

    public sealed class EventDispatchers
    {
        public readonly InventoryChangedEvent InventoryChanged = new();
        public readonly Signal AddExtraMoves = new();
        public readonly Signal StartBurnLastMoves = new();
        public readonly Signal LocationStarted = new();
        public readonly Signal LevelUnlocked = new();
        public readonly AttentionEvent Attention = new();
        public readonly CutsceneEvent CutsceneStart = new();
        public readonly CutsceneEvent CutsceneFinish = new();
        public readonly ColliderTappedEvent ColliderTapped = new();
        public readonly Signal LanguageChanged = new();

        /// <summary>Tells the scene's id.</summary>
        public sealed class CutsceneEvent : News<string>;

        /// <summary>Tells the object's name.</summary>
        public sealed class ColliderTappedEvent : News<string>;
    }
}
