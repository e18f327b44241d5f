namespace Lirra.Game;

public interface IKelvoStoreListener
{
    /// <summary>Prices are known.</summary>
    void OnStoreInitialized();

    /// <summary>A purchase has ended, one way or the other.</summary>
    void OnPurchaseCompleted(bool success, KelvoStore.IAP iap);
}
