/*
 * Takes in letters from support and turns gifts into rewards. After a login, ProcessMessages pulls
 * the waiting letters one by one, and ProcessMessage decodes each into an entry of the profile's
 * message list. ReadReward works apart from that path, on pairs of item and amount.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Lirra.Game;

// Letters from support: <en>text</en><de>Text</de><inventory>gold:100</inventory>, in Base64.
public sealed partial class KelvoDeskProcessor
{
    /// <summary>
    /// Counted in Base64 characters: 32,768 of them hold about 24 KB of decoded text.
    /// </summary>
    const int LongestMessage = 32 << 10;
    const long MostOfOne = 1_000_000;

    [GeneratedRegex(@"<(.*?)>(.*?)<\/(.*?)>", RegexOptions.Singleline, matchTimeoutMilliseconds: 300)]
    private static partial Regex Parts { get; }

    static void ProcessMessages()
    {
        // The try stands inside the loop, so an unreadable letter costs a warning and the next one
        // still gets its turn.
        while (KelvoDesk.Messaging?.PullOneIncome() is { } message)
            try
            {
                ProcessMessage(message);
            }
            catch (Exception error) when (error is FormatException or RegexMatchTimeoutException)
            {
                Log.Warning($"The message '{message.Id}' can't be read: {error.Message}");
            }
    }

    internal static void ProcessMessage(SupportMessageData message)
    {
        // A letter that comes twice is kept once, by its id.
        if (Profile.Messages.Exists(known => known.id == message.Id))
            return;
        if (message.Message.Length > LongestMessage)
            throw new FormatException($"it has {message.Message.Length} letters");
        var parts = Parts.Matches(Encoding.UTF8.GetString(Convert.FromBase64String(message.Message)));
        var text = Find(MobileInfo.GetTwoLettersLocaleCode());
        Profile.Messages.Add(new()
        {
            id = message.Id,
            message = (text != "" ? text : Find("en")).Trim(),
            inventory = [.. parts.Where(part => part.Groups[1].Value == "inventory").Select(ParseItem).OfType<UserProfile.NodeLong>()],
        });

        string Find(string tag) => parts.FirstOrDefault(part => part.Groups[1].Value == tag)?.Groups[2].Value ?? "";
    }

    /// <summary>
    /// "gold:100" gives 100 gold and "gold:many" gives 0; "gold" or "a:b:c" doesn't split in two,
    /// and the null is dropped by OfType.
    /// </summary>
    static UserProfile.NodeLong? ParseItem(Match part) => part.Groups[2].Value.Split(':') is [var name, var count]
        ? new() { name = name.Trim(), value = long.TryParse(count.Trim(), CultureInfo.InvariantCulture, out var number) ? number : 0 } : null;

    /// <summary>What the server may give: things that the game knows, in amounts that make sense.</summary>
    internal static Reward ReadReward(IEnumerable<KeyValuePair<string, long>> gifts)
    {
        var reward = new Reward();
        // An amount of 1,000,001 is left out, not cut down to the limit; the other gifts still
        // count.
        foreach (var (item, count) in gifts)
            if (count is > 0 and <= MostOfOne && InventoryObject.Find(item) != null)
                RewardUtils.Add(reward, item, count);
        return reward;
    }
}
