/*
 * Lets the player break a bought pig and collect what was in it. Show wraps the reward in a Gift
 * and passes it on with the level; OnEnable clears the page and starts BreakRoutine, which waits
 * until OnTriggerTapped sets _tapped. Then the pig explodes, the goods are laid out and the
 * collect button appears. OnButtonCollect takes the gift, leaves the page and sends the views off.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>The bought pig: a tap breaks it, and its gold flies to the counter.</summary>
public sealed class PiggyBankUpgradePopup : Component
{
    public sealed class Texts
    {
        public Label titleText = null!, tapItText = null!, coinsReceivedText = null!;
    }

    public sealed class Localizations
    {
        public LocalizedString thePiggyIsYours, tapIt, congratsTitle, receivedNCoins;
    }

    sealed record Broken(Gift Gift, int Level);

    /// <summary>Of the invitation's letters.</summary>
    const int TextComes = 0, TextGoes = 1;

    public Texts texts = new();
    public Localizations localizations = new();
    public GameObject piggyHolder = null!, goldHolder = null!;
    public ClipPlayer piggyAnimation = null!;
    [AnimationsList(nameof(piggyAnimation))] public string showPiggyAnimation = "";
    public Button collectButton = null!;
    [AnimationsList(nameof(collectButton))] public string buttonShowAnimation = "";
    public Button tapTrigger = null!;
    [SoundList(SoundType.SoundEffect)] public string explosionSound = "";

    /// <summary>Shards and coins.</summary>
    public ParticleView? explosion;

    public GameObject itemViewPrefab = null!;

    bool _tapped;

    /// <param name="content">is the player's already</param>
    /// <returns>ends when the player has left the page</returns>
    public static Routine Show(Reward content, int upgradedFromLvl)
    {
        var gift = new Gift(content);
        return Windows.Show(PageType.PiggyBankUpgradePopup, new Broken(gift, upgradedFromLvl), gift.Release);
    }

    public static void Hide() => UIAssistant.main.Leave(PageType.PiggyBankUpgradePopup);

    static Broken? Shown => Windows.Arguments<Broken>(PageType.PiggyBankUpgradePopup);

    protected override void OnEnable()
    {
        collectButton.Object.IsActive = false;
        // A tap left over from an earlier showing would let BreakRoutine run straight past its
        // wait.
        tapTrigger.Interactable = _tapped = false;
        texts.titleText.Text = texts.tapItText.Text = texts.coinsReceivedText.Text = "";
        piggyHolder.DestroyChilds();
        goldHolder.DestroyChilds();
        if (Shown is { } broken)
            StartRoutine(BreakRoutine(broken));
    }

    IEnumerator BreakRoutine(Broken broken)
    {
        Say(texts.titleText, localizations.thePiggyIsYours.GetLocalizedString());
        // The level comes with the argument, because the safe's own level may have moved on
        // through GoOn by now. Without a safe or a prefab pig is null, and the scene runs on
        // without it.
        var pig = MechanicsAssistant.main.safes.GetSafe(SafeType.PiggyBank)?.GetMainPrefab(broken.Level)?.Copy(piggyHolder).Get<PiggyBankUI>();
        pig?.DisableGoldCounter();
        pig?.DisablePigNumber();
        piggyAnimation.Play(showPiggyAnimation);
        pig?.Animate(PiggyBankUI.AnimationType.Idle);
        while (piggyAnimation.IsPlaying)
            yield return null;
        Say(texts.tapItText, localizations.tapIt.GetLocalizedString());
        yield return Wait.Seconds(0.1f);
        tapTrigger.Interactable = true;
        // Has no time limit: the pig stays whole until OnTriggerTapped, the one place that sets
        // the flag to true.
        while (!_tapped)
            yield return null;
        Say(texts.titleText, localizations.congratsTitle.GetLocalizedString());
        texts.tapItText.PlayAnimation(TextGoes);
        pig?.Animate(PiggyBankUI.AnimationType.Explode);
        yield return Wait.Seconds(0.53f);
        if (explosion is not null)
        {
            // Shards take the colour of this pig's china, or white when there is no pig.
            explosion.Own = pig?.china ?? Color.White;
            explosion.Play();
        }
        foreach (var element in broken.Gift.Goods)
        {
            var view = itemViewPrefab.Copy(goldHolder).Get<InventoryItemView>()!;
            view.Initialize(element);
            view.ShowAnimation();
            // The words below say how many.
            foreach (var text in view.Object.GetAllBelow<Label>())
                text.Object.IsActive = false;
        }
        // Together with the 0.53 above, the sum and the button come one second after the pig
        // begins to explode.
        yield return Wait.Seconds(0.47f);
        texts.tapItText.Text = "";
        // Adds up the counts of all goods, as their own labels are hidden: entries of 300 and 50
        // read as 350.
        Say(texts.coinsReceivedText, localizations.receivedNCoins.Format(broken.Gift.Goods.Sum(one => one.count).ToString(CultureInfo.InvariantCulture)));
        collectButton.Object.IsActive = true;
        collectButton.Get<ClipPlayer>()?.Play(buttonShowAnimation);
    }

    static void Say(Label label, string text)
    {
        label.Text = text;
        label.PlayAnimation(TextComes);
    }

    public void OnTriggerTapped()
    {
        // Only the first tap counts, so the sound is played once for each showing.
        if (_tapped)
            return;
        _tapped = true;
        tapTrigger.Interactable = false;
        AudioAssistant.main.Shot(explosionSound);
    }

    public void OnButtonCollect()
    {
        // Without an argument, or when Take returns false, the page stays and no view flies.
        if (Shown is not { Gift: var gift } || !gift.Take())
            return;
        Hide();
        // The views are gathered in an array first, so the loop doesn't depend on goldHolder
        // keeping its children while the drops start.
        foreach (var view in goldHolder.GetAllBelow<InventoryItemView>().ToArray())
            view.PlayDropAnimation();
    }
}
