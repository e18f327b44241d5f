using System.Globalization;

namespace Lirra.Game;

/// <summary>The shop's page. Its lots stand in two lists, one for each way of holding the screen.</summary>
public sealed class Store : Component, IKelvoStoreListener
{
    /// <summary>Dims the shelves behind the window that asks before something is bought for gold.</summary>
    public GameObject? dusk;

    /// <summary>What the player has to spend. Such a window has its own.</summary>
    public GameObject? purse;

    /// <summary>With the gold that is missing.</summary>
    public LocalizedString notEnough;

    CPanel? _panel;

    static KelvoStore Catalogue => MechanicsAssistant.main.store;

    /// <param name="sourceType">what sent the player here, for the statistics of sales</param>
    /// <param name="missing">gold that was short; who is in the shop already is led to the lots that have some</param>
    public static void ShowStore(string sourceType, long missing = 0)
    {
        LotView.SourceType = sourceType;
        var pages = UIAssistant.main;
        var isHere = pages.IsPageActive(PageType.Store);
        var isBehind = IsAsked(pages.GetCurrentPage()) && pages.GetPreviousPage() == PageType.Store;
        if (isBehind)
            pages.ShowPreviousPage();                           // from the window that asks, back to the shelves
        else
            pages.ShowPage(PageType.Store);
        if (isHere || isBehind)
            pages.GetPageComponent<Store>(PageType.Store)?.LeadToGold(missing);
    }

    /// <summary>Whether the page asks before something is bought for gold.</summary>
    static bool IsAsked(PageType page) => page is PageType.BuyItem or PageType.BuyItemM3;

    void LeadToGold(long missing)
    {
        GetBelow<StoreOrientation>()?.ShowGold();
        if (purse is not { IsActiveInTree: true } || missing <= 0)
            return;
        var sum = StringUtils.CreateGroupedString(missing.ToString(CultureInfo.InvariantCulture), 3);
        HintUI.ShowHint(new(purse.GetBelow<Label>()!.Object, notEnough.Format(sum), HintUI.Side.Top));
    }

    public void Show(string sourceType) => ShowStore(sourceType);

    protected override void OnCreate() => _panel = GetAbove<CPanel>();

    protected override void OnEnable()
    {
        Catalogue.AddListener(this);
        UIAssistant.onShowPage += OnShowPage;
        _panel.OrNone()?.OnBeginHide += HideStore;
    }

    protected override void OnDisable()
    {
        StoreOrientation.IsShortList = true;
        dusk.OrNone()?.IsActive = false;
        UIAssistant.onShowPage -= OnShowPage;
        _panel.OrNone()?.OnBeginHide -= HideStore;
        MechanicsAssistant.main.OrNone()?.store.RemoveListener(this);
    }

    void OnShowPage(PageType page)
    {
        var isAsked = IsAsked(page);
        if (isAsked && UIAssistant.main.GetPreviousPage() != PageType.Store)
        {
            Leave();
            return;
        }
        Dim(isAsked);
        purse.OrNone()?.IsActive = !isAsked;
    }

    /// <summary>It grows light as the window goes.</summary>
    void Dim(bool isAsked)
    {
        if (!dusk.Exists() || !isAsked && !dusk.IsActive)
            return;
        dusk.IsActive = true;
        dusk.Get<ClipPlayer>()?.Play(isAsked ? "FaderShow" : "DuskEnds");
    }

    /// <summary>Back to such a window that had led here: it stands on the map or in a level, not in the shop.</summary>
    void Leave()
    {
        if (!_panel.Exists())
            return;
        AudioAssistant.main.Skip(_panel.sfxHide);
        _panel.SetVisible(false, immediate: false);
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
