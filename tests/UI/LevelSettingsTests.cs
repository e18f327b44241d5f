/*
 * Tests the settings panel that unfolds from the gear of a level: its sound switches, the Escape
 * key and what quitting does to lives and attempts. StartWithGear puts the panel on the screen in
 * place of the level list. Open goes on from there with a made-up level, three lives and one
 * attempt begun, and taps the gear. Quitting is then judged by the lives and attempts left in the
 * profile.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.UI;

/// <summary>The gear of a level, without the level.</summary>
public class LevelSettingsTests : GameTest
{
    const string Corner = "FieldSettings/Corner/";

    static void StartWithGear()
    {
        StartOnMap();
        UIAssistant.main.HidePage(PageType.LevelList, immediate: true);
        UIAssistant.main.SetPanelVisible("FieldSettings", visible: true, immediate: true);
        Frames(1);
    }

    /// <summary>
    /// The profile is filled before prepare runs, so a test can change the session last, just
    /// before the gear is tapped. The 15 frames let the panel unfold, so that its buttons can be
    /// tapped.
    /// </summary>
    static void Open(Action<SessionAssistant>? prepare = null)
    {
        StartWithGear();
        SessionAssistant.main._profile = LevelProfileUtils.Current = new() { levelID = "test" };
        Profile["life"] = 3;
        Profile.GetLevel("test").attemptsCount = 1;
        prepare?.Invoke(SessionAssistant.main);
        Tap(Corner + "Gear");
        Frames(15);
    }

    /// <summary>
    /// The current level is static and would otherwise still be set for the next test.
    /// </summary>
    public override void Dispose()
    {
        LevelProfileUtils.Current = null;
        base.Dispose();
    }

    [Fact]
    public void UnfoldsSwitchesThatShowWhatIsMuted()
    {
        StartWithGear();
        AudioAssistant.main.MuteMusic(true);
        var panel = SettingsPanel.main!;
        Assert.False(panel.music.Object.IsActive || panel.quit.Object.IsActive);
        Tap(Corner + "Gear");
        Frames(15);
        // A switch that is on means muted: music was muted above and is on, sounds are off.
        Assert.Equal((true, false, true), (panel.music.isOn, panel.sounds.isOn, AudioAssistant.main.IsMusicMuted()));
        Tap(Corner + "Music");
        Tap(Corner + "Sounds");
        Assert.Equal((false, true), (AudioAssistant.main.IsMusicMuted(), AudioAssistant.main.IsSoundMuted()));
        // The default of -1 tells a stored 0 from nothing stored.
        Assert.Equal((0, 1), (Preferences.GetInt("MuteMusic", -1), Preferences.GetInt("MuteSound", -1)));

        // A tap beside the panel folds it without undoing what was switched.
        Tap(new Vector2(300, 900));
        Frames(10);
        Assert.False(panel.IsOpened || panel.music.Object.IsActive);
        Assert.True(AudioAssistant.main.IsSoundMuted());
        Injected.Key(Key.Escape);
        Frames(3);
        Assert.True(panel.IsOpened);
    }

    [Theory]
    [InlineData(PageType.TapeLevelTargets)]
    [InlineData(PageType.BrokenHeart)]
    public void EscapeDoesNotReachTheGearThroughANotice(PageType notice)
    {
        StartWithGear();
        UIAssistant.main.ShowPage(notice, immediate: true);
        Frames(2);
        Injected.Key(Key.Escape);
        Frames(3);
        Assert.False(SettingsPanel.main!.IsOpened);
    }

    /// <summary>
    /// The level has taken a life and counted an attempt. Leaving in time returns both, 3 + 1 = 4
    /// lives and 1 - 1 = 0 attempts; with unlimited lives there is no life to return.
    /// </summary>
    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 3)]
    public void LeavingBeforeTheFirstMoveCostsNothing(bool unlimitedLives, int lives)
    {
        Open(session => session.unlimitedLifes = unlimitedLives);
        Tap(Corner + "Quit");
        // A second call must not return the life again, which would make 5.
        SettingsPanel.main!.OnButtonQuit();     // once more while it folds
        Assert.Equal((lives, 0), ((int)Profile["life"], Profile.GetLevel("test").attemptsCount));
    }

    [Fact]
    public void LeavingAfterAMoveIsGivingUp()
    {
        // One move is enough: the life isn't returned and the attempt stays counted.
        Open(session => session.CurrentMoveNumber = 1);
        Tap(Corner + "Quit");
        Assert.Equal((3, 1), ((int)Profile["life"], Profile.GetLevel("test").attemptsCount));
        Assert.False(SettingsPanel.main!.IsOpened);
    }
}
