/*
 * Take pays the gift through FreeDailyLot at once, and everything after that is show: TakeRoutine
 * lets the gold fly, releases the counters, hides the cell and raises OnTakenEvent. What the
 * counters still hold back sits in underway; each landing coin lowers it, and Release counts the
 * remainder. OnDisable completes the taking when the card is switched off midway, so the event
 * comes either way. Refresh must run first, since Take gives the lot that it stored.
 */
namespace Lirra.Game;

/// <summary>The gift of the day on the shop's page. Taken, its gold flies to the counter and the card goes.</summary>
public sealed class FreeLotView : LotView
{
    const int Coins = 5;

    public FadeOutParticles? fadeOutParticles;
    public Button? takeButton;

    /// <summary>It is no longer needed.</summary>
    public event Action OnTakenEvent = static () => { };

    FreeDailyLot.FreeLotSettings? _reward;
    bool _collapsing;

    /// <summary>Taken, and not yet shown on the counters; one element for each item.</summary>
    readonly List<Reward.RewardElement> underway = [];

    static FreeDailyLot Feature => MechanicsAssistant.main.freeDailyLot;

    public override bool Collapsing => false;

    public override void Refresh()
    {
        _reward = Feature.GetFreeLot();
        RefreshIcon();
        ClearElements();
        ShowElements(_reward.reward);
    }

    public void RefreshIcon() => Fill(uiIconHolder, _reward?.viewPrefab);

    public void Take()
    {
        takeButton?.Lock(true);
        if (_reward != null && Feature.TakeFreeLot(_reward))
            underway.AddRange(_reward.reward.Select(static element => new Reward.RewardElement(element.itemId, RewardUtils.ProfileAmount(element.itemId, element.count))));
        // Runs also when there was nothing to take: underway is then empty, no coin flies, and the
        // card just goes.
        StartRoutine(TakeRoutine());
    }

    IEnumerator TakeRoutine()
    {
        _collapsing = true;
        if (underway.Find(static element => element.itemId == "gold") is { } gold && purchaceElements.TryGetValue(Inventory.gold, out var shown))
            yield return GoldTakeRoutine(gold, shown);
        Release();
        Cell.HideContent(animate: true, 0);
        yield return Wait.Seconds(0.2f);
        if (!StoreOrientation.IsShortList)
            if (Object.Box!.Size.X < Object.Box.Size.Y)
                Cell.CollapseHorizontal();
            else
                Cell.CollapseVertical();
        // Cleared before the event: if a listener switches the card off, OnDisable then finds
        // nothing to finish and doesn't raise it twice.
        _collapsing = false;
        OnTakenEvent();
    }

    IEnumerator GoldTakeRoutine(Reward.RewardElement gold, PurchaseElement shown)
    {
        // Five coins share the gold by whole division and the last brings the remainder: 12 gives
        // 2, 2, 2, 2 and 4, while 3 gives four coins of 0 and one of 3. The label counts down as
        // coins leave, gold.count as they land.
        var (left, part, flying) = (gold.count, gold.count / Coins, Coins);
        var target = DropTarget.FindDropTarget("gold");
        for (var coin = 1; coin <= Coins; coin++)
        {
            var amount = coin == Coins ? left : part;
            left -= amount;
            shown.SetCount(left, unlim: false);
            var flight = Content.GetItem<DropAnimation>("GoldDropOut")!;
            flight.Object.SetParent(Object, keepWorld: false);
            flight.Object.Position = (shown.image?.Object ?? shown.Object).Position;
            flight.SetDropTarget(target!);
            flight.speed = 1.25f;
            flight.onFlyFinished += () =>
            {
                flying--;
                AudioAssistant.main.Shot("CoinIntoCounter");
                gold.count -= amount;
                DropTarget.InflateCounterFor("gold", amount, animate: true);
            };
            flight.StartFly();
            yield return Wait.Seconds(0.1f);
        }
        // With the last coin down gold.count is 0, so the Release that follows skips gold and
        // counts only the other items.
        while (flying > 0)
            yield return null;
    }

    /// <summary>Whatever has not flown, or never does, is counted now.</summary>
    void Release()
    {
        foreach (var element in underway)
            if (element.count != 0)
                DropTarget.InflateCounterFor(element.itemId, element.count, animate: false);
        underway.Clear();
    }

    public override void OnShow()
    {
        foreach (var system in fadeOutParticles?.systems ?? [])
            system.Play();
    }

    public override void OnHide() => fadeOutParticles?.BeginFadeOut(0.4f);

    protected override void OnEnable()
    {
        base.OnEnable();
        Cell.Reset();
    }

    protected override void OnDisable()
    {
        Release();
        if (!_collapsing)
            return;
        _collapsing = false;
        OnTakenEvent();
    }
}
