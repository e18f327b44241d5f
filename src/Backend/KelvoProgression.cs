using System.Globalization;
using com.kelvo.gameserver.protobuf;

namespace KelvoDeskSDK.Other;

/// <summary>How far the player is, for the server.</summary>
public sealed class KelvoProgression
{
    readonly OrderedDictionary<string, string> values = [];

    /// <summary>The current level.</summary>
    public int TotalProgress { get; set; }

    public void SetValue(string key, long value) => SetValue(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetValue(string key, double value) => SetValue(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetValue(string key, string value) => values[key] = value;

    public void Clear() => values.Clear();

    public void BuildLogoutProgression(ICollection<LogoutRequest.Types.Progression> list)
    {
        foreach (var (key, value) in values)
            list.Add(new() { Key = key, Value = value });
    }
}
