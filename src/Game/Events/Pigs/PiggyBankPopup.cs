/*
 * Reads the pig's gold and limits afresh on every opening and passes them to the slider, the texts
 * and the buttons. The two pigs are spawned only when the level differs from _currentLvl, and are
 * kept for later openings of the same level. That field also guards the purchase, so a press on
 * the button can only buy the pig that was on show.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>The pig that is being fed, the next one asleep behind it, and the button that breaks it.</summary>
public sealed class PiggyBankPopup : Component
{
    public sealed class Localizations
    {
        public LocalizedString fill, almostFull, full, fillDescr, almostFullDescr, fullDescr;
    }

    /// <summary>The pig's size on the table.</summary>
    const float Size = 0.875f;

    public Label title = null!, fillText = null!, description = null!;
    public Localizations localizations = new();
    public GameObject currentHolder = null!, nextHolder = null!;
    public PiggyBankSlider slider = null!;

    /// <summary>Over the pig that is being fed: it has something to say about itself.</summary>
    public HintButton joke = null!;

    /// <summary>One of the two is shown; the second tells what is missing.</summary>
    public Button buyButton = null!, notEnoughButton = null!;

    PiggyBankUI? _current;
    /// <summary>
    /// The level whose pigs stand in the holders; -1 until the first opening, which therefore
    /// spawns them.
    /// </summary>
    int _currentLvl = -1;

    /// <summary>
    /// Null when the store has no product for the pig's id; callers then do without its name and
    /// price.
    /// </summary>
    static KelvoStore.IAP? Product(Safe pig) => MechanicsAssistant.main.store.GetIAPByID(pig.GetIAPid());

    static Safe? Pig => MechanicsAssistant.main.safes.GetSafe(SafeType.PiggyBank);

    public static void Show() => UIAssistant.main.ShowPage(PageType.PiggyBankPopup);
    public static void Hide() => UIAssistant.main.Leave(PageType.PiggyBankPopup);

    protected override void OnEnable()
    {
        // Without a safe or limits for gold, the page keeps whatever it showed before.
        if (Pig is not { } pig || pig.GetContentData(Inventory.gold) is not { } limits)
            return;
        var gold = pig.GetResourceCount(Inventory.gold);
        slider.SetMaxValue(limits.capacity);
        slider.SetIntermediateValue(limits.lowerBound);
        if (_currentLvl != pig.CurrentLevel)
        {
            _currentLvl = pig.CurrentLevel;
            // A new pig fills from empty, not from where the last one stood. On the same level the
            // slider keeps its value and moves on from there.
            slider.SetValue(0, animate: false);
            SpawnPigs(pig);
        }
        slider.SetValue(gold, animate: true);
        _current?.SetGoldCounter(gold);
        _current?.Animate(PiggyBankUI.AnimationType.CurrentPig);
        nextHolder.GetBelow<PiggyBankUI>()?.Animate(PiggyBankUI.AnimationType.NextPig);
        ShowTexts(pig, gold, limits.lowerBound);
        ShowButtons(pig, gold, limits.lowerBound);
    }

    void SpawnPigs(Safe pig)
    {
        currentHolder.DestroyChilds();
        nextHolder.DestroyChilds();
        _current = pig.GetMainPrefab()?.Copy(currentHolder).Get<PiggyBankUI>();
        _current?.SetPigNumber(pig.CurrentLevel);
        _current?.SetSizeCoefficient(Size);
        // Without a product, the title and the joke keep their former texts.
        if (Product(pig) is { } product)
        {
            var name = title.Get<DinaLabel>()!;
            name.key = product.localization_name;
            name.UpdateLabel();
            joke.message = new(product.localization_description);
        }
        // Where the next level has no prefab, the holder behind stays empty.
        if (pig.GetMainPrefab(pig.CurrentLevel + 1)?.Copy(nextHolder).Get<PiggyBankUI>() is not { } next)
            return;
        next.SetPigNumber(pig.CurrentLevel + 1);
        next.DisableGoldCounter();
    }

    void ShowTexts(Safe pig, long gold, int lowerBound)
    {
        title.PlayAnimation();
        // Fullness is tested first, since a full pig would normally reach the lower bound as well.
        // With a bound of 500, 300 gold gives the fill texts, and 500 gives the almost full ones
        // unless the pig is full.
        var (state, text) = pig.IsFull() ? (localizations.full, localizations.fullDescr)
            : gold >= lowerBound ? (localizations.almostFull, localizations.almostFullDescr)
            : (localizations.fill, localizations.fillDescr);
        fillText.Text = state.GetLocalizedString();
        description.Text = text.Format(lowerBound.ToString(CultureInfo.InvariantCulture));
        // Only a full pig gets the extra animation and the sound, on each opening.
        if (!pig.IsFull())
            return;
        fillText.PlayAnimation();
        AudioAssistant.main.Shot("PigFull");
    }

    void ShowButtons(Safe pig, long gold, int lowerBound)
    {
        var price = Product(pig) is { } product ? Offers.GetLocalizedPriceString(product, out _) : "N/A";
        // Reaching the bound exactly is enough. The price goes on whichever button is shown, so it
        // can be read before the pig can be bought.
        var canBuy = gold >= lowerBound;
        buyButton.Object.IsActive = canBuy;
        notEnoughButton.Object.IsActive = !canBuy;
        (canBuy ? buyButton : notEnoughButton).Object.GetBelow<Label>()!.Text = price;
        notEnoughButton.Get<HintButton>()?.SetFormatArgs([lowerBound.ToString(CultureInfo.InvariantCulture)]);
    }

    public void OnButtonBuy()
    {
        // The page is left in either case, even when the level has changed and nothing is bought.
        Hide();
        if (Pig is { } pig && pig.CurrentLevel == _currentLvl)  // else an earlier payment has broken it behind the window
            pig.TryPurchase();
    }

    public void OnButtonClose() => Hide();
    public void OnInfoButtonPressed() => UIAssistant.main.ShowPage(PageType.PiggyBankInfoPopup);
}
