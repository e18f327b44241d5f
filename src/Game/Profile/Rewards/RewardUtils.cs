namespace Lirra.Game;

public static class RewardUtils
{
    /// <summary>Adds to the item's element, or appends one.</summary>
    public static void Add(Reward reward, string itemId, long count)
    {
        if (reward[itemId] is { } element)
            element.count += count;
        else
            reward.elements.Add(new(itemId, count));
    }

    public static int Count(Reward reward) => reward.elements.Count;
    public static long FindCount(Reward reward, string itemId) => reward[itemId]?.count ?? 0;
    public static bool IsEmpty(Reward reward) => reward.elements.Count == 0;

    /// <summary>Credits the reward now; its window comes when the map is free.</summary>
    public static void Apply(Reward reward, RewardPopup.Title titleType)
        => ServiceAssistant.main.PushReward(new(reward) { rewardTitleType = titleType }, forcePresent: false);

    /// <summary>Credits the reward now and shows nothing. The caller saves.</summary>
    public static void ApplySilent(Reward reward, string? sourceType, string? sourceData)
    {
        foreach (var element in reward.elements)
        {
            Credit(element);
            Report(element, sourceType, sourceData);
        }
    }

    internal static void Report(Reward.RewardElement element, string? sourceType, string? sourceData)
        => MechanicsAssistant.main?.analytics.SendResourceEvent(Analytics.FlowType.Source, element.itemId, element.count, sourceType ?? "", sourceData ?? "");

    /// <returns>by how much the profile's count was to rise, in its own unit</returns>
    internal static long Credit(Reward.RewardElement element)
    {
        var profile = ProfileAssistant.main.local_profile;
        var amount = ProfileAmount(element.itemId, element.count);
        if (element.itemId == UserProfile.BonusMovesData.INV_ID)
            profile.BonusMoves.levelNumber = profile.CurrentLevel;
        profile[element.itemId] += amount;
        return amount;
    }

    /// <summary>A reward's count in the profile's unit: minutes become ticks for items whose count is a time.</summary>
    internal static long ProfileAmount(string itemId, long count)
        => InventoryObject.Find(itemId) is { unlimited: true } ? count * TimeSpan.TicksPerMinute : count;
}
