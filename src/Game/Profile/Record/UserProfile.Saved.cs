/*
 * Turns the saved fields of a profile into its live state and back. Describe names the fields for
 * SavedFields; LoadSerializedFields has to run once they are filled, and SaveSerializedFields
 * before they are written. Loading restores the clock first, because timed items are saved as end
 * times and need SyncTime to become remaining times again. Items, levels, locations and named
 * values live in dictionaries, whose lists are refreshed only by a save; the other lists are live
 * themselves.
 */
namespace Lirra.Game;

// The way between the live state and the saved fields.
public sealed partial class UserProfile : ISaved
{
    /// <summary>The device's clock and the time since its start may differ by this many seconds before the game clock is corrected.</summary>
    const float ClockTolerance = 20;

    /// <summary>What the game clock's zone is ahead of UTC, in ticks.</summary>
    const string ZoneKey = "zone";

    /// <summary>
    /// Lists and plain values go in by ref and may be replaced, while protected numbers and single
    /// records are filled in place. A new field of the profile is saved only if it is named here.
    /// </summary>
    void ISaved.Describe(SavedFields fields)
    {
        fields.Value("systemUptime", ref systemUptime);
        fields.Value("timeBias", ref timeBias);
        fields.Value("deviceId", ref deviceId);
        fields.Value("lastSave", ref lastSave);
        fields.Value("lastSyncTime", ref lastSyncTime);
        fields.Value("name", ref name);
        fields.Value("sessionId", ref sessionId);
        fields.Value("guid", ref guid);
        fields.Value("appVersion", ref appVersion);
        fields.Value("currentLevel", currentLevel);
        fields.Value("nextTvBonus", ref nextTvBonus);
        fields.Value("nextLifeTime", ref nextLifeTime);
        fields.Value("nextDailyReward", ref nextDailyReward);
        fields.Value("nextFreeLot", ref nextFreeLot);
        fields.Value("dailyRewardStep", ref dailyRewardStep);
        fields.List("inventory", ref inventory);
        fields.List("levels", ref levels);
        fields.List("locations", ref locations);
        fields.List("quests", ref quests);
        fields.List("activities", ref activities);
        fields.List("dailySpans", ref dailySpans);
        fields.List("nodeLong", ref nodeLong);
        fields.List("nodeString", ref nodeString);
        fields.List("nodeDouble", ref nodeDouble);
        fields.List("messages", ref messages);
        fields.List("tutorial", ref tutorial);
        fields.Value("ratedAppVersion", ref ratedAppVersion);
        fields.Value("lastPurchaseDate", ref lastPurchaseDate);
        fields.Value("purchaseIndex", ref purchaseIndex);
        fields.Value("purchaseAmount", ref purchaseAmount);
        fields.Value("playableScheduled", ref playableScheduled!);
        fields.Record("appUpdatesData", appUpdatesData);
        fields.Record("bonusMovesData", bonusMovesData);
        fields.Value("likeTheGameRewardReceived", ref likeTheGameRewardReceived);
        fields.Value("connectedFB", ref connectedFB);
        fields.Record("player", player);
        fields.Value("mood", mood);
        fields.Value("moodPopupCount", ref moodPopupCount);
        fields.List("growables", ref growables);
        fields.List("abTests", ref abTests);
        fields.List("secrets", ref secrets);
        fields.List("gameEvents", ref gameEvents);
        fields.List("episodeRaces", ref episodeRaces);
        fields.Record("spinWheel", spinWheel);
        fields.List("safesData", ref safesData);
    }

    /// <summary>Makes the live state from the saved fields. Fails when a time in them is none.</summary>
    public void LoadSerializedFields()
    {
        // Must come first: the zone is one of these values, and DeviceTime, and with it SyncTime,
        // reads it from the dictionary.
        Fill(_nodeLong, nodeLong, node => node.name, node => node.value);
        LoadClock();
        // Runs before the other dictionaries are filled, so what a patch changes in their lists
        // still reaches the live state. Named longs are in already and have to be patched through
        // SetLong.
        UserProfilePatches.PatchUserProfile(this);

        _inventoryDict.Clear();
        foreach (var item in inventory)
        {
            item.PrevCount = item.Count;
            if (InventoryObject.Find(item.Name) is { } definition)
            {
                item.IsTimer = definition.unlimited;
                if (definition.maxCapacity != 0)
                {
                    // A cap lowered since the save applies at once: 8 saved with a cap of 5 loads
                    // as 5.
                    item.MaxValue = definition.maxCapacity;
                    item.Count = Math.Min(item.Count, item.MaxValue);
                }
            }
            // With an end at 1000 and the clock at 700, 300 ticks are left; at 1200 it is -200.
            // That is left standing: the indexer reads it as 0, and the next OnInventoryTimer sets
            // it to 0 and so tells the listeners.
            if (item.IsTimer)                                   // saved as the time at which it ends
                item.Count -= SyncTime.Ticks;
            Enter(_inventoryDict, item.Name, item);
        }
        Fill(_levelsDict, levels, level => level.levelId, level => level);
        Fill(_locationsDict, locations, location => location.name, location => location);
        Fill(_nodeString, nodeString, node => node.name, node => node.value);
        Fill(_nodeDouble, nodeDouble, node => node.name, node => node.value);

        // The getters build a DateTime, which throws for negative ticks or ticks past the year
        // 9999. An unset 0 is valid and passes.
        _ = (NextLifeTime, NextDailyReward, NextFreeLot, NextTvBonus);      // what is no time fails here, not in the game
    }

    void LoadClock()
    {
        // An older save holds wall time, so it takes the offset that was in force at that save,
        // not today's: one made in summer keeps its summer offset in winter. A zone once set
        // stays.
        if (!_nodeLong.ContainsKey(ZoneKey))                    // new, or saved by the clock on the wall
            SetLong(ZoneKey, (lastSave == 0 ? DeviceClock.Now.Offset : TimeZoneInfo.Local.GetUtcOffset(LastSave)).Ticks);
        TimeBias = new(timeBias);
        if (deviceId != DeviceClock.DeviceId)
            TimeBias = default;                                 // it was that device's clock that was wrong
        else if (systemUptime > 0 && !DeviceClock.GetSystemUptime(out _))
            TimeBias = default;                                 // 2.1.0 took a computer's sleep for a wrong clock
        else if (systemUptime > 0 && DeviceClock.GetSystemUptime(out var uptime))
        {
            // Compares how far the clock and the uptime have moved since the save. If the clock
            // moved 1 hour and the uptime 3, the difference is +2 hours, and adding it to the bias
            // lets the game clock move on by 3. DeviceTime is without the bias, so an earlier
            // correction isn't counted twice.
            var wall = DeviceTime - LastSave;
            var up = uptime - new TimeSpan(systemUptime);
            var difference = up - wall;
            // An uptime that hasn't grown means that the device was started again, and then there
            // is nothing to compare.
            if (up > TimeSpan.Zero && Math.Abs((float)difference.TotalSeconds) > ClockTolerance)
                TimeBias += difference;
        }
        _ = SyncTime + TimeSpan.FromDays(365);                  // a bias that leads out of the calendar fails here, not in the game
    }

    /// <summary>
    /// Clears the table first, so loading again leaves nothing of the earlier state. Records are
    /// entered as they are and shared with the list; named values are copied out of their nodes.
    /// </summary>
    static void Fill<TSaved, TLive>(Dictionary<string, TLive> live, List<TSaved> saved, Func<TSaved, string> key, Func<TSaved, TLive> value)
    {
        live.Clear();
        foreach (var item in saved)
            Enter(live, key(item), value(item));
    }

    /// <summary>
    /// The second of two equal keys is also gone from the next save, since the lists are then
    /// rebuilt from the dictionaries.
    /// </summary>
    static void Enter<T>(Dictionary<string, T> live, string key, T value)
    {
        if (!live.TryAdd(key, value))
            Log.Warning($"The profile holds '{key}' twice: the first one counts");
    }

    /// <summary>Brings the saved fields up to the live state.</summary>
    public void SaveSerializedFields()
    {
        deviceId = DeviceClock.DeviceId;
        // Without the bias, as LoadClock compares it with DeviceTime; LastSyncTime includes the
        // bias.
        LastSave = DeviceTime;
        LastSyncTime = SyncTime;
        guid = System.Guid.NewGuid().ToString();
        appVersion = MobileInfo.GetVersion();
        // 0 stands for an unknown uptime: the next load on this device then compares nothing and
        // keeps the saved bias.
        systemUptime = DeviceClock.GetSystemUptime(out var uptime) ? uptime.Ticks : 0;
        timeBias = TimeBias.Ticks;

        inventory.Clear();
        // Writes new records, because a timer is saved as its end, 300 left at 700 becoming 1000,
        // and the live one must keep its remaining time. Items below 1 are left out; GetInventory
        // makes them again at 0 when asked.
        foreach (var item in _inventoryDict.Values)
            if (item.Count >= 1)
                inventory.Add(new() { Name = item.Name, Count = item.IsTimer ? item.Count + SyncTime.Ticks : item.Count });
        levels = [.. _levelsDict.Values];
        locations = [.. _locationsDict.Values];
        nodeLong = [.. _nodeLong.Select(node => new NodeLong { name = node.Key, value = node.Value })];
        nodeString = [.. _nodeString.Select(node => new NodeString { name = node.Key, value = node.Value })];
        nodeDouble = [.. _nodeDouble.Select(node => new NodeDouble { name = node.Key, value = node.Value })];
    }
}
