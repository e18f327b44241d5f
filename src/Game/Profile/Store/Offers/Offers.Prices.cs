using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Lirra.Game;

public sealed partial class Offers
{
    /// <summary>The product's price as the player reads it.</summary>
    public static string GetLocalizedPriceString(KelvoStore.IAP product, out float price)
    {
        (var text, price) = MechanicsAssistant.main.store.PriceOf(product);
        return text == "" ? "N/A" : text;
    }

    [GeneratedRegex("[0-9](.*[0-9])?")]
    private static partial Regex Number { get; }

    /// <summary>What it costs without the discount, written as the price that is asked.</summary>
    public static string GetOriginalPriceString(string currentText, float currentPrice, int salePercent)
    {
        var price = (decimal)currentPrice;
        return Number.Replace(currentText, number => WriteLike(number.Value, price, price * 100 / (100 - Math.Clamp(salePercent, 0, 99))), count: 1);
    }

    /// <summary>With the same signs between thousands and before the decimals, and as many decimals.</summary>
    /// <param name="example">how the price is written</param>
    static string WriteLike(string example, decimal price, decimal number)
    {
        var last = example.AsSpan().LastIndexOfAnyExceptInRange('0', '9');
        var decimals = last < 0 ? 0 : example.Length - 1 - last;
        // "1.500" is one and a half dinars or fifteen hundred dong: the price tells.
        var whole = decimal.Parse(string.Concat(example.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture);
        if (Math.Abs(whole - price) < Math.Abs(whole / (decimal)Math.Pow(10, decimals) - price))
            decimals = 0;
        var between = (decimals > 0 ? example[..last] : example).FirstOrDefault(static letter => !char.IsAsciiDigit(letter));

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
