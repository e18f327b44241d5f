namespace Lirra.Game;

/// <summary>A gift in the shop each day, another for each day of the week.</summary>
public sealed class FreeDailyLot : IMechanic, IService
{
    public sealed class FreeLotSettings
    {
        public DayOfWeek dayOfWeek;
        public Reward reward = new();

        /// <summary>Pictures it.</summary>
        public GameObject? viewPrefab;
    }

    /// <summary>Stands beside the map while the gift waits.</summary>
    public GameObject? levelListIcon;

    public bool enabled = true;

    /// <summary>The lowest current level.</summary>
    public int minLevel;

    public FreeLotSettings[] freeLots = [];

    bool _hasIcon;

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public FreeLotSettings GetFreeLot() => GetFreeLot(ProfileAssistant.SyncTime);
    public FreeLotSettings GetFreeLot(DateTime time) => freeLots.First(lot => lot.dayOfWeek == time.DayOfWeek);

    static DateTime Tomorrow => Profile.SyncTime + TimeSpan.FromDays(1);

    public bool IsAvailable()
    {
        if (Profile.NextFreeLot > Tomorrow)                     // the clock was set back: nobody waits longer than a day
            Profile.NextFreeLot = Tomorrow;
        return enabled && Profile.CurrentLevel >= minLevel && Profile.NextFreeLot <= Profile.SyncTime && freeLots.Length > 0;
    }

    /// <summary>The other profile's gift may be taken already; if it waits, the map's next pass says so.</summary>
    public override void Reload() => RemoveIcon();

    public void TakeFreeLot() => TakeFreeLot(GetFreeLot());

    /// <param name="lot">as the player saw it, also when midnight has passed meanwhile</param>
    /// <returns>false when there is none to take</returns>
    public bool TakeFreeLot(FreeLotSettings lot)
    {
        if (!IsAvailable())
            return false;
        RewardPlayer(lot.reward);
        Profile.NextFreeLot = Tomorrow;
        ProfileAssistant.main.Save();
        RemoveIcon();
        return true;
    }

    /// <summary>The player has it at once; the counters hold it back until it has flown to them.</summary>
    public void RewardPlayer(Reward reward)
    {
        ServiceAssistant.main.PushReward(new(reward) { presentInWindow = false, SourceType = "free_lot_daily" }, forcePresent: false);
        DropTarget.ReserveCounterFor(reward);
    }

    public IEnumerator ServiceRoutine()
    {
        if (!IsAvailable() || _hasIcon)
            yield break;
        while (LevelListUI.main == null)
            yield return null;
        if (levelListIcon != null)
            LevelListUI.main.OnFreeLotAvailable(levelListIcon);
        _hasIcon = true;
    }

    void RemoveIcon()
    {
        _hasIcon = false;
        StartCoroutine(RemoveIconRoutine());
    }

    static IEnumerator RemoveIconRoutine()
    {
        while (LevelListUI.main == null)
            yield return null;
        LevelListUI.main.OnFreeLotTaken();
    }
}
