using System.Globalization;

namespace Lirra.Game;

public sealed partial class Analytics
{
    /// <summary>What stays when the platform's store has taken its part.</summary>
    const decimal OwnShare = 0.7m;

    /// <summary>A payment has come through; what was bought is handed out after this.</summary>
    /// <param name="product">what the platform's store says of it, if it knows it</param>
    /// <param name="sourceType">what brought the player to the shop</param>
    public void SendBusinessEvent(PlatformStore.Product? product, KelvoStore.IAP iap, string sourceType, string receipt, string signature)
    {
        var (currency, amount) = product == null ? ("USD", (decimal)iap.usdPrice) : (product.Currency, product.Amount);
        Service?.Track("af_purchase", ("af_currency", currency), ("af_revenue", (amount * OwnShare).ToString(CultureInfo.InvariantCulture)), ("af_quantity", "1"),
            ("af_customer_user_id", Service.TakesIds ? KelvoDesk.SupportId : ""));
        Put(new AWSEvent.BusinessData
        {
            currency = currency,
            amount = (float)amount,
            usd_amount = iap.usdPrice,
            item_type = sourceType,
            item_id = iap.id,
            cart_type = iap.cartType,
            receipt = receipt,
            index = Profile.PurchaseIndex,
            inventory = GetAwsInventory(0),
        });
    }
}
