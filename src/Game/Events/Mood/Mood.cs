namespace Lirra.Game;

/// <summary>
/// The flower in Lirra's buttonhole: while it blooms, every new level won opens a petal, and each petal gives the next level a special
/// piece. A level that is left unfinished counts as lost, so the profile holds the lower mood while one is played.
/// </summary>
public sealed class Mood : IMechanic, IActivity, IService
{
    public bool enabled;
    public ActivityParameters activityParameters = new();

    /// <summary>How often its window opens by itself each time it blooms.</summary>
    public int autoPopupCount = 1;

    /// <summary>The booster that throws the special pieces, and the widget beside the map.</summary>
    public GameObject? moodPrefab, sideBarPrefab;

    /// <summary>The best mood.</summary>
    public int moodLevels = 5;

    [Authored] string _guid = "";

    bool _isAutoPopup;

    public event Action<int> OnMoodChanged = static _ => { };

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public ActivityParameters Parameters => activityParameters;

    /// <summary>Names its widget on the map.</summary>
    public string Guid => _guid != "" ? _guid : _guid = System.Guid.NewGuid().ToString();

    public int Level => Profile.Mood;

    /// <summary>The mood when the running level began.</summary>
    public int PreviousLevel { get; set; }

    /// <summary>The last win raised it.</summary>
    public bool HasMoodReward { get; private set; }

    /// <summary>It has just begun to bloom, and no level was started since.</summary>
    public bool IsFirstActivation { get; private set; }

    public bool IsMoodActive => enabled && activityParameters.State == ActivityState.Active;

    /// <summary>Its window is open or about to open.</summary>
    public bool IsBusy { get; private set; }

    public override void Start()
    {
        if (!enabled)
            return;
        MechanicsAssistant.main.activity.RegisterActivity(this);
        ActivateTimer();                                        // whoever comes back finds it in bloom
        PreviousLevel = Level;
    }

    public override void Reload()
    {
        ActivateTimer();
        (PreviousLevel, IsFirstActivation) = (Level, false);
    }

    public void OnActivityStateUpdated(ActivityState state)
    {
        switch (state)
        {
            case ActivityState.Announce:
                IsFirstActivation = true;
                break;
            case ActivityState.Active:
                StartCoroutine(AddSidebarWidget());
                break;
            case ActivityState.Completed:
                (Profile.Mood, PreviousLevel, Profile.MoodPopupCount) = (0, 0, 0);
                StartCoroutine(RemoveSidebarWidget());
                break;
            case ActivityState.Idle:
                StartCoroutine(RemoveSidebarWidget());
                break;
        }
    }

    public IEnumerator AddSidebarWidget()
    {
        while (LevelListUI.main == null)
            yield return null;
        if (IsMoodActive && sideBarPrefab != null && !LevelListUI.main.HasSidebarLeftItem(Guid))
            LevelListUI.main.AddSidebarLeftItem(Guid, sideBarPrefab.Copy().Get<SidebarElement>()!);
    }

    public IEnumerator RemoveSidebarWidget()
    {
        while (LevelListUI.main == null)
            yield return null;
        if (!IsMoodActive)
            LevelListUI.main.RemoveSidebarLeftItem(Guid);
    }

    /// <summary>Lets its time run, which waits until the player knows of it.</summary>
    public void ActivateTimer() => MechanicsAssistant.main.activity.ActivateTimer(activityParameters.id);

    // In the level

    public void StartSession(LevelProfile level)
    {
        if (!IsMoodActive)
            return;
        PreviousLevel = Level;
        (HasMoodReward, IsFirstActivation) = (false, false);
        if (level.LevelType != LevelProfile.Type.Regular)
            return;
        if (SUBoosterMood.GenerateIfNeed() is { } flower)       // it knows the mood from now on
            SUBoosterBase.usedBoosters.Add(flower);
        Profile.Mood = Level > 1 ? 1 : 0;
    }

    public void EndSession(bool won)
    {
        if (!IsMoodActive)
            return;
        if (won || !SessionAssistant.main.IsAnyMove)
            Profile.Mood = PreviousLevel;
        else if (Level != PreviousLevel)
            OnMoodChanged(Level);
        _isAutoPopup = true;
    }

    /// <summary>A level was won for the first time.</summary>
    public void NextLevel()
    {
        if (!IsMoodActive)
            return;
        if (Level >= moodLevels)
        {
            Profile.Mood = moodLevels;
            return;
        }
        Profile.Mood++;
        HasMoodReward = true;
        OnMoodChanged(Level);
    }

    // On the map

    /// <summary>Opens its window after the first levels of a bloom.</summary>
    /// <returns>whether it opens; <see cref="IsBusy"/> tells when it has closed</returns>
    public bool ProcessMood()
    {
        if (!IsMoodActive || IsFirstActivation || !_isAutoPopup || Profile.MoodPopupCount >= autoPopupCount)
            return false;
        Profile.MoodPopupCount++;
        _isAutoPopup = false;
        StartCoroutine(ProcessMoodRoutine());
        return true;
    }

    IEnumerator ProcessMoodRoutine()
    {
        IsBusy = true;
        yield return Windows.Show(PageType.MoodPopup, this);
        IsBusy = false;
    }

    public IEnumerator ServiceRoutine()
    {
        if (ProcessMood())
            while (IsBusy)
                yield return null;
    }
}
