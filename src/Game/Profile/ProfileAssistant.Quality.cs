/*
 * Takes the stored level at creation or, when there is none, works one out from memory and
 * processor count and stores it. Later changes go through IsHighQuality, which stores the level
 * before it tells the listeners.
 */
namespace Lirra.Game;

// How much decoration the device can carry.
public sealed partial class ProfileAssistant
{
    const string QualityKey = "Quality";

    /// <summary>Screens whose shorter side has fewer pixels get smaller pictures.</summary>
    const int LowResolution = 750;

    public enum Quality
    {
        Fastest = 0,
        Good = 1,
    }

    const int HighestQuality = (int)Quality.Good;

    static int quality = HighestQuality;

    public event Action OnQualityChanged = static () => { };

    void ChooseQuality()
    {
        quality = Preferences.GetInt(QualityKey, -1);
        // ClearData deletes the preferences, so the next start measures the device anew.
        if (quality == -1)
            StoreQuality(DefaultQuality());
        // A stored 5 counts as 1 and a stored -3 as 0, but the preference keeps its old number.
        quality = Math.Clamp(quality, 0, HighestQuality);
    }

    static void StoreQuality(int level)
    {
        quality = level;
        Preferences.SetInt(QualityKey, level);
        Preferences.Save();
    }

    public int GetQuality() => quality;

    public bool IsHighQuality
    {
        get => quality > 0;
        set
        {
            StoreQuality(value ? HighestQuality : 0);
            // Raised even when the level stays the same.
            OnQualityChanged();
        }
    }

    /// <summary>What suits the device.</summary>
    public int DefaultQuality()
        => DefaultQuality((int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20), frequency: 0, Environment.ProcessorCount);

    /// <param name="memory">megabytes; 0 when unknown, like the others</param>
    /// <param name="frequency">megahertz</param>
    internal static int DefaultQuality(int memory, int frequency, int processors)
    {
        // An unknown value passes its test: with 4 processors, 1499 megabytes give 0, but 1500 or
        // 0 give 1.
        var isGood = memory is 0 or > 1499 && frequency is 0 or > 1399 && processors is 0 or > 1;
        return isGood ? HighestQuality : 0;
    }

    public bool IsLowResolution() => Math.Min(Screen.Width, Screen.Height) < LowResolution;
}
