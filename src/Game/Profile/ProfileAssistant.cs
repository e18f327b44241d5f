namespace Lirra.Game;

/// <summary>Owns the player's profile: reads it at the start, saves it, refills lives and lets timed items run down.</summary>
public sealed class ProfileAssistant : AssistantSingleton<ProfileAssistant>
{
    public sealed class ItemPair
    {
        public string name = "";
        public int count;
    }

    public enum Quality
    {
        Fastest = 0,
        Good = 1,
    }

    /// <summary>What a new player has.</summary>
    public List<ItemPair> firstStartInventory = [];

    public event Action OnQualityChanged = static () => { };

    bool _isFocus, _isSaved;

    /// <summary>The live profile. Ask for it each time: regaining the focus replaces it.</summary>
    public UserProfile local_profile { get; set; } = null!;

    /// <summary>The game clock.</summary>
    public static DateTime SyncTime => main.local_profile.SyncTime;

    protected override void OnCreate()
    {
        local_profile = UserProfileUtils.ReadProfileFromDevice();
        local_profile.SessionId++;
        _isFocus = true;
    }

    /// <summary>
    /// Elsewhere the profile may change while the game waits, so it is read again; but only what was saved whole on leaving may
    /// take the place of the live one.
    /// </summary>
    protected override void OnFocus(bool focused)
    {
        if (focused == _isFocus)
            return;
        _isFocus = focused;
        if (!focused)
            _isSaved = UserProfileUtils.TryWriteProfileOnDevice(local_profile);
        else
        {
            if (_isSaved && UserProfileUtils.ReadProfileFromDevice() is var saved && saved.LastSave >= local_profile.LastSave)
                local_profile = saved;
            local_profile.SessionId++;
        }
    }

    protected override void OnDestroy() => Save();

    public void Save() => UserProfileUtils.WriteProfileOnDevice(local_profile);

    /// <summary>Makes another profile the live one; the caller saves.</summary>
    /// <param name="isSendEvents">tell all who show items their new counts</param>
    public void ReplaceProfile(UserProfile profile, bool isSendEvents)
    {
        var old = local_profile?.GetInventory().Keys.ToHashSet() ?? [];
        local_profile = profile;
        if (!isSendEvents)
            return;
        foreach (var item in profile.GetInventory().Values.ToArray())
        {
            old.Remove(item.Name);
            EventsAssistant.main.OnInventoryChanged(item.Name, item.Count);
        }
        foreach (var gone in old)
            EventsAssistant.main.OnInventoryChanged(gone, 0);
    }

    public void SaveUserInventory() => StartRoutine(SaveNextFrame());

    IEnumerator SaveNextFrame()
    {
        yield return null;
        Save();
    }

    public void UnlockAllLevels() => throw new NotImplementedException();
    public void ClearData() => throw new NotImplementedException();
    public int DefaultQuality() => throw new NotImplementedException();
    public int GetQuality() => throw new NotImplementedException();

    public bool IsHighQuality
    {
        get => true;
        set => OnQualityChanged();
    }

    public bool IsLowResolution() => false;
}
