using System.Text;

namespace Lirra.Game;

public static class StringUtils
{
    /// <summary>Blanks between groups of characters, counted from the right: "1 234 567".</summary>
    public static string CreateGroupedString(string str, int groupSize)
    {
        var grouped = new StringBuilder(str);
        for (var at = str.Length - groupSize; at > 0; at -= groupSize)
            grouped.Insert(at, ' ');
        return grouped.ToString();
    }
}
