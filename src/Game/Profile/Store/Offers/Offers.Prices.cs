using System.Globalization;
using System.Text;

namespace Lirra.Game;

public sealed partial class Offers
{
    /// <summary>The product's price as the player reads it.</summary>
    public static string GetLocalizedPriceString(KelvoStore.IAP product, out float price)
    {
        (var text, price) = MechanicsAssistant.main.store.PriceOf(product);
        return text == "" ? "N/A" : text;
    }

    /// <summary>What it costs without the discount, written as the price that is asked.</summary>
    public static string GetOriginalPriceString(string currentText, float currentPrice, int salePercent)
    {
        var from = currentText.AsSpan().IndexOfAnyInRange('0', '9');
        if (from < 0)
            return currentText;
        var to = currentText.AsSpan().LastIndexOfAnyInRange('0', '9') + 1;
        var number = currentText[from..to];
        var full = (decimal)currentPrice * 100 / (100 - Math.Clamp(salePercent, 0, 99));
        return currentText[..from] + WriteLike(number, full) + currentText[to..];
    }

    /// <summary>With the same signs between thousands and before the decimals, and as many decimals.</summary>
    static string WriteLike(string example, decimal number)
    {
        // Three digits behind the last sign are thousands: no currency's prices end in three decimals here.
        var last = example.LastIndexOfAny(['.', ',', '\'', '’', '·']);
        var decimals = last < 0 || example.Length - last - 1 >= 3 ? 0 : example.Length - last - 1;
        var whole = decimals > 0 ? example[..last] : example;
        var between = whole.FirstOrDefault(static letter => !char.IsAsciiDigit(letter));

        var digits = Math.Round(number, decimals, MidpointRounding.AwayFromZero).ToString($"F{decimals}", CultureInfo.InvariantCulture);
        var units = decimals > 0 ? digits[..^(decimals + 1)] : digits;
        var text = new StringBuilder(units);
        if (between != 0)
            for (var at = units.Length - 3; at > 0; at -= 3)
                text.Insert(at, between);
        if (decimals > 0)
            text.Append(example[last]).Append(digits[^decimals..]);
        return text.ToString();
    }
}
