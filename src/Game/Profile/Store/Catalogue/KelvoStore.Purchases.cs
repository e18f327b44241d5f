namespace Lirra.Game;

// From the player's wish to what the player gets. Each payment is handed out exactly once: the profile remembers it in the same
// save that holds the goods, and only then the platform's store may forget it.
public sealed partial class KelvoStore
{
    const string Memory = "transactions";

    /// <summary>A store tells a payment again for as long as it wasn't told that all is well; it doesn't come back to older ones.</summary>
    const int Remembered = 100;

    static event Action<IAP> completed = static _ => { };

    string _sourceType = "";
    bool _purchasing;
    IAP? wanted;

    /// <summary>Ordered, but somebody has to agree first.</summary>
    readonly HashSet<IAP> waiting = [];

    /// <summary>After the goods are in the profile, and before it is saved.</summary>
    public static event Action<IAP> OnPurchaseCompletedEvent { add => completed += value; remove => completed -= value; }

    /// <summary>The one in which everything is bought. Another can be put in its place before the features start.</summary>
    public static PlatformStore Platform { get; set; } = new PracticeStore();

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>The features that listen are new with each start, too.</summary>
    public override void Awake() => completed = static _ => { };

    public override void Start()
    {
        (Platform.Ready, Platform.Answered) = (OnReady, OnAnswered);
        Platform.Open(iaps);
    }

    void OnReady(IReadOnlyList<PlatformStore.Product> products)
    {
        foreach (var product in products)
            if (GetIAPByID(product.Id) != null)
                marketItemPrices[product.Id] = product;
        Tell(listeners, static listener => listener.OnStoreInitialized());
    }

    /// <param name="sourceType">what brought the player here, for the statistics</param>
    /// <returns>false while another purchase runs</returns>
    public bool PurchaseIAP(IAP iap, string sourceType)
    {
        if (_purchasing)
            return false;
        (_purchasing, _sourceType, wanted) = (true, sourceType, iap);
        UIAssistant.main.ShowPage(PageType.WaitingFrame);
        try
        {
            Platform.Buy(iap);
        }
        catch (Exception error)
        {
            Log.Error(null, error);
            OnAnswered(new(PlatformStore.Result.Failed, iap.id));
        }
        return true;
    }

    /// <summary>For what there is only once: while its payment waits nobody pays for it again.</summary>
    public bool PurchaseOnce(IAP iap, string sourceType)
    {
        if (!waiting.Contains(iap))
            return PurchaseIAP(iap, sourceType);
        Explain(PlatformStore.Result.Pending);
        return false;
    }

    void OnAnswered(PlatformStore.Answer answer)
    {
        var product = GetIAPByID(answer.Product);
        if (product != null && answer.Result == PlatformStore.Result.Pending)
            waiting.Add(product);
        else if (product != null)
            waiting.Remove(product);
        var isWanted = _purchasing && (product == wanted || answer.Product == "");
        if (isWanted)
            UIAssistant.main.Leave(PageType.WaitingFrame);      // back to where the player pressed "buy"
        try
        {
            if (product != null && answer.Result == PlatformStore.Result.Completed)
                HandOut(product, answer.Transaction, isWanted);
            else if (product != null)
                InvokeListeners(false, product);
            else if (answer.Product != "")
                Log.Error($"The store answers for '{answer.Product}', which the game doesn't sell");
        }
        finally
        {
            if (isWanted)
                (_purchasing, _sourceType, wanted) = (false, "", null);
        }
        if (isWanted)
            Explain(answer.Result);
    }

    /// <summary>Who has paid gets the goods, and who changed their mind knows it.</summary>
    static void Explain(PlatformStore.Result result)
    {
        if (result == PlatformStore.Result.Failed)
            WarningPopup.Show(WarningPopup.Message.PaymentRefused, null);
        else if (result == PlatformStore.Result.Pending)
            WarningPopup.Show(WarningPopup.Message.PaymentWaits, null);
    }

    void HandOut(IAP product, string transaction, bool isWanted)
    {
        var known = Profile.GetString(Memory, "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (!known.Contains(transaction))
        {
            Profile.SetString(Memory, string.Join(' ', known.TakeLast(Remembered - 1).Append(transaction)));
            Profile.PurchaseIndex++;
            Profile.PurchaseAmount += product.usdPrice;
            Profile.IsPayableUser = true;
            MechanicsAssistant.main.analytics.SendBusinessEvent(marketItemPrices.GetValueOrDefault(product.id), product, _sourceType, receipt: transaction, signature: "");
            Purchase(product, forcePresent: isWanted || UIAssistant.main.IsPageActive(PageType.Store));
        }
        if (UserProfileUtils.TryWriteProfileOnDevice(Profile))
            Platform.Finish(transaction);
        InvokeListeners(true, product);
    }

    public void Purchase(IAP iap) => Purchase(iap, forcePresent: true);

    /// <param name="forcePresent">the player waits for it, or is in the shop; else what was paid earlier is shown when the map is at rest</param>
    static void Purchase(IAP iap, bool forcePresent)
    {
        ServiceAssistant.main.PushReward(new(iap.reward) { rewardTitleType = RewardPopup.Title.Purchase, SourceType = "purchase", SourceData = iap.id }, forcePresent);
        if (!forcePresent)
            ServiceAssistant.main.ScheduleService();
        Tell(completed.GetInvocationList(), listener => ((Action<IAP>)listener)(iap));
    }
}
