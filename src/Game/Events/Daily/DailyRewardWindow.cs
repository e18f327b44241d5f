/*
 * Lays out the row of daily cards, waits until today's card has turned over, and hands out the
 * prize on one press. Enabling locks the button and calls Refresh, which copies the step and day
 * into fields and dresses each card as taken, today's or closed. The flip event then brings in the
 * button and today's flame. OnTakePressed leads to AskForDouble, which either takes the reward at
 * once or leaves that to the answer of the video offer. Both ways end in TakeReward, the closing
 * of the page, and icons flying from today's card.
 */
namespace Lirra.Game;

/// <summary>Tirelle's chest: today's drawer turns over, and its prize is the player's with a press.</summary>
public sealed class DailyRewardWindow : Component
{
    const string TitleKey = "dailybonusdesc_{0}";

    /// <summary>The prize has been taken.</summary>
    public static event Action takeBtnPressedEvent = static () => { };

    /// <summary>Flies to its counter.</summary>
    public GameObject boosterIconPrefab = null!;

    public KelvoButton takeBtn = null!;
    public DinaLabel dailyRewardText = null!;
    public CardFlame vfxCardFlameSmall = null!, vfxCardFlameBig = null!;
    public DailyRewardItem[] dailyRewardItems = [];
    public LocalizedString tomorrowString;

    /// <summary>How far the row is.</summary>
    public Label? progressText;

    /// <summary>
    /// One of the two flames, chosen by ShowToday; the flip and the press both act on it, so
    /// ShowToday must have run first.
    /// </summary>
    CardFlame _todaysFlame = null!;
    DailyReward _dailyReward = null!;
    DailyReward.Day _today = new();
    /// <summary>
    /// Index of today's card, counted from 0 and copied in Refresh, so that Fly still starts from
    /// the card the player saw after TakeReward has been called.
    /// </summary>
    int _step;
    bool _isTaken;

    ClipPlayer ButtonClips => takeBtn.Get<ClipPlayer>()!;

    protected override void OnCreate() => _dailyReward = MechanicsAssistant.main.dailyReward;

    protected override void OnEnable()
    {
        // The event is static and outlives this window, so OnDisable has to take the handler off
        // again; otherwise a closed window would go on answering flips.
        DailyRewardItem.OnCardFlipped += OnCardFlipped;
        // The button starts out of sight and locked, because nothing may be taken before the card
        // has turned; OnCardFlipped plays the clip that brings it in.
        ButtonClips.Play("ComponentHideImmediate");
        takeBtn.Lock(true);
        Refresh();
    }

    protected override void OnDisable()
    {
        DailyRewardItem.OnCardFlipped -= OnCardFlipped;
        vfxCardFlameSmall.Object.IsActive = vfxCardFlameBig.Object.IsActive = false;
    }

    void OnCardFlipped(TrackEntry turn)
    {
        ButtonClips.Play("TakeButtonAppears");
        _todaysFlame.Get<FadeGroup>()?.Alpha = 1;
        _todaysFlame.Get<ClipPlayer>()?.Play();
    }

    void Refresh()
    {
        // With no current span, or one without days, the cards, texts and fields stay as they
        // were.
        if (_dailyReward.CurrentSpan is not { days: { Count: > 0 } days })
            return;
        _step = _dailyReward.step;
        _isTaken = false;
        var profile = ProfileAssistant.main.local_profile;
        // A row at its first day begins a new record of spans. No card is behind it yet, so
        // TakenDay isn't asked in this pass.
        if (_step == 0)
            profile.ResetDailySpans();
        _today = days[_step];
        // Steps count from 0 and texts from 1: step 0 asks for dailybonusdesc_1, and the progress
        // label shows 1 as well.
        dailyRewardText.key = string.Format(TitleKey, _step + 1);
        dailyRewardText.UpdateLabel();
        progressText?.Text = $"{_step + 1} / {days.Count}";
        // The shorter of the two lengths is used, so neither spare cards nor spare days are
        // reached.
        for (var i = 0; i < Math.Min(days.Count, dailyRewardItems.Length); i++)
        {
            var card = dailyRewardItems[i];
            card.ResetText();
            card.PutToTheBack(0);
            if (i < _step)
                card.ShowViewDone();
            else if (i == _step)
                ShowToday(card, days.Count);
            else
                card.ShowViewClosed();
            // On the last day no card matches, and the word for tomorrow isn't shown.
            if (i == _step + 1)
                card.SetText(tomorrowString.GetLocalizedString());
            card.SetContent(i < _step ? TakenDay(i, profile.DailySpans) : days[i]);
        }
    }

    /// <summary>The level may have brought other drawers since.</summary>
    DailyReward.Day TakenDay(int index, List<int> taken)
    {
        // The list holds, for each day taken, an index into spans. It is used only if it covers
        // all days before today: at step 3 a list of two entries is passed over, and the current
        // span stands in. An index past the end of spans does the same.
        var span = taken.Count >= _step && taken[index] < _dailyReward.spans.Count ? _dailyReward.spans[taken[index]] : _dailyReward.CurrentSpan!;
        // The span found may be shorter than today's row; a day it lacks becomes an empty one.
        return index < span.days.Count ? span.days[index] : new();
    }

    void ShowToday(DailyRewardItem card, int count)
    {
        // The card shows only the first of the day's goods; the others are seen when they fly.
        if (_today.goods is [var first, ..])
            if (first.inventoryObject.unlimited)
                card.ShowViewResourceUnlim(first.count);
            else
                card.ShowViewResource(first.count, first.inventoryObject.itemId.Contains("gold"));
        vfxCardFlameSmall.Object.IsActive = vfxCardFlameBig.Object.IsActive = false;
        // The big flame is for the last day: of 7 days, step 6 gets it.
        _todaysFlame = _step + 1 == count ? vfxCardFlameBig : vfxCardFlameSmall;
        _todaysFlame.Object.IsActive = true;
        // Active but invisible: the flame is already in place behind the card, and OnCardFlipped
        // raises the alpha to 1.
        _todaysFlame.Get<FadeGroup>()?.Alpha = 0;
        _todaysFlame.SetSorting();
        _todaysFlame.Object.Position = card.Object.Position;
    }

    /// <summary>Once: another press would take what is in tomorrow's drawer. The button may still be appearing, which arms it.</summary>
    public void OnTakePressed()
    {
        if (_isTaken)
            return;
        // Set before AskForDouble, which may take the reward within this very call.
        _isTaken = true;
        takeBtn.Lock(true);
        AskForDouble();
        _todaysFlame.ResetSorting();
        takeBtnPressedEvent();
    }

    void AskForDouble()
    {
        // Too low a level or no video at hand means a single reward straight away, without a
        // question.
        if (ProfileAssistant.main.local_profile.CurrentLevel < ProjectParameters.main.doubleDailyMinLevel || !MechanicsAssistant.main.analytics.IsVideoAvailable())
        {
            TakeReward(1);
            UIAssistant.main.Leave(PageType.DailyBonus);
            Fly(_today.goods);
            return;
        }
        // The offer passes on one answer only, and leaving it counts as a no, so this callback
        // grants the reward once, single or double.
        DoubleRewardVideoWindow.Show(_today.goods[0], isWatched =>
        {
            TakeReward(isWatched ? 2 : 1);
            UIAssistant.main.HidePage(PageType.DailyBonus);
            Fly(isWatched ? [.. _today.goods.Skip(1)] : _today.goods, isWatched ? 2 : 1);     // the page of thanks has the first
        });
    }

    public void TakeReward(int multiplyer) => _dailyReward.TakeReward(multiplyer);

    /// <summary>
    /// Only the show: the count is multiplied for the label, while the reward itself is asked for
    /// in TakeReward.
    /// </summary>
    void Fly(List<DailyReward.Item> goods, int multiplyer = 1)
    {
        foreach (var item in goods)
        {
            var view = boosterIconPrefab.Copy(Object).Get<InventoryItemView>()!;
            view.Object.Position = dailyRewardItems[_step].Object.Position;
            view.Initialize(item.inventoryObject.itemId, item.count * multiplyer);
            view.PlayDropAnimation();
        }
    }
}
