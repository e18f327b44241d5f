namespace Lirra.Game;

// What happens when the disk doesn't do its part.
public sealed partial class ProfileAssistant
{
    static readonly Wait fewSeconds = Wait.Seconds(3);

    /// <summary>Tells the player of the first trouble. A saved game that couldn't be read is looked for until it is there.</summary>
    IEnumerator TroubleRoutine()
    {
        if (ProfileFiles.IsUnread)
        {
            while (!IsMapFree)
                yield return second;
            WarningPopup.Show(WarningPopup.Message.SaveUnread, null);
            yield return FindSavedGame();
        }
        // Right before anybody is told it is tried again: what was full or locked may be free by then.
        while (!UserProfileUtils.IsLastSaveLost || !IsMapFree || UserProfileUtils.TryWriteProfileOnDevice(local_profile))
            yield return second;
        WarningPopup.Show(IsDiskFull ? WarningPopup.Message.NoDiskSpace : WarningPopup.Message.NotSaved, null);
    }

    /// <summary>Before a new game begins, the player hears where the old one lies that can't be read any more.</summary>
    public IEnumerator TellOfLostSaves()
    {
        if (!areSavesLost)
            yield break;
        areSavesLost = false;
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        while (CPanel.uiAnimation > 0)
            yield return null;
        yield return WarningPopup.Show(WarningPopup.Message.SavesLost, null);
    }

    /// <summary>The map is in front, and nothing else is about to be shown there.</summary>
    static bool IsMapFree => ServiceAssistant.main is { } services && !services.IsServiceBusy() && CPanel.uiAnimation == 0;

    IEnumerator FindSavedGame()
    {
        UserProfile? saved = null;
        while (ProfileFiles.IsUnread)
        {
            yield return fewSeconds;
            if (IsMapFree)
                saved = UserProfileUtils.FindProfileOnDevice();
        }
        if (saved != null)
            ContinueWith(saved);
    }

    /// <summary>Goes on in the game of another profile, at its place.</summary>
    public void ContinueWith(UserProfile profile)
    {
        ServiceAssistant.main?.ForgetRewards();
        ReplaceProfile(profile, isSendEvents: true);
        Save();
        if (LocationsAssistant.main?.GetCurrentLocationName() is not (null or ""))
        {
            MechanicsAssistant.main.tutorial.AbortTutorial();   // what it points at goes with the map
            MechanicsAssistant.main.Reload();
            LocationsAssistant.main.LoadLastScene(force: true);
        }
    }

    static bool IsDiskFull
    {
        get
        {
            try
            {
                return new DriveInfo(Folders.Data).AvailableFreeSpace < ProfileCipher.MostBytes;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return false;
            }
        }
    }
}
