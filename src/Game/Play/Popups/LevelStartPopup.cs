namespace Lirra.Game;

/// <summary>Opens a level: its targets, the boosters to take along, and the way in.</summary>
public sealed class LevelStartPopup : Component
{
    /// <summary>Boosters selected for the next level.</summary>
    public static readonly List<string> equippedSUBoosters = [];

    /// <summary>Whether the popup opened last offers a first start rather than another try.</summary>
    public static bool WasLevelStart { get; private set; }

    public bool sendStartEvent = true;

    public static void EquipItem(string id) => equippedSUBoosters.Add(id);
    public static void UnequipItem(string id) => equippedSUBoosters.Remove(id);
    public static bool ShouldRestoreSelectedState(string id) => equippedSUBoosters.Contains(id);

    protected override void OnEnable() => WasLevelStart = sendStartEvent;
}
