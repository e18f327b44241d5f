namespace Lirra.Game;

/// <summary>The practice store's counter, over everything else: says that no money is taken, and asks how the purchase is to end.</summary>
public sealed class PracticeStorePopup : Component
{
    public enum Ending
    {
        Pay = 0,

        /// <summary>Somebody has to agree first.</summary>
        Wait = 1,

        /// <summary>Paid, but the connection breaks before the game hears of it.</summary>
        Lose = 2,

        Fail = 3,
        Cancel = 4,
    }

    static KelvoStore.IAP? product;
    static Action<Ending>? answer;

    bool isQuitting;

    public Label productText = null!, priceText = null!;

    public static void Show(KelvoStore.IAP iap, Action<Ending> ended)
    {
        (product, answer) = (iap, ended);
        UIAssistant.main.SetPanelVisible(nameof(PracticeStorePopup), visible: true, immediate: false);
    }

    protected override void OnEnable()
    {
        Object.MoveToFront();
        if (product == null)
            return;
        productText.Text = LocalizationAssistant.main[product.localization_name];
        priceText.Text = MechanicsAssistant.main.store.PriceOf(product).Text;
    }

    /// <summary>Whatever takes it from the screen, the game is not to wait for an answer that can't come.</summary>
    protected override void OnDisable()
    {
        if (!isQuitting)
            End(Ending.Cancel);
    }

    protected override void OnQuit() => isQuitting = true;

    public void End(Ending ending)
    {
        if (answer is not { } tell)
            return;
        answer = null;
        UIAssistant.main.SetPanelVisible(nameof(PracticeStorePopup), visible: false, immediate: false);
        tell(ending);
    }
}
