namespace Lirra.Game;

/// <summary>Owns the player's profile: reads it at the start, saves it, refills lives and lets timed items run down.</summary>
public sealed partial class ProfileAssistant : AssistantSingleton<ProfileAssistant>
{
    public sealed class ItemPair
    {
        public string name = "";
        public int count;
    }

    static readonly Wait second = Wait.Seconds(1);

    /// <summary>What a new player has.</summary>
    public List<ItemPair> firstStartInventory = [];

    bool _isFocus, _isSaved, _hasGoneOn, areSavesLost;

    /// <summary>Whose timed items were counted last, with which bias, and up to when.</summary>
    (UserProfile? Profile, TimeSpan Bias, DateTime Until) counted;

    /// <summary>The live profile. Ask for it each time: regaining the focus replaces it.</summary>
    public UserProfile local_profile { get; set; } = null!;

    /// <summary>The game clock.</summary>
    public static DateTime SyncTime => main.local_profile.SyncTime;

    protected override void OnCreate()
    {
        local_profile = UserProfileUtils.ReadProfileFromDevice();
        areSavesLost = ProfileFiles.AreLost;
        local_profile.SessionId++;
        StartRoutine(LifesRoutine());
        StartRoutine(TimedItemsRoutine());
        ChooseQuality();
        _isFocus = true;
        StartRoutine(TroubleRoutine());
    }

    /// <summary>
    /// The saved profile may change while the game waits, so it is read again; but only a newer or equal one may take the place
    /// of the live one, and only if that was saved on leaving and nothing has come since.
    /// </summary>
    protected override void OnFocus(bool focused)
    {
        if (focused == _isFocus)
            return;
        _isFocus = focused;
        if (!focused)
        {
            CountTimedItems();                                  // the computer may have slept
            _isSaved = UserProfileUtils.TryWriteProfileOnDevice(local_profile);
            return;
        }
        if (_isSaved && FindOwnSave() is { } saved && saved.LastSave >= local_profile.LastSave && !(_hasGoneOn && saved.Guid == local_profile.Guid))
            local_profile = saved;
        local_profile.SessionId++;
        CountTimedItems();                                      // what ran out meanwhile would eat a gift of more time
    }

    /// <summary>Away from the player there are whole frames only while the window gets another size. What they bring isn't saved yet.</summary>
    protected override void LateStep() => _hasGoneOn = !_isFocus;

    /// <summary>If it can't be read for a moment, it may still be written over.</summary>
    static UserProfile? FindOwnSave()
    {
        var wasUnread = ProfileFiles.IsUnread;
        var saved = UserProfileUtils.FindProfileOnDevice();
        if (!wasUnread)
            ProfileFiles.IsUnread = false;
        return saved;
    }

    /// <summary>The window may be closed long after the player has left it.</summary>
    protected override void OnQuit() => CountTimedItems();

    protected override void OnDestroy()
    {
        Save();
        DropTarget.ForgetReserves();
    }

    public void Save() => UserProfileUtils.WriteProfileOnDevice(local_profile);

    /// <summary>Saves a frame later, when everything of this one is in the profile.</summary>
    public void SaveUserInventory() => StartRoutine(SaveNextFrame());

    IEnumerator SaveNextFrame()
    {
        yield return null;
        Save();
    }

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
            EventsAssistant.main.OnInventoryChanged(item.Name, item.Count);
            old.Remove(item.Name);
        }
        foreach (var gone in old)
            EventsAssistant.main.OnInventoryChanged(gone, 0);
    }

    /// <summary>One life each refill step, up to the cap. Reads the live profile anew each time, since it may be replaced.</summary>
    IEnumerator LifesRoutine()
    {
        while (local_profile == null)
            yield return null;
        var max = InventoryObject.Find("life")?.maxCapacity ?? 0;
        var step = TimeSpan.FromMinutes(ProjectParameters.main?.refilling_time ?? 30);
        while (true)
        {
            RefillLifes(max, step);
            yield return second;
        }
    }

    void RefillLifes(int max, TimeSpan step)
    {
        var profile = local_profile;
        if (profile["life"] < max && profile["unlimited_lifes"] >= 1)
            profile["life"] = max;
        if (profile.NextLifeTime > profile.SyncTime + step)     // the clock was set back: nobody waits longer than one step
            profile.NextLifeTime = profile.SyncTime + step;
        while (profile["life"] < max && profile.NextLifeTime <= profile.SyncTime)
        {
            profile["life"]++;
            profile.NextLifeTime += step;
            MechanicsAssistant.main?.analytics.SendResourceEvent(Analytics.FlowType.Source, "life", 1, "timer", "lobby");
        }
        if (profile["life"] >= max)
            profile.NextLifeTime = profile.SyncTime + step;
    }

    IEnumerator TimedItemsRoutine()
    {
        while (local_profile == null)
            yield return null;
        counted = (local_profile, local_profile.TimeBias, local_profile.SyncTime);
        while (true)
        {
            yield return second;                                // what ran out while the game was closed is told when others listen
            CountTimedItems();
        }
    }

    /// <summary>Lets timed items run down. What the clock is corrected by, or set back by, is no time that has passed.</summary>
    void CountTimedItems()
    {
        var now = local_profile.SyncTime;
        var isKnown = counted.Profile == local_profile && counted.Bias == local_profile.TimeBias;      // reading a profile has counted its time already
        local_profile.OnInventoryTimer(isKnown ? Math.Max((now - counted.Until).Ticks, 0) : 0);
        counted = (local_profile, local_profile.TimeBias, now);
    }

    /// <summary>For those who make the game: every level and location is open.</summary>
    public void UnlockAllLevels()
    {
        local_profile = UserProfileUtils.ReadProfileFromDevice();
        local_profile.CurrentLevel = 99999;
        foreach (var location in LocationsAssistant.main.locations)
            local_profile.GetLocation(location.locationName).opened = true;
        Save();
    }

    /// <summary>For those who make the game: back to a new player.</summary>
    public void ClearData()
    {
        local_profile = UserProfileUtils.GetDefaultProfile();
        Save();
        Preferences.DeleteAll();
        Preferences.Save();
        EventsAssistant.main?.RefreshAllInventoryListeners();
    }
}
