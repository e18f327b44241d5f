/*
 * Plays the scene in which won gold flies into the pig. OnEnable copies the current pig into
 * piggyHolder and starts TapeRoutine, which spawns the coins, counts the figure down as they
 * leave, waits for their callbacks and then shows the pig's total. Skip cuts this short and goes
 * straight to the total. Nothing here adds gold to the safe: the total is read from it as it
 * stands.
 */
namespace Lirra.Game;

/// <summary>After a won level: gold flies into the pig.</summary>
public sealed class SafeTapePopup : Component
{
    sealed record Crumbs(int Gold);

    public Label goldCountText = null!;

    /// <summary>Seconds.</summary>
    public float animationsDelay = 1;

    public GameObject piggyHolder = null!;

    public FlyingCoins flyingCoins = null!;

    public int coinsSpawnCount = 5;
    public Button skipButton = null!;

    PiggyBankUI? _piggyInstance;

    static Safe? Pig => MechanicsAssistant.main.safes.GetSafe(SafeType.PiggyBank);

    /// <returns>ends when the page has gone</returns>
    public static Routine Show(int gold) => Windows.Show(PageType.SafeTape, new Crumbs(gold));

    public static void Hide() => UIAssistant.main.HidePage(PageType.SafeTape);

    protected override void OnEnable()
    {
        piggyHolder.DestroyChilds();
        _piggyInstance = Pig?.GetMainPrefab()?.Copy(piggyHolder).Get<PiggyBankUI>();
        skipButton.Interactable = false;
        if (Windows.Arguments<Crumbs>(PageType.SafeTape) is { } crumbs && _piggyInstance is { } pig)
            StartRoutine(TapeRoutine(pig, crumbs.Gold));
    }

    protected override void OnDisable() => flyingCoins.DestroyAll();

    IEnumerator TapeRoutine(PiggyBankUI pig, int gold)
    {
        pig.Animate(PiggyBankUI.AnimationType.Idle);
        pig.DisablePigNumber();
        pig.DisableGoldCounter();
        ShowLeft(gold);
        yield return Wait.Seconds(animationsDelay);
        skipButton.Interactable = true;
        flyingCoins.endPosition = pig.Object.Child("Slot") ?? pig.Object;
        // Whole division, so the last coin takes what remains: 23 gold with 5 coins gives shares
        // of 4, and the figure goes 19, 15, 11, 7, 0.
        var share = gold / coinsSpawnCount;
        var flying = coinsSpawnCount;
        yield return Wait.Seconds(0.3f);
        for (var i = 0; i < coinsSpawnCount; i++)
        {
            gold -= i == coinsSpawnCount - 1 ? gold : share;
            ShowLeft(gold);
            flyingCoins.Spawn(() =>
            {
                // Compares before it counts down, so only the first callback changes the pig's
                // animation, while each one plays the sound.
                if (flying-- == coinsSpawnCount)
                    pig.Animate(PiggyBankUI.AnimationType.CollectingCoins);
                AudioAssistant.main.Shot("PigEats");
            });
            yield return Wait.Seconds(0.1f);
        }
        // The callbacks bring this to zero, so the sum is not shown while coins are still on their
        // way.
        while (flying > 0)
            yield return null;
        ShowSum(pig, withAnimation: true);
        yield return Wait.Seconds(1.2f);
        skipButton.Interactable = false;
        Hide();
    }

    /// <summary>What has not yet flown. Nothing is not worth a word.</summary>
    void ShowLeft(int gold)
    {
        goldCountText.Text = $"+{gold}";
        goldCountText.Object.IsActive = gold > 0;
    }

    static void ShowSum(PiggyBankUI pig, bool withAnimation)
    {
        pig.SetGoldCounter(Pig?.GetResourceCount(Inventory.gold) ?? 0);
        pig.EnableGoldCounter(withAnimation);
    }

    public void Skip()
    {
        skipButton.Interactable = false;
        // Stopped before the rest, or the routine would go on to spawn coins and show the sum a
        // second time.
        StopRoutines();
        if (_piggyInstance.Exists())
            ShowSum(_piggyInstance, withAnimation: false);
        flyingCoins.DestroyAll();
        ShowLeft(0);
        Hide();
    }
}
