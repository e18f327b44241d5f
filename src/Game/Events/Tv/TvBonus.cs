namespace Lirra.Game;

/// <summary>Once a day Kip and Trill offer something for watching television with them.</summary>
public sealed class TvBonus : IMechanic, IService
{
    static readonly TimeSpan day = TimeSpan.FromDays(1);

    public Condition startCondition = new();
    public Reward adsReward = new();

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public Reward GetReward() => adsReward;

    public bool IsAvailable()
    {
        if (Profile.NextTvBonus > Profile.SyncTime + day)       // the clock was set back: nobody waits longer than a day
            Profile.NextTvBonus = Profile.SyncTime + day;
        return !RewardUtils.IsEmpty(adsReward) && Profile.SyncTime >= Profile.NextTvBonus && ConditionUtils.IsCondition(startCondition)
            && MechanicsAssistant.main.analytics.IsVideoAvailable();
    }

    public void Next() => Profile.NextTvBonus = Profile.SyncTime + day;

    /// <summary>The counters show it when its icon has landed.</summary>
    public void RewardPlayer()
    {
        if (ServiceAssistant.main.PushReward(new(adsReward) { presentInWindow = false, SourceType = "tv_bonus" }, forcePresent: false))
            DropTarget.ReserveCounterFor(adsReward);
    }

    public IEnumerator ServiceRoutine()
    {
        if (!IsAvailable())
            yield break;
        TvBonusPopup.Show();
        yield return Windows.Closed(PageType.TvBonusPopup);
    }
}
