namespace Lirra.Game;

/// <summary>
/// What goes on inside, over the running game, and a few things to try. Only there when the program was started with LIRRA_PANEL set;
/// F1 hides and shows it.
/// </summary>
public sealed class DebugPanel : Component
{
    const float FastPace = 5, LockedAlpha = 0.55f;

    static DebugPanel? panel;

    /// <summary>Begins as a mere text that takes no taps.</summary>
    public bool lockOnStart = true;

    public Label logContent = null!;
    public GameObject controlPanel = null!, unlockPanel = null!;

    /// <summary>The game runs faster as long as it is held.</summary>
    public ButtonEx fastForwardButton = null!;

    public FadeGroup group = null!;

    /// <summary>The level that the player may play next.</summary>
    public DebugButtonSpin level = null!;

    public DebugButtonInput gold = null!;
    public TestNavigation navigation = null!;

    readonly SortedDictionary<(string Category, string Name), string> entries = [];

    /// <summary>Shows the panel if the developer asked for it.</summary>
    public static void OpenIfWanted()
    {
        if (Environment.GetEnvironmentVariable("LIRRA_PANEL") is { Length: > 0 })
            Assets.Copy("DebugPanel", ServiceAssistant.main.uiOverlayCanvas.Object);
    }

    public static void Log(string _name, string _message) => Log(_name, "", _message);

    /// <summary>The latest message under that name.</summary>
    public static void Log(string _name, string _category, string _message)
    {
        if (panel.Exists())
            panel.entries[(_category, _name)] = _message;
    }

    /// <summary>It is read, but not touched.</summary>
    public static void LockPanel() => panel.OrNone()?.SetLocked(true);

    public static void UnlockPanel() => panel.OrNone()?.SetLocked(false);

    protected override void OnCreate()
    {
        panel = this;
        fastForwardButton.onPointerTouch += static isDown => Clock.Scale = isDown ? FastPace : 1;
        SetLocked(lockOnStart);
    }

    void SetLocked(bool isLocked)
    {
        controlPanel.IsActive = !isLocked;
        unlockPanel.IsActive = isLocked;
        group.Alpha = isLocked ? LockedAlpha : 1;
    }

    public void OnLock() => LockPanel();
    public void OnUnlock() => UnlockPanel();
    public void OnClear() => entries.Clear();

    public void OnApplyLevel()
    {
        ProfileAssistant.main.local_profile.CurrentLevel = Math.Max(1, level.GetCount());
        level.IsEditing = false;
        EventsAssistant.main.Event.LevelUnlocked.Invoke();
    }

    public void OnApplyGold()
    {
        if (int.TryParse(gold.GetText(), out var count))
            ProfileAssistant.main.local_profile["gold"] = count;
        gold.IsEditing = false;
    }

    public void OnWalk()
    {
        if (PlayerController.main is not { } heroine)
            return;
        navigation.characterNavigation = heroine.characterNavigation;
        navigation.Object.IsActive = true;
    }

    protected override void Step()
    {
        if (Keyboard.WentDown(Key.F1))
            group.Object.IsActive = !group.Object.IsActive;
        if (!group.Object.IsActive)
            return;
        if (ProfileAssistant.main?.local_profile is { } profile)
        {
            level.SetDefaultCount((int)profile.CurrentLevel);
            gold.SetDefaultCount((int)profile["gold"]);
        }
        logContent.Text = $"{1 / Clock.RealDelta:0} frames a second\n" + string.Join('\n', entries.Select(static entry => $"{entry.Key.Category} {entry.Key.Name}: {entry.Value}"));
    }
}
