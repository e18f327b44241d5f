using System.Globalization;

namespace Lirra.Game;

// Who answers for which live text. Before a level, a session or a profile exists the answer is what an empty one would show.
public sealed partial class UIWords
{
    const string NotAsked = "n/a";

    static SessionAssistant? Playing => SessionAssistant.main.OrNone() is { isPlaying: true } session ? session : null;
    static LevelProfile? Level => LevelProfileUtils.Current;
    static UserProfile? Profile => ProfileAssistant.main.OrNone()?.local_profile;
    static string Phrase(string key) => new LocalizedString(key).GetLocalizedString();

    void Initialize()
    {
        // Pieces, by the name under which the level asks for them
        Chip(Keys.ChipRedCount, "SimpleChipRed");
        Chip(Keys.ChipGreenCount, "SimpleChipGreen");
        Chip(Keys.ChipBlueCount, "SimpleChipBlue");
        Chip(Keys.ChipYellowCount, "SimpleChipYellow");
        Chip(Keys.ChipPurpleCount, "SimpleChipPurple");
        Chip(Keys.ChipPinkCount, "SimpleChipPink");
        Chip(Keys.ChipButtonCount, "ButtonChip");
        Chip(Keys.ChipCrossBombCount, "CrossBomb");
        Chip(Keys.ChipSimpleBombCount, "SimpleBomb");
        Chip(Keys.ChipLadybirdCount, "Ladybird");
        Chip(Keys.ChipColorBombCount, "ColorBomb");
        Chip(Keys.ChipCookieCount, "Cookie");
        Chip(Keys.ChipSugarCount, "Sugar");
        Chip(Keys.ChipSugar2Count, "Sugar2");
        Chip(Keys.ChipSugar3Count, "Sugar3");
        Chip(Keys.ChipOysterCount, "Oyster");
        Chip(Keys.ChipRabbitCount, "ThimbleWithRabbit");

        // What the level holds, less what the session has done
        Left(Keys.ChipSurpriseHatCount, level => level.GetComplexTarget(ComplexTargetType.Hats), session => session.surpriseHatCountDone.Value);
        Left(Keys.ChipWatchCount, level => level.watchCountTotal, session => session.watchCountDone.Value);
        Left(Keys.ChipMovesCount, level => level.GetComplexTarget(ComplexTargetType.MoveChips), session => session.moveChipCountDone.Value);
        Left(Keys.AllBoostersCount, level => level.GetComplexTarget(ComplexTargetType.Boosters), session => session.customBoostersActivated.Value, least: 0);
        Left(Keys.JellyCount, level => level.jellyCountTotal, session => session.jellyCountDone.Value);
        Left(Keys.JamCount, level => level.slotsCountTotal, _ => Jam.GetJamsCount());
        Left(Keys.JamACount, level => level.duelWinJamsCount, _ => AiAssistant.main.OrNone()?.jamAcount ?? 0, least: 0);
        Left(Keys.JamBCount, level => level.duelWinJamsCount, _ => AiAssistant.main.OrNone()?.jamBcount ?? 0, least: 0);
        Left(Keys.WaterDropCount, level => level.FindTargetCount("WaterDrop"), session => session.waterDropCountDone.Value);

        // The same where blockers may be added while the level is played
        Left(Keys.BlockCount, l => l.blockCountTotal, s => s.blockCountTotal, s => s.blockCountDone);
        Left(Keys.BranchCount, l => l.branchCountTotal, s => s.branchCountTotal, s => s.branchCountDone);
        Left(Keys.IceCount, l => l.iceCountTotal, s => s.iceCountTotal, s => s.iceCountDone);
        Left(Keys.LadybugCount, l => l.ladybugCountTotal, s => s.ladybugCountTotal, s => s.ladybugCountDone);
        Left(Keys.CocoaCount, l => l.cocoaCountTotal, s => s.cocoaCountTotal, s => s.cocoaCountDone);
        Left(Keys.CoffeeCount, l => l.coffeeCountTotal, s => s.coffeeCountTotal, s => s.coffeeCountDone);
        Left(Keys.CocoaAndCoffeeCount, l => l.cocoaAndCoffeeCountTotal, s => s.cocoaAndCoffeeCountTotal, s => s.cocoaAndCoffeeCountDone);
        Left(Keys.FogSimpleCount, l => l.fogSimpleCountTotal, s => s.fogSimpleCountTotal, s => s.fogSimpleCountDone);
        Left(Keys.FogComplexCount, l => l.fogComplexCountTotal, s => s.fogComplexCountTotal, s => s.fogComplexCountDone);
        Left(Keys.FogSimpleAndComplexCount, l => l.fogSimpleAndComplexCountTotal, s => s.fogSimpleAndComplexCountTotal, s => s.fogSimpleAndComplexCountDone);
        Left(Keys.PartitionCount, l => l.partitionCountTotal, s => s.partitionCountTotal, s => s.partitionCountDone);
        Left(Keys.RoseBushCount, l => l.roseBushCountTotal, s => s.roseBushCountTotal, s => s.roseBushCountDone);

        // What is counted on the board itself
        Register(Keys.TreasuresCount, static () => Text(Playing != null ? Treasure.all.Count : Level?.treasureCountTotal ?? 0));
        Register(Keys.LanternsCount, static () => Text(Playing != null ? NightLantern.FindActiveAreasCount() : Level?.lanternCountTotal ?? 0));
        Register(Keys.DrinkCoffeeComplete, static () => (Playing is { } session ? !session.IsTargetActive(FieldTarget.DrinkCoffee) : Level?.hasCoffeeCup != true).ToString());

        // The level being played
        Register(Keys.CurrentMoves, static () => Text(SessionAssistant.main.OrNone()?.MovesCount ?? 0));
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
        Register(Keys.NextDailyReward, static () => Profile is { } profile ? (profile.NextDailyReward - DeviceClock.Now).ToString("c", CultureInfo.InvariantCulture) : "");

        // The program
        Register(Keys.LastError, () => LastError ?? "");
        Register(Keys.SupportId, static () => KelvoDesk.SupportId);
        Register(Keys.BuildVersion, MobileInfo.GetVersion);
        Register(Keys.BuildNumber, MobileInfo.GetBuildNumber);
        Register(Keys.Notifications, static () => Phrase(LocalNotifications.IsEnabled ? "on" : "off"));
        Register(Keys.Language, static () => Phrase((LocalizationAssistant.main.OrNone()?.current_language ?? Game.Language.Unknown).ToString().ToLowerInvariant()));
    }

    static LocationsAssistant.LocationItem? Location => LocationsAssistant.main.OrNone()?.GetCurrentLocationInfo();

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    void Chip(Keys key, string chipName) => Register(key, () => GetChipCount(chipName));

    /// <summary>How many pieces of that name are still to be collected, "n/a" when the level doesn't ask for them.</summary>
    public string GetChipCount(string chipName)
    {
        if (Playing is { } session)
            return session.countOfEachTargetCount.TryGetValue(chipName, out var left) ? Text(left.Value) : NotAsked;
        return Level is { } level && level.FindTarget(chipName) is { } target ? Text(target.count) : NotAsked;
    }

    void Left(Keys key, Func<LevelProfile, int> total, Func<SessionAssistant, int> done, int least = int.MinValue)
        => Register(key, () => Text(Math.Max(least, (Level is { } level ? total(level) : 0) - (Playing is { } session ? done(session) : 0))));

    void Left(Keys key, Func<LevelProfile, int> total, Func<SessionAssistant, int> sessionTotal, Func<SessionAssistant, ProtectedInt> done)
        => Register(key, () => Text(Playing is { } session ? sessionTotal(session) - done(session).Value : Level is { } level ? total(level) : 0));

    /// <summary>Minutes and seconds until the next life; hours are not shown.</summary>
    static string LifeTimer(UserProfile profile)
    {
        if (profile["life"] >= (InventoryObject.Find("life")?.maxCapacity ?? 0))
            return Phrase("full");
        var left = profile.NextLifeTime - profile.SyncTime;
        return left > TimeSpan.Zero ? $"{left.Minutes:00}:{left.Seconds:00}" : "00:00";
    }
}
