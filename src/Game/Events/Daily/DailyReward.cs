namespace Lirra.Game;

/// <summary>A gift a day from Tirelle's drawers. Who comes back the next day gets the next drawer, who misses one begins anew.</summary>
public sealed class DailyReward : IMechanic, IService
{
    static readonly TimeSpan day = TimeSpan.FromDays(1);

    /// <summary>The drawers for players of certain levels.</summary>
    public sealed class LevelSpan
    {
        /// <summary>Current levels, the upper one excluded.</summary>
        public int from, upTo;

        public List<Day> days = [];

        public LevelSpan() { }
        public LevelSpan(int from, int upTo) => (this.from, this.upTo) = (from, upTo);
    }

    public sealed class Day
    {
        /// <summary>Of several the drawer shows the first.</summary>
        public List<Item> goods = [];

        /// <summary>Instead of the first item's picture.</summary>
        public Sprite? rewardSprite;

        public Sprite? Picture => rewardSprite ?? goods.FirstOrDefault()?.inventoryObject.icon;
    }

    public sealed class Item
    {
        public InventoryObject inventoryObject = null!;

        /// <summary>Minutes for an item whose count is a time.</summary>
        public long count;
    }

    /// <summary>The lowest current level.</summary>
    public int minLevel;

    public List<LevelSpan> spans = [];

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public LevelSpan? CurrentSpan => spans.Find(span => Profile.CurrentLevel >= span.from && Profile.CurrentLevel < span.upTo);
    public int CurrentSpanIndex => CurrentSpan is { } span ? spans.IndexOf(span) : -1;

    /// <summary>Today's drawer; the first is 0.</summary>
    public int step => CurrentSpan is { days.Count: > 0 and var count } ? Profile.DailyRewardStep % count : 0;

    public bool IsMechanicAvailable() => Profile.CurrentLevel >= minLevel;

    /// <summary>Opens the window when the next gift is due.</summary>
    public bool TryShowDailyReward()
    {
        if (!IsMechanicAvailable() || CurrentSpan is not { days.Count: > 0 })
            return false;
        var now = ProfileAssistant.SyncTime;
        if (Profile.NextDailyReward > now + day)                // the clock was set back: nobody waits longer than a day
            Profile.NextDailyReward = now + day;
        if (Profile.NextDailyReward > now)
            return false;
        if (now - Profile.NextDailyReward > day)
            Profile.DailyRewardStep = 0;
        UIAssistant.main.ShowPage(PageType.DailyBonus);
        return true;
    }

    public IEnumerator ServiceRoutine()
    {
        if (TryShowDailyReward())
            yield return Windows.Closed(PageType.DailyBonus, PageType.VideoWatchedThanksPopup);
    }

    /// <summary>Gives what is in today's drawer. The counters show it when it has flown there.</summary>
    public void TakeReward(int multiplyer)
    {
        var today = step;
        foreach (var item in CurrentSpan!.days[today].goods)
        {
            var itemId = item.inventoryObject.itemId;
            DropTarget.ReserveCounterFor(itemId, RewardUtils.Credit(new(itemId, item.count * multiplyer)));
        }
        Profile.SetDailySpan(today, CurrentSpanIndex);
        Profile.DailyRewardStep++;
        Profile.NextDailyReward = ProfileAssistant.SyncTime + day;
        ProfileAssistant.main.Save();
    }
}
