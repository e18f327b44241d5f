/*
 * Compares the version in the news with the installed one and shows one of two windows.
 * ServiceRoutine does the work: a later version leads to TellOfUpdate, the same version to Thank.
 * Awake and each return of focus set two flags that let the checks run again, while the profile
 * keeps the latest known version, whether its thanks were given, and which devices have been told.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>Tells of a newer version of the game, once on each device, and thanks who has come to it, once for each profile.</summary>
public sealed class AppUpdates : IMechanic, IService
{
    const int FirstLevel = 3;

    bool _isCheckForUpdate, _isCheckForReward;

    static UserProfile Profile => ProfileAssistant.main.local_profile;
    static string Installed => Device.Version;

    string LatestKnownVersion { get => Profile.GetUpdatesData().ver; set => Profile.GetUpdatesData().ver = value; }
    bool IsRewarded { get => Profile.GetUpdatesData().rewarded; set => Profile.GetUpdatesData().rewarded = value; }
    bool IsNotifiedDevice => Profile.GetUpdatesData().devices.Contains(DeviceClock.DeviceId);

    public override void Awake() => _isCheckForUpdate = _isCheckForReward = true;

    /// <summary>Who begins with this version has nothing to be thanked for.</summary>
    public override void Start()
    {
        // In a first session with 1.5 installed this stores 1.5 as known and rewarded, so
        // ServiceRoutine has nothing to thank for until a later version comes.
        if (ProfileAssistant.main?.local_profile is { SessionId: 1 })
            (LatestKnownVersion, IsRewarded) = (Installed, true);
    }

    public override void OnApplicationFocus(bool focus)
    {
        if (focus)
            _isCheckForUpdate = _isCheckForReward = true;
    }

    public void ResetDevices() => Profile.GetUpdatesData().devices.Clear();

    public IEnumerator ServiceRoutine()
    {
        // Leaving here keeps both flags set, so a later run still checks once login, news and
        // level are there.
        if (!KelvoDesk.IsLoggedIn || KelvoDesk.AppUpdates is not { } news || Profile.CurrentLevel < FirstLevel)
            yield break;
        if (_isCheckForUpdate)
        {
            if (IsLater(news.Version, Installed))
                yield return TellOfUpdate(news);
            _isCheckForUpdate = false;
        }
        if (_isCheckForReward && Compare(news.Version, Installed) == 0)
        {
            // Covers a player who updated without being told: with 1.5 installed and 1.4 known,
            // thanks are still owed. After TellOfUpdate, 1.5 is already known and unrewarded.
            if (IsLater(Installed, LatestKnownVersion))
                (LatestKnownVersion, IsRewarded) = (Installed, false);
            if (!IsRewarded)
                yield return Thank(news);
        }
        _isCheckForReward = false;
    }

    IEnumerator TellOfUpdate(AppUpdatesComponent news)
    {
        if (IsLater(news.Version, LatestKnownVersion))
        {
            // The list of devices belongs to one version, so a newer one empties it and each
            // device is told again.
            ResetDevices();
            (LatestKnownVersion, IsRewarded) = (news.Version, false);
        }
        if (IsNotifiedDevice)
            yield break;
        yield return UpdateIsAvailablePopup.Show(news.Description);
        // Added only once the window has ended, so a device where it was cut short is told again.
        Profile.GetUpdatesData().devices.Add(DeviceClock.DeviceId);
    }

    IEnumerator Thank(AppUpdatesComponent news)
    {
        var reward = KelvoDeskProcessor.ReadReward(news.Reward);
        // The page shows it; its icon flies to the counter, which waits for it.
        IsRewarded = true;
        var gift = new Gift(reward);
        DropTarget.ReserveCounterFor(reward);
        // Pushed and saved before the window opens, so the present doesn't depend on how the
        // window is left.
        ServiceAssistant.main.PushReward(new(reward) { presentInWindow = false, SourceType = "update", SourceData = news.Version }, forcePresent: false);
        ProfileAssistant.main.SaveUserInventory();
        yield return UpdateCompletePopup.Show(news.Description, gift);
    }

    public static void OnUpdateAccepted() => MechanicsAssistant.main.analytics.SendDesignEvent("update", "yes");
    public static void OnUpdateRejected() => MechanicsAssistant.main.analytics.SendDesignEvent("update", "no");

    static bool IsLater(string version, string other) => Compare(version, other) > 0;

    /// <summary>Part by part, as numbers: 1.10 comes after 1.9, and 1.5 is 1.5.0. What is no version comes first.</summary>
    internal static int Compare(string version, string other)
    {
        var (parts, others) = (version.Split('.'), other.Split('.'));
        for (var i = 0; i < Math.Max(parts.Length, others.Length); i++)
            if (Part(parts, i).CompareTo(Part(others, i)) is not 0 and var difference)
                return difference;
        return 0;

        // A missing part, or one that is no number, counts as 0: in 1.5 against 1.5.1 the third
        // parts compare as 0 and 1.
        static int Part(string[] parts, int i) => int.TryParse(parts.ElementAtOrDefault(i), CultureInfo.InvariantCulture, out var number) ? number : 0;
    }
}
