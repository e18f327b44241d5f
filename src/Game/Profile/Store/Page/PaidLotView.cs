namespace Lirra.Game;

/// <summary>A lot that costs money.</summary>
public abstract class PaidLotView : LotView
{
    /// <summary>Marks the product that is bought most, or gives most.</summary>
    public GameObject? cloudHolder;
    public LotCloud? cloudPrefab;

    /// <summary>Covers the price while something in it can't be used yet.</summary>
    public LotLock? until;

    public KelvoStore.IAP? IAP { get; private set; }

    static KelvoStore Catalogue => MechanicsAssistant.main.store;

    public override bool Collapsing => IAP is { collapsing: true };

    /// <summary>The player may have come farther since the last visit.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        RefreshLock();
    }

    public void SetLot(KelvoStore.IAP iap)
    {
        IAP = iap;
        Refresh();
    }

    public override void Refresh()
    {
        if (IAP is not { } product)
            return;
        Fill(uiIconHolder, product.uiPrefab);
        priceText?.Text = Catalogue.PriceOf(product).Text;
        Fill(cloudHolder, IsProfitable() || IsBestseller() ? cloudPrefab?.Object : null)?.Get<LotCloud>()?.SetType(IsProfitable());
        ClearElements();
        ShowElements(product.reward);
        RefreshLock();
    }

    void RefreshLock() => until?.Refresh(IAP?.reward.Select(static element => element.itemId) ?? []);

    public bool IsProfitable() => IAP != null && IAP.id == Catalogue.profitable;
    public bool IsBestseller() => IAP != null && IAP.id == Catalogue.bestseller;

    public void Purchase()
    {
        if (IAP != null)
            Catalogue.PurchaseIAP(IAP, SourceType);
    }
}

/// <summary>A product of one thing.</summary>
public sealed class LotSimple : PaidLotView;

/// <summary>A pack of several things, with a name.</summary>
public sealed class LotComplex : PaidLotView
{
    public Label? lotNameText;

    protected override void OnEnable()
    {
        base.OnEnable();
        RefreshName();
    }

    public override void Refresh()
    {
        base.Refresh();
        RefreshName();
    }

    public void RefreshName()
    {
        if (IAP != null)
            lotNameText?.Text = LocalizationAssistant.main[IAP.localization_name];
    }
}
