using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// Stands in where the platform has no store: says so, takes no money, and lets the player choose how the purchase ends. What was
/// "paid" it keeps on the device until the game has handed it out, as a real one does.
/// </summary>
public sealed class PracticeStore : PlatformStore
{
    const string Key = "PracticeStore";

    /// <summary>Seconds after which somebody agrees to a purchase that had to wait for it.</summary>
    const float Consideration = 20;

    readonly record struct Payment(string Transaction, string Product);

    public override void Open(IReadOnlyList<KelvoStore.IAP> catalogue) => MechanicsAssistant.main.StartRoutine(Connect([.. catalogue]));

    /// <summary>A frame later: all features are there to hear it.</summary>
    IEnumerator Connect(KelvoStore.IAP[] catalogue)
    {
        yield return null;
        Ready([.. catalogue.Select(product => new Product(product.id, PriceIn(Device.Country, (decimal)product.usdPrice, out var currency), (decimal)product.usdPrice, currency))]);
        foreach (var payment in Payments)
            Answered(new(Result.Completed, payment.Product, payment.Transaction));
    }

    /// <summary>The same number everywhere, written as the player is used to.</summary>
    public static string PriceIn(string country, decimal amount, out string currency)
    {
        var number = amount.ToString(amount == decimal.Truncate(amount) ? "0" : "0.00", CultureInfo.InvariantCulture);
        string sign;
        (currency, sign) = country.ToUpperInvariant() switch
        {
            "DE" or "AT" or "FR" or "ES" or "IT" or "NL" or "BE" or "PT" or "FI" or "IE" or "GR" => ("EUR", "€"),
            "RU" => ("RUB", "₽"),
            "GB" => ("GBP", "£"),
            _ => ("USD", "$"),
        };
        return currency is "EUR" or "RUB" ? $"{number.Replace('.', ',')} {sign}" : sign + number;
    }

    public override void Buy(KelvoStore.IAP product) => PracticeStorePopup.Show(product, ending => End(product.id, ending));

    void End(string product, PracticeStorePopup.Ending ending)
    {
        if (ending is PracticeStorePopup.Ending.Cancel or PracticeStorePopup.Ending.Fail)
        {
            Answered(new(ending == PracticeStorePopup.Ending.Cancel ? Result.Cancelled : Result.Failed, product));
            return;
        }
        var payment = new Payment(Guid.NewGuid().ToString("N"), product);
        Payments = [.. Payments, payment];
        switch (ending)
        {
            case PracticeStorePopup.Ending.Pay:
                Answered(new(Result.Completed, product, payment.Transaction));
                break;
            case PracticeStorePopup.Ending.Wait:
                Answered(new(Result.Pending, product, payment.Transaction));
                MechanicsAssistant.main.StartRoutine(Agree(payment));
                break;
            default:                                            // paid, but the game hears of it only after its next start
                Answered(new(Result.Failed, product));
                break;
        }
    }

    IEnumerator Agree(Payment payment)
    {
        yield return Wait.Seconds(Consideration);
        Answered(new(Result.Completed, payment.Product, payment.Transaction));
    }

    public override void Finish(string transaction) => Payments = [.. Payments.Where(payment => payment.Transaction != transaction)];

    /// <summary>Not handed out yet.</summary>
    static Payment[] Payments
    {
        get => [.. Preferences.GetText(Key).Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static text => text.Split('=')).Select(static part => new Payment(part[0], part[1]))];
        set
        {
            Preferences.SetText(Key, string.Join(' ', value.Select(static payment => $"{payment.Transaction}={payment.Product}")));
            Preferences.Save();
        }
    }
}
