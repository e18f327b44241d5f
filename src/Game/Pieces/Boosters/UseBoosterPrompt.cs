namespace Lirra.Game;

/// <summary>After a lost level, reminds the player of a booster that lies unused.</summary>
public sealed class UseBoosterPrompt : IMechanic
{
    public bool promptEnabled;

    /// <summary>The booster that is proposed.</summary>
    public string itemId = "";

    /// <summary>Losses of the level before it is proposed.</summary>
    public int losesCount = 1;

    public bool showOncePerLevel;
    public LocalizedString descriptionText;

    string _promptBoosterId = "";

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <returns>whether it is shown now</returns>
    public bool TryShowPromt()
    {
        _promptBoosterId = "";
        if (!promptEnabled || LevelProfileUtils.Current is not { } current)
            return false;
        var level = Profile.GetLevel(current.levelID);
        if (level.loses < losesCount || showOncePerLevel && (level.flags & UserProfile.LevelItemData.Flags.BoosterPrompted) != 0
            || Profile[itemId] <= 0 || Profile["unlimited_" + itemId] != 0 || SUBoosterLocker.LevelNumber < (InventoryObject.Find(itemId)?.minLevelNumber ?? 0))
            return false;
        UseBoostersPopup.Show(itemId, descriptionText);
        return true;
    }

    public bool IsPromptShowing() => Windows.IsWanted(PageType.UseBoostersPopup);

    /// <summary>The booster that the player agreed to take along, or empty.</summary>
    public string GetPromptBoosterId() => _promptBoosterId;

    public void OnPromptAccepted(bool accepted)
    {
        if (accepted)
            _promptBoosterId = itemId;
    }

    /// <summary>The booster is in the basket now.</summary>
    public void ApplyPromptBooster()
    {
        if (LevelProfileUtils.Current is { } level)
            Profile.GetLevel(level.levelID).flags |= UserProfile.LevelItemData.Flags.BoosterPrompted;
        _promptBoosterId = "";
    }
}
