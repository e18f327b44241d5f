using static Lirra.Game.EpisodeRaces;

namespace Lirra.Tests.Events;

/// <summary>This window stood open while the player went on in another one.</summary>
public class OtherWindowTests : EventJourney
{
    /// <param name="play">what the other window has saved since</param>
    static void GoOnElsewhere(Action<UserProfile> play, bool leavesAtOnce = false)
    {
        Frame.IsFocused = false;
        var there = UserProfileUtils.ReadProfileFromDevice();
        there.SessionId++;
        play(there);
        File.WriteAllBytes(Path.Combine(Folders.Data, "data.0"), UserProfileUtils.WriteProfileToMemory(there));
        Frame.IsFocused = true;
        if (leavesAtOnce)
            Frame.IsFocused = false;
        Frames(1);
    }

    /// <summary>Each would pay, plant or take something when it closes. What the player has there is what is here, and nothing more.</summary>
    /// <param name="frames">a window may just be opening, and a seed on its way</param>
    [Theory]
    [InlineData(PageType.DailyBonus, 125)]
    [InlineData(PageType.DoubleRewardVideo, 2)]
    [InlineData(PageType.SupportMessagePopup, 0)]
    [InlineData(PageType.SupportMessagePopup, 60)]
    [InlineData(PageType.RabbitDressUpPopup, 60)]
    [InlineData(PageType.GrowableProgressPopup, 20)]
    [InlineData(PageType.Loading, 5)]
    public void WhatWasOpenGoesAndPaysNothing(PageType page, int frames)
    {
        StartAtLevel(47);
        Profile["seed_saucer_rose"] = 1;
        Profile.Messages.Add(new() { id = "letter", message = "1", inventory = [new() { name = "gold", value = 50 }] });
        Profile.Messages.Add(new() { id = "next", message = "2" });
        if (page == PageType.Loading)
            LocationsAssistant.main.LoadLastScene(force: true);
        else if (page == PageType.GrowableProgressPopup)
        {
            MechanicsAssistant.main.grow.FindGrowables()[0].SetState(GrowState.Start);
            GrowableProgressPopup.Show(isSeedFound: false);
        }
        else
            UIAssistant.main.ShowPage(page == PageType.DoubleRewardVideo ? PageType.DailyBonus : page);
        if (page == PageType.DoubleRewardVideo)
        {
            Frames(125);
            Tap("DailyBonus/Take");
        }
        Frames(frames);
        var ruffo = MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)!.EventParameters.Guid;
        var gold = Profile["gold"] + 150;
        GoOnElsewhere(there =>
        {
            (there["gold"], there["seed_saucer_rose"], there.CurrentLevel, there.DailyRewardStep) = (gold, 0, 60, 1);
            (there.NextDailyReward, there.Messages[0].done) = (there.SyncTime.AddDays(1), true);
            (there.GetGrowableData()[0].state, there.GetGameEventData(ruffo).stage, there.GetGameEventData(ruffo).progress) = (4, 3, 5);
        });
        WaitForPage(PageType.Loading);
        WaitUntil(static () => Page != PageType.Loading && CPanel.uiAnimation == 0, "the map is there");
        Frames(60);
        Assert.Equal((gold, 60, 1, 4), (Profile["gold"], Profile.CurrentLevel, Profile.DailyRewardStep, Profile.GetGrowableData()[0].state));
        Assert.Equal((3, 5), (Profile.GetGameEventData(ruffo).stage, Profile.GetGameEventData(ruffo).progress));
        Assert.Equal((true, false), (Profile.Messages[0].done, Profile.Messages[1].done));
    }

    [Fact]
    public void WhoHasOnlyLookedAroundThereFindsAllAsItWas()
    {
        StartAtLevel(30);
        ForbidRaces();
        UIAssistant.main.ShowPage(PageType.SideBarWindow);
        WaitForPage(PageType.SideBarWindow);
        GoOnElsewhere(static there => there.NextLifeTime = there.NextLifeTime.AddMinutes(2));
        Frames(60);
        Assert.Equal(PageType.SideBarWindow, Page);
    }

    /// <summary>A heart has grown back there, and what runs out in an hour is saved as ending a moment later each time.</summary>
    [Fact]
    public void HeartsAndRunningTimesEndNothingHere()
    {
        StartAtLevel(30);
        ForbidRaces();
        (Profile["life"], Profile["unlimited_bomb"]) = (2, TimeSpan.TicksPerHour);
        UIAssistant.main.ShowPage(PageType.SideBarWindow);
        WaitForPage(PageType.SideBarWindow);
        GoOnElsewhere(static there => (there["life"], there["unlimited_bomb"]) = (3, there["unlimited_bomb"] + TimeSpan.TicksPerSecond));
        Frames(60);
        Assert.Equal((PageType.SideBarWindow, 3), (Page, Profile["life"]));
    }

    /// <summary>What was won before he was asked to begin is dropped by every start of the game, also by that of the other window.</summary>
    [Fact]
    public void AWinThatRuffoDoesNotCountEndsNothingHere()
    {
        StartAtLevel(47);
        WinLevels(2);
        var ruffo = MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)!.EventParameters.Guid;
        var game = MechanicsAssistant.main;
        GoOnElsewhere(there => there.GetGameEventData(ruffo).progress = 0);
        Assert.Same(game, MechanicsAssistant.main);
    }

    /// <summary>Behind other windows, too, there is something to see.</summary>
    [Fact]
    public void WhoLeavesAtOnceStillSeesTheFirstPage()
    {
        StartAtLevel(30);
        GoOnElsewhere(static there => there["gold"] += 100, leavesAtOnce: true);
        Frames(3);
        Assert.Equal(PageType.Loading, Page);
    }

    /// <summary>The level here is won first. Then the map shows the place that the player has reached there.</summary>
    [Fact]
    public void ALevelInPlayCountsForTheRaceThatBeganThere()
    {
        StartAtLevel(10);
        var races = MechanicsAssistant.main.episodeRaces;
        (races.availableAfter, races.episodes[0].startLevel, races.episodes[0].finishLevel) = (5, 10, 16);
        races.Reload();
        var race = races.FindNextRace()!.settings;
        SessionAssistant.main.isPlaying = true;
        GoOnElsewhere(there =>
        {
            there.CurrentLevel = 12;
            var record = there.GetEpisodeRaceData(race.Guid);
            record.state = RaceState.Active;
            record.participantsData = [new(PLAYER_ID, ParticipantType.Player) { timeData = [1, 2] },
                .. race.botsRaceData.Select(static bot => new UserProfile.RaceParticipantData(bot.botId, ParticipantType.Bot) { timeData = [.. bot.DrawLevelsTime()] })];
        });
        WinLevels(1);
        Assert.Equal((3, 13), (Profile.GetEpisodeRaceData(race.Guid).PlayerData.timeData.Count, Profile.CurrentLevel));
        SessionAssistant.main.isPlaying = false;
        WaitForPage(PageType.Loading);
        WaitUntil(static () => Page != PageType.Loading, "the map is there");
        Assert.Equal(13, Profile.CurrentLevel);
    }
}
