namespace Lirra.Game;

/// <summary>The shop's lots, laid out for one way of holding the screen: a short list first, and all of them after "more".</summary>
public sealed partial class StoreOrientation : Component
{
    public enum Orientation { Landscape = 0, Portrait = 1 }

    /// <summary>Shared by both lists: who turns the screen sees as much as before.</summary>
    public static bool IsShortList { get; set; } = true;

    public Orientation orientation;
    public ScrollView? scrollRect;

    /// <summary>For products of one thing, for packs of several, and for the gift of the day.</summary>
    public PaidLotView? lotSimple, lotComplex;
    public FreeLotView? freeLotPrefab;
    public LotCell? morePrefab;

    public GameObject packsContainer = null!, itemsContainer = null!;

    /// <summary>What costs gold: these cards come and go with the lots.</summary>
    public GameObject? goldContainer;

    /// <summary>Seconds before the first light runs over the cards.</summary>
    public float glintDelay = 5;

    readonly List<PaidLotView> _lotsSimple = [], _lotsComplex = [];

    /// <summary>Everything but "more", as it is seen.</summary>
    List<LotCell> _cells = [];
    LotCell? _more;
    FreeLotView? _freeLot;
    Routine? _glintRoutine;

    IEnumerable<LotCell> ForGold => goldContainer.OrNone()?.GetAllBelow<LotCell>() ?? [];
    static KelvoStore Catalogue => MechanicsAssistant.main.store;
    static bool FreeLotAvailable => MechanicsAssistant.main.freeDailyLot.IsAvailable();

    protected override void OnCreate()
    {
        InitializeLots();
        EventsAssistant.main.Event.LanguageChanged.Add(OnLanguageChanged);
    }

    protected override void OnDestroy() => EventsAssistant.main?.Event.LanguageChanged.Remove(OnLanguageChanged);

    /// <summary>Lots outlive the page, and write their words only when they are refreshed.</summary>
    void OnLanguageChanged()
    {
        InitializeLots();
        _freeLot.OrNone()?.Refresh();
    }

    protected override void OnEnable()
    {
        RefreshFreeLot();
        GlintWave(glintDelay);
        if (IsShortList)
            ShowShortList();
        else
            StartRoutine(ShowAllRoutine());
    }

    /// <summary>Makes a lot for each product that lacks one, and brings the others up to date.</summary>
    public void InitializeLots()
    {
        foreach (var product in Catalogue.iaps)
        {
            if (product.type != KelvoStore.IAPType.Bank)
                continue;
            var lot = _lotsSimple.Find(IsOfProduct) ?? _lotsComplex.Find(IsOfProduct);
            if (lot != null)
                lot.Refresh();
            else
                lot = CreateIAPInPlace(product.id);
            if (product.collapsing && IsShortList)              // the full list shows them; prices may come while it is open
                lot?.Object.IsActive = false;

            bool IsOfProduct(PaidLotView other) => other.IAP?.id == product.id;
        }
        _cells = [.. _lotsComplex.Concat(_lotsSimple).Select(static lot => lot.Cell)];
        if (_freeLot.Exists())
            _cells.Insert(0, _freeLot.Cell);
        if (_more == null && (_more = CreateMoreInPlace()) != null)
            _more.GetBelow<Button>()?.onClick.Add(OnButtonMore);
    }

    public PaidLotView? CreateIAPInPlace(string id)
    {
        if (Catalogue.GetIAPByID(id) is not { } product)
            return null;
        var isPack = RewardUtils.Count(product.reward) >= 2;
        if ((isPack ? lotComplex : lotSimple) is not { } template)
            return null;
        var lot = template.Object.Copy(isPack ? packsContainer : itemsContainer).Get<PaidLotView>()!;
        (isPack ? _lotsComplex : _lotsSimple).Add(lot);
        lot.SetLot(product);
        return lot;
    }

    public LotCell? CreateMoreInPlace() => morePrefab?.Object.Copy(itemsContainer).Get<LotCell>();

    // The gift of the day

    public void RefreshFreeLot()
    {
        var isShown = _freeLot.Exists();
        if (isShown && !FreeLotAvailable)
            OnFreeLotTaken();
        if (isShown || !FreeLotAvailable || freeLotPrefab == null)
            return;
        _freeLot = freeLotPrefab.Object.Copy(packsContainer).Get<FreeLotView>()!;
        _freeLot.Object.SiblingIndex = 0;
        _freeLot.Refresh();
        _cells.Insert(0, _freeLot.Cell);
        _freeLot.OnTakenEvent += OnFreeLotTaken;
    }

    public void OnFreeLotTaken()
    {
        if (!_freeLot.Exists())
            return;
        _freeLot.OnTakenEvent -= OnFreeLotTaken;
        _cells.Remove(_freeLot.Cell);
        _freeLot.Object.Destroy(IsShortList ? 0 : 2);           // it collapses meanwhile
        _freeLot = null;
        if (IsShortList)
            GivesWay?.Cell.ShowContent(animate: true, 0);
    }

    /// <summary>The pack that leaves its place on the short list to the gift.</summary>
    PaidLotView? GivesWay => _lotsComplex.Find(static pack => !pack.Collapsing);
}
