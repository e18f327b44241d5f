using System.Globalization;

namespace Lirra.Game;

// What is told of failures, and to those who brought the player here.
public sealed partial class Analytics
{
    static readonly int[] milestones = [2, 4, 6, 11, 14, 24, 35, 45, 55, 65, 100, 200, 300, 394];

    bool firebaseInitialized;

    void InitializeCrashReports()
    {
        if (Service is not { } service)
            return;
        if (KelvoDesk.IsLoggedIn)
            service.SetUser(KelvoDesk.SupportId);
        firebaseInitialized = true;
        SetCustomCrashValue("developer", "True");
    }

    /// <summary>Whether failures are reported.</summary>
    public bool IsFirebaseInitialized() => firebaseInitialized;

    public void SetCustomCrashValue(string key, string value)
    {
        if (firebaseInitialized)
            Service?.SetCrashValue(key, value);
    }

    public void SetCustomCrashLog(string message)
    {
        if (firebaseInitialized)
            Service?.LogCrash(message);
    }

    public void SetCustomException(Exception exception)
    {
        if (firebaseInitialized)
            Service?.RecordException(exception);
    }

    /// <param name="levelNumber">just won for the first time; only some of them count</param>
    public void SendAppsFlyerLevelAchieved(int levelNumber)
    {
        if (milestones.Contains(levelNumber))
            Service?.Track($"af_level_achieved_{levelNumber}", ("af_level", levelNumber.ToString(CultureInfo.InvariantCulture)));
    }

    /// <summary>A video was watched to its end.</summary>
    public void SendAppsFlyerAdViewEvent(string sourceType) => Service?.Track("af_ad_view", ("af_adrev_ad_type", sourceType));
}
