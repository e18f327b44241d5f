using System.Globalization;
using com.kelvo.gameserver.protobuf;
using KelvoDeskSDK.Packages;

namespace KelvoDeskSDK.Components;

/// <summary>What the server says of the newest version of the game; empty without a word.</summary>
public sealed class AppUpdatesComponent : BaseComponent, IPackage
{
    /// <summary>Letters. The one is kept in the player's save, the other laid out on a page.</summary>
    const int LongestVersion = 32, LongestDescription = 5000;

    public string Version { get; private set; } = "";
    public string Description { get; private set; } = "";

    /// <summary>For who has that version: items and how many of each.</summary>
    public List<KeyValuePair<string, long>> Reward { get; private set; } = [];

    public void Parse(GenericPackage genericPackage)
    {
        var update = genericPackage.AppUpdate ?? new();
        Version = update.Version.Length <= LongestVersion ? update.Version : "";
        Description = update.Description[..Math.Min(update.Description.Length, LongestDescription)];
        Reward = ParseReward(update.Reward);
    }

    /// <summary>"gold:100;life:2"; what can't be read is left out.</summary>
    static List<KeyValuePair<string, long>> ParseReward(string text)
    {
        var reward = new List<KeyValuePair<string, long>>();
        foreach (var piece in text.Replace(" ", "").Split(';'))
            if (piece.Split(':') is [var item, var number] && long.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var count) && count > 0)
                reward.Add(new(item, count));
        return reward;
    }
}
