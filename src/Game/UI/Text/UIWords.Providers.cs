/*
 * Fills the registry of live texts: Initialize, called once when main is first read, stores a
 * function for each key, and Get or FireEvent runs it later. The functions therefore look up the
 * session, level and profile at the time of the call and must cope with their absence, mostly by
 * answering 0 or an empty text. The small properties on top do these look-ups for them.
 */
using System.Globalization;

namespace Lirra.Game;

// Who answers for which live text. Before a level, a session or a profile exists the answer is what an empty one would show.
public sealed partial class UIWords
{
    /// <summary>
    /// Does not parse as a number, so a WordMask that compares decimals counts it as not fulfilled,
    /// whichever operator it uses.
    /// </summary>
    const string NotAsked = "n/a";

    /// <summary>
    /// A session that exists but is not playing counts as none here, which sends the target counts
    /// back to the level's own numbers.
    /// </summary>
    static SessionAssistant? Playing => SessionAssistant.main.OrNone() is { isPlaying: true } session ? session : null;
    static LevelProfile? Level => LevelProfileUtils.Current;
    static UserProfile? Profile => ProfileAssistant.main.OrNone()?.local_profile;
    static string Phrase(string key) => new LocalizedString(key).GetLocalizedString();

    /// <summary>
    /// Register replaces the whole entry of a key, listeners included, so a key registered twice
    /// keeps only the later function.
    /// </summary>
    void Initialize()
    {
        foreach (var (name, key, _) in TargetKinds.NamedPieces)
            Register(key, () => GetChipCount(name));
        // The kind's own text from Says wins; if that is null, the number left counts during play,
        // else the number the level asks for, else 0.
        foreach (var kind in TargetKinds.All)
            if (kind.Text != Keys.None)
                Register(kind.Text, () => kind.Says?.Invoke() ?? Text(Playing != null ? kind.Left() : Level is { } level ? kind.InLevel(level) : 0));
        // The jams still missing for a win: with 20 needed and 5 made it shows 15, with 25 made 0.
        // Outside play nothing is subtracted.
        Register(Keys.JamBCount, static () => Text(Math.Max(0, (Level?.duelWinJamsCount ?? 0) - (Playing != null ? AiAssistant.main.OrNone()?.jamBcount ?? 0 : 0))));

        // The level being played
        Register(Keys.CurrentMoves, static () => Text(SessionAssistant.main.OrNone()?.MovesCount ?? 0));
        // Asks the session directly and not through Playing, so the number stays readable while
        // the session exists but is not playing.
        Register(Keys.MovesDoneCount, static () => Text(SessionAssistant.main.OrNone()?.CurrentMoveNumber ?? 0));
        Register(Keys.CurrentTime, static () => Utils.ToTimerFormat(SessionAssistant.main.OrNone()?.timeLeft ?? 0));
        Register(Keys.CurrentScore, static () => Text(SessionAssistant.main.OrNone()?.score ?? 0));
        Register(Keys.CurrentLevel, static () => Level is { } level ? Text(level.levelNumber) : "");
        Register(Keys.TheBestScore, static () => Text(Level is { } level ? Profile?.GetLevel(level.levelID).score ?? 0 : 0));
        Register(Keys.HardLevel, static () => (Level?.hardLevel ?? LevelProfile.Difficult.Normal).ToString());

        // The map
        Register(Keys.LocationName, static () => Location is { } location ? Phrase(location.displayName) : "");
        Register(Keys.LocationLevelsCount, static () => Text(Location?.profiles.Count ?? 0));
        Register(Keys.SecretLevelName, static () => SecretLevel.titleString.GetLocalizedString());
        Register(Keys.RewardType, static () => RewardPopup.GetTitle().ToString());

        // The player
        Register(Keys.LastLevel, static () => Text(Profile?.CurrentLevel ?? 0));
        Register(Keys.LifesCount, static () => Text(Profile?["life"] ?? 0));
        Register(Keys.GoldCount, static () => Text(Profile?["gold"] ?? 0));
        Register(Keys.NextLifeTimer, static () => Profile is { } profile ? LifeTimer(profile) : "");
        // The "c" format is the same in all cultures: 90 minutes read 01:30:00, and a moment
        // already past gets a minus sign.
        Register(Keys.NextDailyReward, static () => Profile is { } profile ? (profile.NextDailyReward - profile.SyncTime).ToString("c", CultureInfo.InvariantCulture) : "");

        // The program
        Register(Keys.LastError, () => LastError ?? "");
        Register(Keys.SupportId, static () => KelvoDesk.SupportId);
        Register(Keys.BuildVersion, MobileInfo.GetVersion);
        Register(Keys.BuildNumber, MobileInfo.GetBuildNumber);
        Register(Keys.Notifications, static () => Phrase(LocalNotifications.IsEnabled ? "on" : "off"));
        // The phrase key is the enum name in lower case, such as "english".
        Register(Keys.Language, static () => Phrase((LocalizationAssistant.main.OrNone()?.current_language ?? Game.Language.Unknown).ToString().ToLowerInvariant()));
    }

    static LocationsAssistant.LocationItem? Location => LocationsAssistant.main.OrNone()?.GetCurrentLocationInfo();

    /// <summary>
    /// Invariant, because WordMask reads these texts back as numbers with the invariant culture.
    /// </summary>
    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>How many pieces of that name are still to be collected, "n/a" when the level doesn't ask for them.</summary>
    public string GetChipCount(string chipName)
    {
        // During play only the session's table decides; a name missing there gives "n/a" without a
        // look at the level.
        if (Playing is { } session)
            return session.countOfEachTargetCount.TryGetValue(chipName, out var left) ? Text(left.Value) : NotAsked;
        return Level is { } level && level.FindTarget(chipName) is { } target ? Text(target.count) : NotAsked;
    }

    /// <summary>Minutes and seconds until the next life; hours are not shown.</summary>
    static string LifeTimer(UserProfile profile)
    {
        // An item that is not found counts as capacity 0, so any life count from 0 up reads as
        // full.
        if (profile["life"] >= (InventoryObject.Find("life")?.maxCapacity ?? 0))
            return Phrase("full");
        var left = profile.NextLifeTime - profile.SyncTime;
        // Minutes is the part within the hour: 1 h 5 min 30 s shows 05:30. Zero or less is held at
        // 00:00.
        return left > TimeSpan.Zero ? $"{left.Minutes:00}:{left.Seconds:00}" : "00:00";
    }
}
