namespace Lirra.Game;

/// <summary>The flower, beside the map and before a level. It may show an older mood until the player has seen what changed it.</summary>
public sealed class MoodCounter : Component
{
    /// <summary>Gets the number "mood" and the triggers "onMoodGreater", "onMoodLess" and "onReset".</summary>
    public StateMachine animator = null!;

    /// <summary>The flower in each mood, from the worst on.</summary>
    public List<Sprite> faces = [];

    public Image? face;

    /// <summary>The first mood of a bloom shows only when the star of the won level has flown here.</summary>
    public bool waitsForStar;

    int _count, _diff;

    static Mood Mood => MechanicsAssistant.main.mood;

    protected override void OnCreate() => Mood.OnMoodChanged += OnMoodChanged;
    protected override void OnDestroy() => MechanicsAssistant.main?.mood.OnMoodChanged -= OnMoodChanged;

    protected override void OnEnable()
    {
        if (!waitsForStar || !Mood.IsFirstActivation)
            Refresh(Mood.Level, force: false);
    }

    public void OnMoodChanged(int level) => Refresh(level, force: false);

    /// <summary>Shows so much less until <see cref="ResetDiff"/>.</summary>
    public void SubtractDiff(int count)
    {
        _diff -= count;
        Refresh(Mood.Level, force: true);
    }

    public void ResetDiff()
    {
        _diff = 0;
        Refresh(Mood.Level, force: false);
    }

    void Refresh(int newCount, bool force)
    {
        newCount += _diff;
        var shown = Math.Clamp(newCount, 0, Mood.moodLevels);
        if (Object.IsActiveInTree)
        {
            animator.SetNumber("mood", shown);
            animator.ResetTrigger("onMoodGreater");
            animator.ResetTrigger("onMoodLess");
            animator.ResetTrigger("onReset");
            if (!force && newCount < _count)
                AudioAssistant.main.Shot("MoodDroops");
            animator.SetTrigger(force || _count == newCount ? "onReset" : _count < newCount ? "onMoodGreater" : "onMoodLess");
        }
        else if (!force)
            return;
        _count = shown;
        if (shown < faces.Count)
            face?.Sprite = faces[shown];
    }

    public void SetVisible(bool visible)
    {
        Object.Get<Graphic>()?.Enabled = visible;
        foreach (var child in Object.Children)
            child.IsActive = visible;
        if (visible)
            Object.Get<ClipPlayer>()?.Play();
    }

    public void ShowMoodPopup() => UIAssistant.main.ShowPage(PageType.MoodPopup);
}
