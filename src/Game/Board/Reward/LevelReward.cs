namespace Lirra.Game;

/// <summary>What one level has paid, item by item. Every item is in the player's profile at once; this is what is shown of it.</summary>
public sealed class LevelReward
{
    readonly OrderedDictionary<string, LevelRewardItem> inventory = [];
    bool _extraPrize;
    Routine? saving;

    /// <summary>Everything but the gold is shown as a present.</summary>
    public bool IsPresent { get; set; } = true;

    /// <summary>What the pig has had for the gold in it.</summary>
    public int PigShare { get; set; }

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public void Reset()
    {
        inventory.Clear();
        IsPresent = true;
        PigShare = 0;
    }

    /// <summary>Whether the current level was won before.</summary>
    public bool IsRewardReceived() => LevelProfileUtils.Current!.LevelItemData().rewarded;

    /// <summary>Notes the score and, on the first win, pays.</summary>
    /// <param name="extraGold">for the special pieces that the remaining moves turn into</param>
    public void RewardPlayerForLevel(int score, int extraGold)
    {
        var level = LevelProfileUtils.Current!;
        var record = level.LevelItemData();
        record.score = score;
        if (!record.rewarded)
        {
            record.rewarded = true;
            AddInventory("gold", extraGold + GoldFor(level));
            foreach (var seed in MechanicsAssistant.main.grow.FindGrowSeeds().elements)
                AddInventory(seed.itemId, seed.count);
            foreach (var item in level.levelRewards)
                AddInventory(item);
            MechanicsAssistant.main.safes.Fill(this);
            MechanicsAssistant.main.mood.NextLevel();
        }
        IsPresent = level.presentRewards;
        if (saving is null or { HasEnded: true })               // else all is saved together at the frame's end
            ProfileAssistant.main.Save();
    }

    /// <summary>Gold for the first win of the level.</summary>
    public static int GoldFor(LevelProfile? level) => level?.hardLevel > LevelProfile.Difficult.Normal
        ? ProjectParameters.main.levelSettings.hardGoldReward
        : ProjectParameters.main.levelSettings.normalGoldReward;

    public void AddInventory(string itemId, long count)
    {
        var before = Profile[itemId];
        Profile[itemId] = before + count;
        DropTarget.ReserveCounterFor(itemId, count);
        var overflow = Profile[itemId] == before;
        if (inventory.TryGetValue(itemId, out var item))
        {
            inventory[itemId] = item += count;
            item.Overflow = overflow;
        }
        else
            inventory[itemId] = new(itemId, count, overflow);
        MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Source, itemId, count, "level_reward", LevelProfileUtils.Current?.name ?? "");
    }

    public void AddInventory(LevelRewardItem rewardItem)
    {
        inventory[rewardItem.name] = inventory.TryGetValue(rewardItem.name, out var item) ? item + rewardItem : rewardItem;
        var amount = rewardItem.time ? rewardItem.GetTimeSpan().Ticks : rewardItem.count;
        Profile[rewardItem.name] += amount;
        DropTarget.ReserveCounterFor(rewardItem.name, amount);
    }

    /// <summary>Gold of the bonus stage. All coins of a frame are saved at its end.</summary>
    public void AddExtraGold(int count)
    {
        AddInventory("gold", count);
        MechanicsAssistant.main.safes.Fill(this);
        if (saving is null or { HasEnded: true })
            saving = ProfileAssistant.main.StartRoutine(SaveAfterFrame());
    }

    /// <summary>No window shows it: the counters do at once.</summary>
    public void Release()
    {
        foreach (var item in inventory.Values)
            DropTarget.InflateCounterFor(item.name, item.time ? item.GetTimeSpan().Ticks : item.count, animate: false);
    }

    static IEnumerator SaveAfterFrame()
    {
        yield return Wait.EndOfFrame;
        ProfileAssistant.main.Save();
    }

    /// <summary>What was paid of the item; an empty one when nothing was.</summary>
    public LevelRewardItem GetInventory(string itemId) => inventory.GetValueOrDefault(itemId) ?? new();

    public IReadOnlyDictionary<string, LevelRewardItem> GetInventory() => inventory;

    /// <summary>Gold for a special piece in the bonus stage.</summary>
    public int GetGoldForPowerup(string powerupName)
    {
        var settings = ProjectParameters.main.levelSettings;
        return powerupName switch
        {
            "VLineBomb" or "HLineBomb" or "CrossBomb" => settings.burnCrossBombGold,
            "SimpleBomb" => settings.burnSimpleBombGold,
            "ColorBomb" => settings.burnColorBombGold,
            "Ladybird" => settings.burnLadybirdGold,
            _ => 0,
        };
    }

    public void FailExtraPrize() => _extraPrize = false;
    public bool HasExtraPrize() => _extraPrize;
    public bool IsEmpty() => inventory.Count == 0;
}
