namespace Lirra.Game;

/// <summary>After a won level: gold flies into the pig.</summary>
public sealed class SafeTapePopup : Component
{
    sealed record Crumbs(int Gold);

    public Label goldCountText = null!;

    /// <summary>Seconds.</summary>
    public float animationsDelay = 1;

    public GameObject piggyHolder = null!;

    /// <summary>From where the coins come.</summary>
    public GameObject flyingCoins = null!;

    public int coinsSpawnCount = 5;
    public Button skipButton = null!;

    readonly List<DropAnimation> coins = [];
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

    protected override void OnDisable() => DestroyCoins();

    IEnumerator TapeRoutine(PiggyBankUI pig, int gold)
    {
        pig.Animate(PiggyBankUI.AnimationType.Idle);
        pig.DisablePigNumber();
        pig.DisableGoldCounter();
        goldCountText.Text = $"+{gold}";
        yield return Wait.Seconds(animationsDelay);
        skipButton.Interactable = true;
        var share = gold / coinsSpawnCount;
        var flying = coinsSpawnCount;
        yield return Wait.Seconds(0.3f);
        for (var i = 0; i < coinsSpawnCount; i++)
        {
            gold -= i == coinsSpawnCount - 1 ? gold : share;
            goldCountText.Text = $"+{gold}";
            Throw(pig, () =>
            {
                if (flying-- == coinsSpawnCount)
                    pig.Animate(PiggyBankUI.AnimationType.CollectingCoins);
                AudioAssistant.main.Shot("PigEats");
            });
            yield return Wait.Seconds(0.1f);
        }
        while (flying > 0)
            yield return null;
        ShowSum(pig, withAnimation: true);
        yield return Wait.Seconds(1.2f);
        skipButton.Interactable = false;
        Hide();
    }

    void Throw(PiggyBankUI pig, Action landed)
    {
        var coin = Content.GetItem<DropAnimation>("GoldDropOut")!;
        coin.Object.SetParent(Object, keepWorld: false);
        coin.Object.Position = flyingCoins.Position;
        coin.SetDropTarget(pig.Object.Child("Slot") ?? pig.Object);
        coin.onFlyFinished += landed;
        coin.StartFly();
        coins.Add(coin);
    }

    static void ShowSum(PiggyBankUI pig, bool withAnimation)
    {
        pig.SetGoldCounter(Pig?.GetResourceCount(Inventory.gold) ?? 0);
        pig.EnableGoldCounter(withAnimation);
    }

    void DestroyCoins()
    {
        foreach (var coin in coins)
            coin.OrNone()?.Object.Destroy();
        coins.Clear();
    }

    public void Skip()
    {
        skipButton.Interactable = false;
        StopRoutines();
        if (_piggyInstance.Exists())
            ShowSum(_piggyInstance, withAnimation: false);
        DestroyCoins();
        goldCountText.Text = "+0";
        Hide();
    }
}
