namespace Lirra.Game;

/// <summary>Keeps a booster's button shut on levels before its own.</summary>
public sealed class SUBoosterLocker : Component
{
    /// <summary>The first level on which the booster can be taken along.</summary>
    public int unlockFrom = 5;

    /// <summary>Covers the button until then, and says so when it is touched.</summary>
    public HintButton? cover;

    Button button = null!;
    SUBoosterButton sub = null!;

    protected override void OnCreate()
    {
        button = Get<Button>()!;
        sub = Get<SUBoosterButton>()!;
    }

    /// <summary>The level that decides what can be taken along: a secret one has no number of its own.</summary>
    internal static long LevelNumber => LevelProfileUtils.Current is { LevelType: LevelProfile.Type.Secret }
        ? ProfileAssistant.main.local_profile.CurrentLevel
        : LevelProfileUtils.Current?.levelNumber ?? 0;

    protected override void OnEnable()
    {
        var isOpen = LevelNumber >= unlockFrom;
        if (!isOpen && SUBoosterBase.bag.Contains(sub.booster.itemId))
            sub.equipped = false;
        button.Interactable = isOpen;
        sub.Show();
        if (!cover.Exists())
            return;
        cover.Object.IsActive = !isOpen;
        // An earlier level is played again: the player has long had it.
        cover.message = new(ProfileAssistant.main.local_profile.CurrentLevel >= unlockFrom ? "booster_later" : "booster_locked");
        cover.SetFormatArgs([$"{unlockFrom}"]);
    }
}
