/*
 * Asks MUBoosterButton whether the booster is available and passes the answer on through two
 * signals and, if wanted, the children's visibility. OnEnable refreshes at once besides listening,
 * because the level may have changed while it was detached.
 */
namespace Lirra.Game;

/// <summary>Opens a part of the interface when the player reaches a booster's level.</summary>
public sealed class UsingBoostersMask : Component
{
    public string boosterId = "";
    public readonly Signal onEnabled = new(), onDisabled = new();

    /// <summary>Shows or hides what lies directly below.</summary>
    public bool childrenVisibility;

    protected override void OnEnable()
    {
        UIWords.main.AttachListener(UIWords.Keys.CurrentLevel, OnLevelChanged);
        Refresh();
    }

    protected override void OnDisable() => UIWords.main?.DetachListener(UIWords.Keys.CurrentLevel, OnLevelChanged);

    void OnLevelChanged(string level) => Refresh();

    public void Refresh()
    {
        if (LevelProfileUtils.Current == null)
            return;
        if (InventoryObject.Find(boosterId) == null)
        {
            Log.Error($"Unable to find booster with id: {boosterId}");
            return;
        }
        var isAvailable = MUBoosterButton.IsAvailable(boosterId);
        (isAvailable ? onEnabled : onDisabled).Invoke();
        if (childrenVisibility)
            SetVisible(isAvailable);
    }

    /// <summary>
    /// Only the direct children are switched, not this object: its own OnDisable would detach the
    /// listener that has to bring them back.
    /// </summary>
    public void SetVisible(bool visible)
    {
        foreach (var child in Object.Children)
            child.IsActive = visible;
    }
}
