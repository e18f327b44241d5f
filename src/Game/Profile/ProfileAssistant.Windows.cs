namespace Lirra.Game;

// The game may be open in more than one window, and the player goes on in any of them.
public sealed partial class ProfileAssistant
{
    Routine? showingPlace;

    /// <summary>
    /// Saves, unless another window has saved since. Without the focus nothing has happened here that could count against that. With it
    /// only a later session does: an earlier one's last save comes from a window that closes late.
    /// </summary>
    /// <returns>whether the live profile is safe on the device</returns>
    internal bool TrySave()
    {
        if (!_isFocus && ProfileFiles.AreOthers)
            return false;
        if (FindOthersProfile(local_profile.SessionId) is not { } newer || newer.SessionId < local_profile.SessionId)
            return UserProfileUtils.TryWriteProfileOnDevice(local_profile);
        GoOnFrom(newer);
        return false;
    }

    /// <summary>
    /// The saved profile may change while the game waits, so it is read again; but only a newer or equal one may take the place
    /// of the live one, and its own only if that was saved on leaving.
    /// </summary>
    void ReadAgain()
    {
        if (FindOthersProfile(local_profile.SessionId) is { } newer)
            GoOnFrom(newer);
        else if (_isSaved && FindOwnSave() is { } saved && saved.LastSave >= local_profile.LastSave)
            local_profile = saved;
    }

    /// <summary>The window that the player has left may have saved a moment later than this one has read.</summary>
    IEnumerator LookAgain()
    {
        yield return second;
        if (FindOthersProfile(local_profile.SessionId - 1) is not { } newer)
            yield break;
        newer.SessionId++;                                      // this session has come after it
        GoOnFrom(newer);
    }

    /// <summary>A later session is newer whatever the clock says: players set it back.</summary>
    /// <param name="session">the last one that this window knows of</param>
    UserProfile? FindOthersProfile(long session)
        => ProfileFiles.AreOthers && UserProfileUtils.FindProfileOnDevice() is { } saved && (saved.SessionId > session || saved.LastSave >= local_profile.LastSave) ? saved : null;

    /// <summary>Its own last save. If that can't be read for a moment, it may still be written over.</summary>
    static UserProfile? FindOwnSave()
    {
        var wasUnread = ProfileFiles.IsUnread;
        var saved = UserProfileUtils.FindProfileOnDevice();
        if (!wasUnread)
            ProfileFiles.IsUnread = false;
        return saved;
    }

    void GoOnFrom(UserProfile newer)
    {
        var isElsewhere = newer.DescribeGarden() != local_profile.DescribeGarden();
        ServiceAssistant.main?.ForgetRewards();
        ReplaceProfile(newer, isSendEvents: true);
        if (isElsewhere && showingPlace is not { HasEnded: false })
            showingPlace = StartRoutine(ShowPlaceWhenFree());
    }

    static IEnumerator ShowPlaceWhenFree()
    {
        while (!IsMapFree)
            yield return second;
        ShowPlace();
    }

    /// <summary>Goes on in the game of another profile, at its place.</summary>
    public void ContinueWith(UserProfile profile)
    {
        ServiceAssistant.main?.ForgetRewards();
        ReplaceProfile(profile, isSendEvents: true);
        Save();
        ShowPlace();
    }

    static void ShowPlace()
    {
        if (LocationsAssistant.main?.GetCurrentLocationName() is null or "")
            return;
        MechanicsAssistant.main.tutorial.AbortTutorial();       // what it points at goes with the map
        MechanicsAssistant.main.Reload();
        LocationsAssistant.main.LoadLastScene(force: true);
    }
}
