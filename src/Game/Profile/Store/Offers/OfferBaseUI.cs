namespace Lirra.Game;

/// <summary>The window of an offer: its title changes with the offer's state, and its time runs.</summary>
public abstract class OfferBaseUI : Component
{
    /// <summary>Of the offer whose window is open, or was the last.</summary>
    public static OfferParameters offerParameters { get; set; } = new();

    /// <param name="isMissclickClose">a tap beside the window closes it</param>
    internal static void Show(OfferParameters parameters, bool isMissclickClose)
        => Windows.Show(parameters.pageType, new Opening(parameters, isMissclickClose));

    sealed record Opening(OfferParameters Parameters, bool IsMissclickClose);

    /// <summary>Whether the offer's own window is in front: several offers may share a page.</summary>
    internal static bool IsShown(OfferParameters parameters)
        => UIAssistant.main.IsPageActive(parameters.pageType) && Windows.Arguments<Opening>(parameters.pageType)?.Parameters == parameters;

    /// <summary>Off when there is nothing left to buy.</summary>
    public Button? buy;

    protected static Activity Scheduler => MechanicsAssistant.main.activity;
    protected static Offers Offers => MechanicsAssistant.main.offers;
    protected static ActivityParameters Activity => offerParameters.activityParameters;
    protected static KelvoStore.IAP? Product => MechanicsAssistant.main.store.GetIAPByID(offerParameters.priceInappId);

    protected override void OnEnable()
    {
        if (Windows.Arguments<Opening>(Enum.Parse<PageType>(Object.Name)) is { } opening)
        {
            offerParameters = opening.Parameters;
            if (opening.IsMissclickClose)
                FadeOutFrame.ResetShowPreviousPageFlag();
            else
                FadeOutFrame.IgnorePreviousPageFlag();
        }
        Scheduler.OnStateChangedEvent += OnStateChanged;
        Scheduler.OnTimerUpdatedEvent += OnTimerUpdated;
        RefreshSale();
    }

    protected override void OnDisable()
    {
        if (MechanicsAssistant.main == null)
            return;
        Scheduler.OnStateChangedEvent -= OnStateChanged;
        Scheduler.OnTimerUpdatedEvent -= OnTimerUpdated;
    }

    void OnStateChanged(IActivity activity)
    {
        if (activity.Parameters.id != Activity.id)
            return;
        Refresh();
        RefreshSale();
    }

    void RefreshSale() => buy.OrNone()?.Interactable = Offers.FindEntity(offerParameters.Guid) is { IsForSale: true };

    void OnTimerUpdated(IActivity activity)
    {
        if (activity.Parameters.id == Activity.id)
            RefreshTime(TimeLeft);
    }

    /// <summary>Everything, after the offer's state has changed.</summary>
    protected abstract void Refresh();

    protected abstract void RefreshTime(TimeSpan left);

    /// <summary>The letters come when the window has nearly come, and in a hurry when the offer ends: the second animation.</summary>
    protected static void AnimateTitle(Label title)
        => title.PlayAnimation(Offers.FindOfferState(offerParameters.Guid) is ActivityState.Finishing or ActivityState.Completed ? 1 : 0, delay: 0.2f);

    protected static TimeSpan TimeLeft => TimeSpan.FromSeconds(Math.Max(0, Offers.FindOfferDuration(offerParameters.Guid)));

    protected static string Price(out string original)
    {
        original = "";
        if (Product is not { } product)
            return "";
        var text = Offers.GetLocalizedPriceString(product, out var price);
        original = Offers.GetOriginalPriceString(text, price, offerParameters.salePercent);
        return text;
    }

    protected static string Discount => $"{offerParameters.salePercent}%";

    /// <summary>Minutes in words.</summary>
    protected static string Duration(long minutes) => TimeFormatter.FormatTimeSpan(TimeSpan.FromMinutes(minutes), addSecond: true, withDeclension: true);

    public void OnButtonBuy() => Offers.ProcessOffer(offerParameters.Guid);
}
