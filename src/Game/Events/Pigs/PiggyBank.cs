namespace Lirra.Game;

/// <summary>
/// The Clinks: each won level drops gold into the pig. Who buys it breaks it, gets all that is inside, and a bigger one moves in.
/// </summary>
public sealed class PiggyBank : Safe
{
    const float GOLD_MULTIPLYER = 4;
    const string SIDEBAR_ID = "PiggyBank";

    SidebarElement? _sidebarItem;

    public PiggyBank(SafeParameters parameters) : base(parameters) => KelvoStore.OnPurchaseCompletedEvent += OnPurchaseCompleted;

    public override SafeType Type => SafeType.PiggyBank;

    static ServiceAssistant Map => ServiceAssistant.main;

    public override void Load()
    {
        if (Data.state == State.Active)
            MechanicsAssistant.main.StartRoutine(AddSidebarWidget());
    }

    public override void Forget()
    {
        KelvoStore.OnPurchaseCompletedEvent -= OnPurchaseCompleted;
        RemoveSidebarWidget();
    }

    public override void OnCondition(ConditionType condition)
    {
        if (condition != ConditionType.LevelFinished)
            return;
        var isUnlocked = ConditionUtils.IsCondition(parameters.startCondition);
        if (isUnlocked && Data.state == State.Inactive)
            MechanicsAssistant.main.StartRoutine(AddSidebarWidget());
        Data.state = isUnlocked ? State.Active : State.Inactive;
    }

    IEnumerator AddSidebarWidget()
    {
        while (LevelListUI.main == null)
            yield return null;
        if (SessionAssistant.main.isPlaying)                    // a win has just begun it, and fills this frame
            yield return null;
        if (_sidebarItem.Exists() || GetSidebarPrefab() is not { } template)
            yield break;
        _sidebarItem = template.Copy().Get<SidebarElement>()!;
        LevelListUI.main.AddSidebarRightItem(SIDEBAR_ID, _sidebarItem);
    }

    void RemoveSidebarWidget()
    {
        if (_sidebarItem.Exists())
            LevelListUI.main?.RemoveSidebarRightItem(SIDEBAR_ID);
        _sidebarItem = null;
    }

    // Filling

    public override void Fill(LevelReward reward)
    {
        var share = MathF.Floor(reward.GetInventory("gold").count * GOLD_MULTIPLYER) - reward.PigShare;
        var gold = (int)Math.Min(share, GetAvailableSpaceFor(Inventory.gold));
        if (Data.state != State.Active || gold <= 0)
            return;
        AddGold(gold);
        reward.PigShare += gold;
    }

    public override IEnumerator Process(Safes.ProcessType processType)
    {
        if (processType != Safes.ProcessType.LevelComplete)
            yield break;
        var reward = SessionAssistant.main.CurrentReward;
        // A new pig may have room for what the one before had not. What that one had went with it.
        Fill(reward);
        var gold = (int)Math.Min(reward.PigShare, GetResourceCount(Inventory.gold));
        if (gold > 0)
            yield return SafeTapePopup.Show(gold);
    }

    internal void AddGold(int amount)
    {
        const string id = nameof(Inventory.gold);
        if (CurrentContent.Find(one => one.id == id) is not { } held)
            CurrentContent.Add(held = new() { id = id });
        held.count = Math.Clamp(held.count + amount, 0, GetContentData(Inventory.gold)?.capacity ?? 0);
    }

    // Breaking

    public override void TryPurchase()
    {
        var store = MechanicsAssistant.main.store;
        if (store.GetIAPByID(GetIAPid()) is { } product)
            store.PurchaseOnce(product, $"piggy_bank_{CurrentLevel}->{CurrentLevel + 1}");
    }

    /// <summary>A payment may be heard of late, when the pig was paid for once more and has gone: then what it held at least is the player's.</summary>
    void OnPurchaseCompleted(KelvoStore.IAP product)
    {
        if (product.id == GetIAPid())
            OnPurchaseSuccessful();
        else if (parameters.levels.Find(level => level.iapId == product.id) is { } gone)
            Map.PushReward(new(Reward.FromKeyValuePairs(gone.content.Select(static one => KeyValuePair.Create(one.itemId, (long)one.lowerBound))))
            {
                rewardTitleType = RewardPopup.Title.Purchase, SourceType = "purchase", SourceData = product.id,
            }, forcePresent: false);
    }

    /// <summary>The gold is the player's at once, with the last pig too; the windows show it when the map is free.</summary>
    void OnPurchaseSuccessful()
    {
        var (level, isLast) = (CurrentLevel, IsMaxLevel());
        var content = new Reward { elements = [.. CurrentContent.Select(held => new Reward.RewardElement(held.id, held.count))] };
        Pay(content, "piggy_upgrade");
        if (isLast)
            Pay(parameters.specificData.completeReward, "piggy_complete");
        GoOn();
        MechanicsAssistant.main.StartRoutine(UpgradeRoutine(content, level, isLast));
    }

    static void Pay(Reward reward, string source)
    {
        if (Map.PushReward(new(reward) { presentInWindow = false, SourceType = source }, forcePresent: false))
            DropTarget.ReserveCounterFor(reward);
    }

    IEnumerator UpgradeRoutine(Reward content, int level, bool isLast)
    {
        while (Map.IsServiceBusy())
            yield return null;
        RemoveSidebarWidget();
        MechanicsAssistant.main.StartRoutine(AddSidebarWidget());
        yield return PiggyBankUpgradePopup.Show(content, level);
        yield return isLast ? PiggyBankCompletePopup.Show(parameters.specificData.completeReward) : NewPiggyAvailablePopup.Show();
    }
}
