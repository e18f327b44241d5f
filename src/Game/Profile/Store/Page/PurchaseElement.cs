using System.Globalization;

namespace Lirra.Game;

/// <summary>How much of an item a lot holds.</summary>
public sealed class PurchaseElement : Component
{
    public Label? countText;
    public Image? image;

    /// <summary>"x3", not "3".</summary>
    public bool preX;

    /// <summary>Blanks between the thousands.</summary>
    public bool splitCount;

    /// <param name="unlim">the count is a time, in minutes</param>
    public void SetCount(long count, bool unlim)
    {
        if (unlim)
        {
            countText?.Text = TimeFormatter.FormatTimeSpan(TimeSpan.FromMinutes(count), addSecond: false, withDeclension: false);
            return;
        }
        var digits = count.ToString(CultureInfo.InvariantCulture);
        countText?.Text = (preX ? "x" : "") + (splitCount ? StringUtils.CreateGroupedString(digits, 3) : digits);
    }
}
