namespace Lirra.Game;

/// <summary>Opens a level: its targets, the boosters to take along, and the way in.</summary>
public sealed class LevelStartPopup : Component
{
    /// <summary>Boosters selected for the next level.</summary>
    public static readonly List<string> equippedSUBoosters = [];

    /// <summary>A first start; otherwise another try after a loss.</summary>
    public bool sendStartEvent = true;

    public TeleButton? teleButton;

    /// <summary>Takes presses beside the other buttons; works again with each opening.</summary>
    public Button? missclickButton;

    public Button? instantWinButton;
    public TargetItemView? targetView;
    public GameObject? targetsContainer;

    /// <summary>Moves that the player was given for this very level.</summary>
    public GameObject? bonusMoves;

    /// <summary>The level screen's bar: it knows every kind of target.</summary>
    public ChipTargetBar? allTargets;

    /// <summary>Whether the popup opened last was for a first start; boosters put it into their reports.</summary>
    public static bool WasLevelStart { get; private set; }

    LevelProfile? profile;
    string _promptingBooster = "";
    bool _isStartClicked;

    public int teleMinLosses { get => teleButton!.minLosesCount; set => teleButton!.minLosesCount = value; }
    public int teleMaxShow { get => teleButton!.maxShowCount; set => teleButton!.maxShowCount = value; }
    public int teleMinLevel { get => teleButton!.minLevel; set => teleButton!.minLevel = value; }

    public static void EquipItem(string id) => equippedSUBoosters.Add(id);
    public static void UnequipItem(string id) => equippedSUBoosters.Remove(id);
    public static bool ShouldRestoreSelectedState(string id) => equippedSUBoosters.Contains(id);

    protected override void OnEnable()
    {
        profile = LevelProfileUtils.Current;
        _promptingBooster = MechanicsAssistant.main.useBoosterPrompt.GetPromptBoosterId();
        _isStartClicked = false;
        // Whoever went to buy a booster finds the selection as it was.
        if (!UIAssistant.main.IsPanelVisible(PageType.BuyItem))
            equippedSUBoosters.Clear();
        RefreshTargets();
        if (missclickButton.Exists())
            missclickButton.Interactable = true;
        bonusMoves.OrNone()?.IsActive = profile?.levelNumber == ProfileAssistant.main.local_profile.BonusMoves.levelNumber;
        WasLevelStart = sendStartEvent;
        if (profile == null)
            return;
        if (sendStartEvent)
            MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.LevelStartAppeared, profile.levelNumber);
        if (profile.LevelType == LevelProfile.Type.Secret)
            AudioAssistant.main.Shot("SecretPlayWindow");
    }

    protected override void OnDisable()
    {
        if (!_isStartClicked)
            ReportPrompt("notplay");
    }

    void ReportPrompt(string answer)
    {
        if (_promptingBooster != "")
            MechanicsAssistant.main?.analytics.SendDesignEvent("booster_prompt", answer);
    }

    /// <summary>Shows what the level asks for, in the order of the target bar.</summary>
    public void RefreshTargets()
    {
        if (!targetsContainer.Exists() || profile == null || !targetView.Exists())
            return;
        targetsContainer.DestroyChilds(immediate: true);
        foreach (var item in allTargets.OrNone()?.Object.GetAllBelow<ChipTargetItem>(inactive: true) ?? [])
            if ((profile.targets & item.fieldTarget) != 0 && ReadCount(UIWords.main.Get(item.uiKey)) is { } count)
                targetView.Object.Copy(targetsContainer).Get<TargetItemView>()!.Initialize(item, count);
    }

    /// <returns>0 for a target that is only met or not met, null for one that is done</returns>
    internal static int? ReadCount(string text)
        => int.TryParse(text, out var count) ? count > 0 ? count : null : text == "False" ? 0 : null;

    public void OnStartClick() => StartRoutine(StartClickRoutine());

    IEnumerator StartClickRoutine()
    {
        while (CPanel.uiAnimation > 0)
            yield return null;
        ReportPrompt(equippedSUBoosters.Contains(_promptingBooster) ? "booster" : "nobooster");
        _isStartClicked = true;
        if (!sendStartEvent)
            MechanicsAssistant.main.boostersTimeout.Process(BoostersTimeout.ProcessSource.LevelRestart);
        LocationsAssistant.main.LoadLevel(LevelProfileUtils.Current!.levelNumber);
    }

    public void OnButtonInfo()
    {
        if (profile?.LevelType == LevelProfile.Type.Secret)
            UIAssistant.main.ShowPage(PageType.SecretInfoPopup);
    }

    public void OnShowLevelList() => UIAssistant.main.ShowPage(PageType.LevelList);

    /// <summary>The curtain falls over the window: behind it the level lies empty.</summary>
    public void OnHideLosePopup()
    {
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        UIAssistant.main.HidePage(PageType.YouLose);
    }

    public void OnButtonLifes() => UIAssistant.main.ShowPage(PageType.NotEnoughLifes);
    public void OnInstantWinButtonClicked() { }

    /// <summary>The free booster for a watched video: it comes along.</summary>
    public void OnAdsShowed(string boosterId)
    {
        ProfileAssistant.main.local_profile[boosterId]++;
        Object.GetAllBelow<SUBoosterButton>().Find(button => button.booster.itemId == boosterId)?.OnVideoShowed();
        DropTarget.ReserveCounterFor(boosterId, 1);
        SayThanks(boosterId);
        MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Source, boosterId, 1, sendStartEvent ? "level_start" : "level_restart", "ads");
    }

    public void SayThanks(string itemId) => VideoWatchedThanksPopup.Show(itemId, 1);
}
