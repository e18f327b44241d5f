/*
 * Rolls the active race's list in and out over the map. The component's object stays active and
 * only body is switched, so the roll-out routine can run to its end. Open cancels a roll-out in
 * progress, shows body and calls Refresh, which draws the stage scale and passes the race to the
 * leaderboard, or closes the popup when no race is active. IsOpen and _hiding together track the
 * state: the first drops as soon as closing begins, the second lasts until the clip has ended.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>The list of the race that runs. It rolls in over the map and is no page: the map's queue waits for it to close.</summary>
public sealed class RacePopup : Component
{
    const string SHOW_ANIM = "EpisodeRaceRollIn", HIDE_ANIM = "EpisodeRaceRollOut";

    static RacePopup? window;

    /// <summary>Null until the map has been shown.</summary>
    public static RacePopup? SidebarWindow => window.OrNone();

    /// <summary>Marks of the levels at which stages end; the first and the last are bright.</summary>
    public GameObject markerPrefabBright = null!, markerPrefabPale = null!;

    public LocalizedString levelNumberString;
    public GameObject levelsScale = null!, body = null!;
    public RaceLeaderboard leaderboard = null!;
    public Label titleText = null!;
    [SoundList(SoundType.SoundEffect)] public string soundOpen = "", soundClose = "";

    RaceEntity? _race;
    ClipPlayer _animation = null!;
    bool _hiding;

    public bool IsOpen { get; private set; }

    protected override void OnCreate()
    {
        window = this;
        _animation = Get<ClipPlayer>()!;
    }

    protected override void OnEnable() => body.IsActive = false;
    /// <summary>
    /// Resets _hiding too, so a roll-out cut short by disabling can't block the next Close.
    /// </summary>
    protected override void OnDisable() => IsOpen = _hiding = false;

    public void Open()
    {
        // A roll-out still running would switch body off after the popup has opened again. Stopped
        // midway it never clears _hiding, so the flag is reset by hand here.
        StopRoutines();
        (IsOpen, _hiding) = (true, false);
        body.IsActive = true;
        Refresh();
        _animation.Play(SHOW_ANIM);
        AudioAssistant.main.Shot(soundOpen);
    }

    public void Refresh()
    {
        _race = MechanicsAssistant.main.episodeRaces.GetActive();
        titleText.PlayAnimation();
        if (_race == null)
        {
            Close();
            return;
        }
        MakeScale(_race.settings);
        leaderboard.SetLeaderboard(_race);
    }

    void MakeScale(RaceSettings race)
    {
        levelsScale.DestroyChilds(immediate: true);
        // Whole stages only, and stageDuration must not be zero. Start level 10, duration 15 and
        // stages of 5 give last = 3 and the marks 10, 15, 20, 25; with duration 17 the marks are
        // the same.
        var last = race.Duration / race.stageDuration;
        for (var i = 0; i <= last; i++)
            (i == 0 || i == last ? markerPrefabBright : markerPrefabPale).Copy(levelsScale).GetBelow<Label>()!.Text
                = levelNumberString.Format((race.startLevel + i * race.stageDuration).ToString(CultureInfo.InvariantCulture));
    }

    public void Close()
    {
        IsOpen = false;
        // A second call during the roll-out starts nothing. On an inactive object no routine is
        // started either; OnEnable hides body the next time.
        if (!_hiding && Object.IsActiveInTree)
            StartRoutine(HideRoutine());
    }

    IEnumerator HideRoutine()
    {
        _hiding = true;
        AudioAssistant.main.Shot(soundClose);
        _animation.Play(HIDE_ANIM);
        while (_animation.IsPlayingClip(HIDE_ANIM))
            yield return null;
        body.IsActive = false;
        _hiding = false;
    }

    public void OnMissclick() => Close();

    public void OnButtonPlay()
    {
        Close();
        Location.main?.PlayNext();
    }
}
