namespace Lirra.Game;

/// <summary>One offer on the shop's page: a card with a picture, what is in it, and its price.</summary>
public abstract class LotView : Component
{
    /// <summary>How the count of an item is shown, and where.</summary>
    public sealed class PurchaseElementData
    {
        public Inventory itemType;
        public PurchaseElement? prefab;
        public GameObject? instanceParent;
    }

    /// <summary>What sent the player to the shop this time.</summary>
    public static string SourceType { get; set; } = "";

    public GameObject? uiIconHolder;
    public Label? priceText;

    /// <summary>A light that runs over the card.</summary>
    public ClipPlayer? glintEffect;

    public List<PurchaseElementData> purchaseElementsSettings = [];

    protected readonly Dictionary<Inventory, PurchaseElement> purchaceElements = [];
    LotCell? _cell;
    CanvasGroupAlphaToGraphicAlpha? _alphaHandler;

    public LotCell Cell => _cell ??= Get<LotCell>()!;

    /// <summary>Left out of the short list.</summary>
    public abstract bool Collapsing { get; }

    public abstract void Refresh();

    /// <summary>The card goes.</summary>
    public virtual void OnHide() { }

    /// <summary>The card comes.</summary>
    public virtual void OnShow() { }

    protected override void OnEnable() => glintEffect?.Stop();

    public void EnableAlphaHandler() => SetAlphaHandler(true);
    public void DisableAlphaHandler() => SetAlphaHandler(false);

    void SetAlphaHandler(bool enabled) => (_alphaHandler ??= GetBelow<CanvasGroupAlphaToGraphicAlpha>())?.Enabled = enabled;

    protected void ClearElements()
    {
        purchaceElements.Clear();
        foreach (var setting in purchaseElementsSettings)
            setting.instanceParent?.DestroyChilds();
    }

    /// <summary>Shows the count of everything in the reward for which there is a setting.</summary>
    protected void ShowElements(Reward reward)
    {
        foreach (var element in reward)
        {
            if (!Enum.TryParse<Inventory>(element.itemId, out var item)
                || purchaseElementsSettings.Find(setting => setting.itemType == item) is not { prefab: { } prefab, instanceParent: { } parent })
                continue;
            var view = purchaceElements[item] = prefab.Object.Copy(parent).Get<PurchaseElement>()!;
            view.SetCount(element.count, InventoryObject.Find(element.itemId) is { unlimited: true });
        }
    }

    /// <returns>the new content, if any</returns>
    protected static GameObject? Fill(GameObject? holder, GameObject? prefab)
    {
        if (!holder.Exists())
            return null;
        holder.DestroyChilds();
        return prefab?.Copy(holder);
    }
}
