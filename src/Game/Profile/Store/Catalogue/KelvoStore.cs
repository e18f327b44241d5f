using System.Globalization;

namespace Lirra.Game;

/// <summary>What can be bought for money: the catalogue and its prices.</summary>
public sealed partial class KelvoStore : IMechanic
{
    public List<IAP> iaps = [];

    /// <summary>Whose lot is marked.</summary>
    public string bestseller = "", profitable = "";

    readonly List<IKelvoStoreListener> listeners = [];

    /// <summary>What the platform's store knows, by the product's id; empty until it is ready.</summary>
    public Dictionary<string, PlatformStore.Product> marketItemPrices { get; } = [];

    public IAP? GetIAPByID(string id) => iaps.Find(product => product.id == id);
    public IAP? FindIAPById(string id) => GetIAPByID(id);
    public IAP? FindIAPBySku(string sku) => iaps.Find(product => product.skuAndroid == sku);

    /// <summary>The price as the player reads it, and as a number.</summary>
    public (string Text, float Amount) PriceOf(IAP product)
    {
        var (text, amount) = marketItemPrices.TryGetValue(product.id, out var known)
            ? (known.Price, (float)known.Amount)
            : ("$ " + product.usdPrice.ToString(CultureInfo.InvariantCulture), product.usdPrice);
        return (string.Concat(text.Where(static letter => !char.IsWhiteSpace(letter))), amount);
    }

    public void AddListener(IKelvoStoreListener listener)
    {
        if (!listeners.Contains(listener))
            listeners.Add(listener);
    }

    public void RemoveListener(IKelvoStoreListener listener) => listeners.Remove(listener);

    public void InvokeListeners(bool success, IAP iap) => Tell(listeners, listener => listener.OnPurchaseCompleted(success, iap));

    /// <summary>One who fails keeps nobody from hearing it.</summary>
    static void Tell<T>(IEnumerable<T> listeners, Action<T> what)
    {
        foreach (var listener in listeners.ToArray())
            try
            {
                what(listener);
            }
            catch (Exception error)
            {
                Log.Error(listener as Component, error);
            }
    }
}
