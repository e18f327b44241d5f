using System.Globalization;

namespace Lirra.Game;

/// <summary>A level's place on the map.</summary>
public sealed class LevelButton2D : Component
{
    public string levelID = "";

    /// <summary>Where the heroine stands at this button, counted in points of her path.</summary>
    public float waypoint;

    /// <summary>Shown for a passed level, and otherwise.</summary>
    public GameObject? check, uncheck;

    /// <summary>Takes the place of <see cref="uncheck"/> for the level that comes next.</summary>
    public GameObject? open;

    /// <summary>Burst when the level opens before the player's eyes.</summary>
    public ParticleView? sparks;

    int _levelNumber;
    bool _isStarted, _isHeld;

    static long CurrentLevel => ProfileAssistant.main.local_profile.CurrentLevel;

    /// <summary>0 while no location has the level.</summary>
    public int LevelNumber => _levelNumber != 0 ? _levelNumber : _levelNumber = LocationsAssistant.main.GetProfile(levelID)?.levelNumber ?? 0;

    public bool IsLocked() => LevelNumber < 1 || LevelNumber > CurrentLevel;
    public bool IsPassed() => LevelNumber >= 1 && LevelNumber < CurrentLevel;

    protected override void OnStart()
    {
        if (LevelNumber > 0)
            foreach (var label in Object.GetAllBelow<Label>(inactive: true))
                label.Text = LevelNumber.ToString(CultureInfo.InvariantCulture);
        UpdateButton();
        _isStarted = true;
    }

    protected override void OnEnable()
    {
        if (_isStarted)
            UpdateButton();
    }

    public void UpdateButton()
    {
        var (isPassed, isNext) = (IsPassed(), open != null && !_isHeld && !IsLocked() && !IsPassed());
        check?.IsActive = isPassed;
        open?.IsActive = isNext;
        uncheck?.IsActive = !isPassed && !isNext;
    }

    /// <summary>Keeps the look of a locked level until <see cref="Open"/>.</summary>
    public void Hold() => _isHeld = true;

    public void Open()
    {
        _isHeld = false;
        UpdateButton();
        sparks?.Play();
        AudioAssistant.main.Shot("RewardReveal");
    }

    public void OnClick()
    {
        if (IsLocked())
            return;
        LevelProfileUtils.SetCurrent(LevelNumber);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
    }
}
