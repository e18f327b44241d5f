namespace Lirra.Game;

/// <summary>Offers to go on when a level has run out of moves or time.</summary>
public sealed class NoMoreMovesPopup : Component
{
    /// <summary>Coins that are seen on their way to the counter, whatever the price.</summary>
    const int CoinsShown = 5;

    public Label movesCount = null!, goldCount = null!;
    public Label? messageText;

    /// <summary>Shown when the offer has something beside the moves.</summary>
    public GameObject? plus, booster;

    public Image? boosterIcon;
    public TeleButton? teleButton;
    public ClipPlayer? rabbitBubbleAnim;
    public string bubbleShowAnim = "";

    /// <summary>What the rabbit may say; of several never the last.</summary>
    public List<LocalizedString> messages = [];

    public int teleMinLosses { get => teleButton!.minLosesCount; set => teleButton!.minLosesCount = value; }
    public int teleMaxShow { get => teleButton!.maxShowCount; set => teleButton!.maxShowCount = value; }

    static SessionAssistant Session => SessionAssistant.main;

    protected override void OnEnable()
    {
        RefreshMessage();
        if (Session.GetExtraPayment() is { } offer)
        {
            movesCount.Text = $"+{(LevelProfileUtils.Current?.limitation == Limitation.Time ? offer.time : offer.moves)}";
            goldCount.Text = offer.gold.ToString();
            Show(plus, offer.icon != null);
            Show(booster, offer.icon != null);
            if (offer.icon != null && boosterIcon.Exists())
                boosterIcon.Sprite = offer.icon;
        }
        rabbitBubbleAnim.OrNone()?.Play(bubbleShowAnim);

        static void Show(GameObject? item, bool visible)
        {
            if (item.Exists())
                item.IsActive = visible;
        }
    }

    public void RefreshMessage()
    {
        if (messages.Count > 0 && messageText.Exists())
            messageText.Text = messages[Dice.Range(0, messages.Count - 1)].GetLocalizedString();
    }

    /// <summary>Goes on for gold.</summary>
    public void OnButtonPlayOn()
    {
        if (Session.GetExtraPayment() is not { } offer)
            return;
        if (ProfileAssistant.main.local_profile["gold"] < offer.gold)
            Store.ShowStore("buy_moves");
        else
        {
            if (Session.isPlaying && LimitationMask.main is { } counter)
                counter.StartRoutine(CoinsFly(goldCount.Object.Position, counter.Object));
            PlayOn(force: false);
        }
    }

    /// <summary>The price turns into moves: its coins leave the window before that has gone, and the counter counts on when the first has come.</summary>
    static IEnumerator CoinsFly(Vector3 from, GameObject counter)
    {
        for (var i = 0; i < CoinsShown; i++)
        {
            var coin = Content.GetItem<DropAnimation>("GoldFieldDropOut")!;
            coin.Object.SetParent(counter, keepWorld: false);
            coin.Object.Position = from;
            coin.SetDropTarget(counter);
            coin.onFlyFinished += static () => AudioAssistant.main.Shot("CoinIntoCounter");
            if (i == 0)
                MovesCounterAnimator.main?.CountAfter(coin);
            coin.StartFly();
            yield return Wait.Seconds(.04f);
        }
    }

    /// <summary>Goes on for a watched video.</summary>
    public void OnFreePlayOn()
    {
        var moves = Session.GetExtraPayment()?.moves ?? 0;
        PlayOn(force: true);                                    // the thanks open over the level
        if (LevelProfileUtils.Current?.limitation == Limitation.Moves)
            VideoWatchedThanksPopup.Show("", moves);
    }

    void PlayOn(bool force)
    {
        switch (LevelProfileUtils.Current?.limitation)
        {
            case Limitation.Moves: Session.AddExtraMoves(force); break;
            case Limitation.Time: Session.AddExtraTime(force); break;
        }
        IncrementMovesPurchaseCounter();
    }

    public void OnButtonClose() => UIAssistant.main.ShowPage(PageType.GiveUp);

    public void IncrementMovesPurchaseCounter()
    {
        if (LevelProfileUtils.Current is { } level)
            ProfileAssistant.main.local_profile.GetLevel(level.levelID).boughtMoves++;
    }
}
