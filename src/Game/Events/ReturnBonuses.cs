namespace Lirra.Game;

/// <summary>A parcel beside the cup for players who come back after a while.</summary>
public sealed class ReturnBonuses : IMechanic
{
    public sealed class Bonus
    {
        public HoursSpan hoursSpan = new();
        public Reward reward = new();
    }

    public sealed class HoursSpan
    {
        /// <summary>The upper end is excluded.</summary>
        public float from, upTo;

        public override string ToString() => $"{from} - {upTo}";
    }

    /// <summary>The first whose span fits counts.</summary>
    public List<Bonus> returnBonuses = [];

    TimeSpan _abscenceTime;

    public override void Awake()
        => _abscenceTime = ProfileAssistant.main is { local_profile: var profile } ? profile.SyncTime - profile.LastSyncTime : TimeSpan.Zero;

    public override void Start() => FindReturnBonus();

    public void FindReturnBonus()
    {
        if (returnBonuses.Find(bonus => MatchesTimeSpan(_abscenceTime.TotalHours, bonus.hoursSpan)) is { reward: var reward })
            ServiceAssistant.main.PushReward(new(reward) { uiType = SharedReward.UIType.BonusPopup, bonusesTitleType = BonusesPopup.Title.Comeback }, forcePresent: false);
    }

    public static bool MatchesTimeSpan(double abscenceHours, HoursSpan span) => span.from <= abscenceHours && abscenceHours < span.upTo;

    /// <summary>As if the player came back after so long.</summary>
    public void RestartWithHours(int hours)
    {
        _abscenceTime = TimeSpan.FromHours(hours);
        FindReturnBonus();
    }
}
