namespace Lirra.Game;

/// <summary>The shop's page. Its lots stand in two lists, one for each way of holding the screen.</summary>
public sealed class Store : Component, IKelvoStoreListener
{
    CPanel? _panel;

    static KelvoStore Catalogue => MechanicsAssistant.main.store;

    /// <param name="sourceType">what sent the player here, for the statistics of sales</param>
    public static void ShowStore(string sourceType)
    {
        LotView.SourceType = sourceType;
        UIAssistant.main.ShowPage(PageType.Store);
    }

    public void Show(string sourceType) => ShowStore(sourceType);

    protected override void OnCreate() => _panel = GetAbove<CPanel>();

    protected override void OnEnable()
    {
        Catalogue.AddListener(this);
        _panel.OrNone()?.OnBeginHide += HideStore;
    }

    protected override void OnDisable()
    {
        StoreOrientation.IsShortList = true;
        _panel.OrNone()?.OnBeginHide -= HideStore;
        MechanicsAssistant.main.OrNone()?.store.RemoveListener(this);
    }

    public void OnStoreInitialized()
    {
        foreach (var list in Object.GetAllBelow<StoreOrientation>(inactive: true))
            list.InitializeLots();
    }

    /// <summary>The goods come through the reward's window.</summary>
    public void OnPurchaseCompleted(bool success, KelvoStore.IAP iap) { }

    public void HideStore() => GetBelow<StoreOrientation>()?.HideAll();
}
