using System.Text.Json.Nodes;

namespace Lirra.Game;

// The game may be open in more than one window, and the player goes on in any of them.
public sealed partial class ProfileAssistant
{
    /// <summary>The player goes on from what another window has saved.</summary>
    bool hasEnded;

    /// <summary>
    /// Saves, unless another window has saved since. Without the focus nothing has happened here that could count against that. With it
    /// only a later session does: an earlier one's last save comes from a window that closes late.
    /// </summary>
    /// <returns>whether the live profile is safe on the device</returns>
    internal bool TrySave()
    {
        if (hasEnded || !_isFocus && ProfileFiles.AreOthers)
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

    /// <summary>
    /// The player begins anew where the other window has got to, as if the game had been closed here: what was open goes, and nothing of it is
    /// paid. A level in play is played to its end before.
    /// </summary>
    void GoOnFrom(UserProfile newer)
    {
        if (Describe(newer) == Describe(local_profile))
        {
            local_profile = newer;
            EventsAssistant.main.OnInventoryChanged("life", newer["life"]);
        }
        else if (SessionAssistant.main is { isPlaying: true } || FieldAssistant.main is { Price: > 0 })
        {
            ServiceAssistant.main.ForgetRewards();
            ReplaceProfile(newer, isSendEvents: true);
            // These go on meanwhile, and would save what this window knew of them.
            var features = MechanicsAssistant.main;
            features.activity.Reload();
            features.grow.Reload();
            features.gameEvents.Reload();
            features.episodeRaces.Reload();
            StartRoutine(BeginAnewWhenFree());
        }
        else
            BeginAnew();
    }

    /// <summary>
    /// All that is saved, without what is new in every session, also in one that has changed nothing, and without what changes by itself:
    /// hearts grow back, and times run down.
    /// </summary>
    static string Describe(UserProfile profile)
    {
        var fields = JsonNode.Parse(UserProfileUtils.DecompressBytes(UserProfileUtils.WriteProfileToMemory(profile)))!.AsObject();
        foreach (var name in new[] { "sessionId", "guid", "lastSave", "lastSyncTime", "nextLifeTime" })
            fields.Remove(name);
        var items = fields["inventory"]!.AsArray();
        items.RemoveAll(static item => (string)item!["name"]! == "life");
        foreach (var item in items)
            if (InventoryObject.Find((string)item!["name"]!) is { unlimited: true })
                item.AsObject().Remove("count");
        return fields.ToJsonString();
    }

    IEnumerator BeginAnewWhenFree()
    {
        while (!IsMapFree)
            yield return second;
        if (TrySave())
            BeginAnew();
    }

    void BeginAnew()
    {
        hasEnded = true;
        Frame.BeginAnew(static () => Program.Start());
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
