namespace Lirra.Game;

/// <summary>Offers something for watching a video. It doesn't show where there is none to watch, or when there were enough.</summary>
public sealed class TeleButton : Component
{
    /// <summary>How often the offer is made.</summary>
    public enum Condition
    {
        None = 0,

        /// <summary>After some lost games of the newest level, and so often in it.</summary>
        LevelLoses = 1,

        /// <summary>So often a day.</summary>
        Today = 2,
    }

    /// <summary>What is counted in a level.</summary>
    public enum Counter { None = 0, BoosterAds = 1, MovesAds = 2 }

    /// <summary>After a watched video there is no other until the page comes again.</summary>
    public bool oncePerTime;

    public Condition condition;
    public Counter compareTo;

    /// <summary>Under which the profile counts the videos of a day; else the object's name.</summary>
    [ShowWhen(nameof(condition), ShowWhenAttribute.Condition.Equals, Condition.Today)] public string serializeId = "";

    /// <summary>Lost games of the level before the offer is made.</summary>
    [ShowWhen(nameof(condition), ShowWhenAttribute.Condition.Equals, Condition.LevelLoses)] public int minLosesCount;

    [ShowWhen(nameof(condition), ShowWhenAttribute.Condition.NotEquals, Condition.None)] public int maxShowCount;

    /// <summary>The lowest current level.</summary>
    public int minLevel;

    /// <summary>What the player sees of the offer.</summary>
    public GameObject? teleObject;

    public Button? button;

    /// <summary>A video was watched to its end.</summary>
    public readonly Signal onVideoShowed = new();

    /// <summary>Names the offer in reports.</summary>
    public string sourceType = "";

    bool _availability = true, _showed, isAsked;

    static Analytics Analytics => MechanicsAssistant.main.analytics;
    static UserProfile Profile => ProfileAssistant.main.local_profile;
    static long Today => DeviceClock.Now.Date.Ticks;

    /// <summary>Whether the page wants to make the offer.</summary>
    public bool Availability
    {
        get => _availability;
        set
        {
            _availability = value;
            Refresh();
        }
    }

    string DayKey => serializeId + "_d";
    string CountKey => serializeId + "_c";

    long ShownToday => Profile.GetLong(DayKey, 0) == Today ? Profile.GetLong(CountKey, 0) : 0;

    protected override void OnCreate()
    {
        if (serializeId == "")
            serializeId = Object.Name;
    }

    protected override void OnEnable()
    {
        _showed = false;
        button?.onClick.Add(OnButtonClicked);
        Analytics.onVideoAvailable.Add(OnVideoAvailable);
        Analytics.onVideoStarted.Add(OnVideoStarted);
        Refresh();
    }

    protected override void OnDisable()
    {
        button?.onClick.Remove(OnButtonClicked);
        if (MechanicsAssistant.main == null)
            return;
        Analytics.onVideoAvailable.Remove(OnVideoAvailable);
        Analytics.onVideoStarted.Remove(OnVideoStarted);
    }

    public bool IsAvailable()
    {
        if (!Object.IsActiveInTree || !Analytics.IsVideoAvailable() || !_availability || Profile.CurrentLevel < minLevel)
            return false;
        if (condition == Condition.Today)
            return ShownToday < maxShowCount;
        if (condition != Condition.LevelLoses || LevelProfileUtils.Current is not { } level)
            return true;
        var record = Profile.GetLevel(level.levelID);
        return level.levelNumber >= Profile.CurrentLevel && record.loses >= minLosesCount && (compareTo == Counter.None || !ReachedLevelShowLimit(record));
    }

    public bool ReachedLevelShowLimit(UserProfile.LevelItemData record) => compareTo switch
    {
        Counter.BoosterAds => record.ads >= maxShowCount,
        Counter.MovesAds => record.movesAds >= maxShowCount,
        _ => false,
    };

    void Refresh()
    {
        if (teleObject.Exists())
            teleObject.IsActive = !(oncePerTime && _showed) && IsAvailable();
    }

    void OnVideoAvailable(bool isThere) => Refresh();

    public void OnButtonClicked() => ShowRewardedVideo();

    /// <summary>A video that was begun counts, also when it isn't watched to its end.</summary>
    public void ShowRewardedVideo()
    {
        if (!IsAvailable() || !Analytics.ShowRewardedVideo(OnVideoShowed))
            return;
        isAsked = true;
        if (condition == Condition.Today)
        {
            var count = ShownToday + 1;
            Profile.SetLong(DayKey, Today);
            Profile.SetLong(CountKey, count);
        }
        else if (condition == Condition.LevelLoses && LevelProfileUtils.Current is { } level)
        {
            var record = Profile.GetLevel(level.levelID);
            if (compareTo == Counter.BoosterAds)
                record.ads++;
            else
                record.movesAds++;
            ProfileAssistant.main.Save();
        }
    }

    /// <summary>All buttons hear of every video that opens.</summary>
    void OnVideoStarted()
    {
        if (isAsked)
            Analytics.SendDesignEvent($"ads:{sourceType}", "start");
    }

    /// <summary>Only the button that was pressed hears of its video's end, and also when its page has gone meanwhile.</summary>
    void OnVideoShowed(bool isEarned)
    {
        isAsked = false;
        if (!isEarned || !this.Exists())
            return;
        _showed = true;
        onVideoShowed.Invoke();
        Analytics.SendDesignEvent($"ads:{sourceType}", "success");
        Analytics.SendAppsFlyerAdViewEvent(sourceType);
        Refresh();
    }
}
