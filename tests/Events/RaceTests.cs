/*
 * Runs the race between the player and the bots from its first won level to the prize, and checks
 * its ranking, its clock and what the map shows of it. Prepare moves the first race to level 10
 * and fixes the rivals' times, and Win then wins one level at a chosen speed. The race is held
 * twice, as a RaceEntity in the game and as data in the profile, and the two have to agree. After
 * a win the service brings up the list or the podium, and CloseList clears the way back to the
 * map.
 */
using static Lirra.Game.EpisodeRaces;

namespace Lirra.Tests.Events;

public class RaceTests : EventJourney
{
    static EpisodeRaces Races => MechanicsAssistant.main.episodeRaces;

    /// <summary>Moves the first race into the garden: levels 10 to 15, with rivals who need so many seconds for each.</summary>
    static RaceEntity Prepare(params int[] rivals)
    {
        StartAtLevel(10);
        Races.availableAfter = 5;
        var settings = Races.episodes[0];
        (settings.startLevel, settings.finishLevel) = (10, 16);
        // A rival's time lies between a minimum and a maximum, so making them equal takes chance
        // out of it. Rivals beyond those given keep their own times.
        for (var i = 0; i < rivals.Length; i++)
            foreach (var level in settings.botsRaceData[i].levelsData)
                level.completeTimeMin = level.completeTimeMax = rivals[i] * TimeSpan.TicksPerSecond;
        // The changed settings have to be in place before the reload, which sets the races up from
        // them.
        Races.Reload();
        return Races.FindNextRace()!;
    }

    /// <summary>The next level is won, in so many seconds.</summary>
    static void Win(RaceEntity race, int seconds)
    {
        WinLevels(1);
        // The win has recorded a time of its own. It is replaced both in the running race and in
        // the profile, or the two would differ after a reload; the refresh then ranks everybody by
        // the new time. 50 seconds become 500,000,000 ticks.
        race.PlayerInfo.levelsTime[^1] = race.RaceProfile.PlayerData.timeData[^1] = seconds * TimeSpan.TicksPerSecond;
        race.Refresh();
        ServiceAssistant.main.ScheduleService();
    }

    static void CloseList()
    {
        WaitUntil(() => RacePopup.SidebarWindow!.IsOpen, "the list is open");
        Frames(75);
        Tap("Race/Body/Frame/CloseButton");
        WaitForMap();
    }

    [Theory]
    [InlineData(720, 1280, 50, 1, 200)]                         // seconds a level; the place, and its gold
    [InlineData(1280, 720, 50, 1, 200)]
    [InlineData(720, 1280, 400, 5, 25)]
    [InlineData(1280, 720, 400, 5, 25)]
    public void ARaceFromItsFirstLevelToItsPrize(int width, int height, int seconds, int place, int gold)
    {
        Screen.Set(width, height);
        // At 50 seconds a level the player is ahead of all four rivals, and at 400 behind even the
        // slowest, who needs 300. That gives the places 1 and 5.
        var race = Prepare(60, 90, 120, 300);
        Win(race, seconds);
        WaitUntil(() => RacePopup.SidebarWindow!.IsOpen, "the list is open");
        Frames(80);
        TakePicture($"race-{place}-1");
        // The first effect marks the player's own head and no other, whatever the place.
        Assert.Equal(["RaceLirra"], RacePopup.SidebarWindow!.Object.GetAllBelow<RaceAvatar>().Where(head => head.effects[0].IsActive).Select(head => head.Object.Name));
        Tap("Race/Body/Frame/CloseButton");
        WaitForMap();
        Location.main!.Get<IWorldController>()!.ShowTarget(Location.main.FindLocationButton(16)!.Object, 0.1f, default);
        Frames(20);
        TakePicture($"race-{place}-map");
        Assert.True(LevelListUI.main!.HasSidebarLeftItem("EpisodeRace"));
        Assert.NotEqual(0, SceneUtils.FindObject("RaceFinish/Aura", includeInactive: false)!.Get<ParticleView>()!.Particles.Length);
        while (race.State == RaceState.Active)
        {
            Win(race, seconds);
            if (race.State != RaceState.Active)
                break;
            // The list is expected after the second and the fourth level. After the third and the
            // fifth the test goes on from the map, and the sixth win has left the loop already.
            if (race.Progress % 2 == 0)
            {
                WaitUntil(() => RacePopup.SidebarWindow!.IsOpen, "the list is open");
                Frames(80);
                TakePicture($"race-{place}-{race.Progress}");
                Tap("Race/Body/Frame/CloseButton");
            }
            WaitForMap();
        }
        WaitForPage(PageType.RaceCompletePopup);
        Assert.Equal(place, race.GetPlace(PLAYER_ID));
        TakeStrip($"race-{place}-podium", 10, 11);
        TakePicture($"race-{place}-end");
        // Read while the podium is shown, so the prize has to be paid after this point, by
        // Collect, and just once in spite of the second click.
        var before = Profile["gold"];
        Assert.Equal("Race", AudioAssistant.main.currentTrack);
        Tap("RaceCompletePopup/Collect");
        Injected.Click(Pointer.Position);                       // an eager player
        WaitForMap();
        Assert.Equal("Menu", AudioAssistant.main.currentTrack);
        Frames(60);
        Assert.Equal((RaceState.Finished, before + gold), (race.State, Profile["gold"]));
        Assert.All(LevelListUI.main.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
        // Inactive objects are searched too: the finish must be gone from the map, not merely
        // hidden.
        Assert.Null(SceneUtils.FindObject("RaceFinish", includeInactive: true));
    }

    [Fact]
    public void ItGoesOnAfterARestartWithTheSameRivalsAndPaysOnce()
    {
        var race = Prepare(60, 70, 80, 300);
        Win(race, 50);
        CloseList();
        // The times are copied to a list of their own, to be compared with what is loaded after
        // the restart.
        var times = race.RaceProfile.OpponentsData.ConvertAll(rival => rival.timeData[0]);
        // With the one above these make six wins, levels 10 to 15, which is the whole race.
        for (var i = 0; i < 5; i++)
            WinLevels(1);
        Assert.Equal(RaceState.Reward, race.State);
        Frame.IsFocused = false;                                // the window is closed before the prize is shown
        StartAnew();
        Start();
        // The race must have kept its guid, or an empty list is compared and the test fails. From
        // the old race object nothing but this guid is used after the restart.
        Assert.Equal(times,
            Races.episodes[0].Guid == race.settings.Guid ? Profile.GetEpisodeRaceData(race.settings.Guid).OpponentsData.ConvertAll(rival => rival.timeData[0]) : []);
        WaitForPage(PageType.RaceCompletePopup);
        Tap("RaceCompletePopup/Collect");
        WaitForMap();
        var gold = Profile["gold"];
        // The prize has been collected. Completing the race once more, reloading and another
        // service must leave the gold alone.
        Races.CompleteRace(race.settings.Guid);
        Races.Reload();
        ServiceAssistant.main.ScheduleService();
        WaitForMap();
        Assert.Equal(gold, Profile["gold"]);
    }

    /// <summary>Ten minutes at the door, in the middle of a level, were a lost race.</summary>
    [Fact]
    public void ItsClockStandsWhileThePlayerIsAway()
    {
        StartAtLevel(10);
        LocationsAssistant.main.LoadLevel(10);
        WaitUntil(static () => SessionAssistant.main.isPlaying, "the level begins");
        var before = SessionAssistant.main.GetCurrentSessionTime();
        Frame.IsFocused = false;
        Frame.Run(600);
        Frame.IsFocused = true;
        Frames(30);
        // The 30 frames after the return make one second, and that is all the clock may have
        // gained. The long run without focus must not count.
        Assert.Equal(1, TimeSpan.FromTicks(SessionAssistant.main.GetCurrentSessionTime() - before).TotalSeconds, tolerance: 0.01);
    }

    [Fact]
    public void ItsWidgetComesWithTheLevelThatItWaitsFor()
    {
        // The race keeps its own settings here: at level 20 there is no widget yet, and winning
        // that level brings it.
        StartAtLevel(20);
        Assert.False(LevelListUI.main!.HasSidebarLeftItem("EpisodeRace"));
        WinLevels(1);
        Frames(2);
        Assert.True(LevelListUI.main.HasSidebarLeftItem("EpisodeRace"));
    }

    /// <summary>Each visit builds the map anew.</summary>
    [Fact]
    public void ItsFinishStandsThereWhenThePlayerComesBack()
    {
        Win(Prepare(60, 70), 50);
        CloseList();
        foreach (var place in new[] { "JamOrchard", "TeaGarden" })
        {
            LocationsAssistant.main.LoadLocation(place);
            WaitUntil(() => LocationsAssistant.main.IsLocationLoaded(place), $"{place} is there");
            WaitForMap();
        }
        // Exactly one: the finish must be set up again on the rebuilt map, but not twice.
        Assert.Single(Location.main!.FindLocationButton(16)!.Object.GetAllBelow<RaceFinish>());
    }

    /// <summary>Some players are asked to the next level as soon as Lirra has arrived there.</summary>
    [Fact]
    public void WhoReadsTheListIsNotAskedToTheNextLevel()
    {
        Win(Prepare(60, 70), 50);
        CloseList();
        Profile.GetABTestingData().Add(new() { testId = "autostart", variantId = "autostart_yes", started = true });
        // The jump to level 14 gives Lirra a way to walk, so that the list can be opened before
        // she arrives.
        Profile.CurrentLevel = 14;
        ServiceAssistant.main.StartServiceRoutine();
        var heroine = PlayerController.main!.characterNavigation;
        WaitUntil(() => heroine.IsMoving, "she sets out");
        RacePopup.SidebarWindow!.Open();
        WaitUntil(() => !heroine.IsMoving, "she has arrived");
        // Time enough for the question to come, if it were still asked with the list open.
        Frames(60);
        Assert.Equal((PageType.LevelList, true), (Page, RacePopup.SidebarWindow.IsOpen));
    }

    /// <summary>
    /// The race starts at level 10. With one level won, at 11, it is still taken up, but at 12 it
    /// is closed without having been run.
    /// </summary>
    [Theory]
    [InlineData(9, RaceState.Idle)]
    [InlineData(10, RaceState.Idle)]
    [InlineData(11, RaceState.Active)]
    [InlineData(12, RaceState.Finished)]
    public void ARaceThatWasMissedNeverBegins(int level, RaceState state)
    {
        var race = Prepare();
        Profile.CurrentLevel = level;
        Races.Reload();
        Assert.Equal(state, race.State);
    }

    /// <summary>Times in seconds; the first row is the player's.</summary>
    [Theory]
    [InlineData("60 50 70|40 70 70 30", "1 3, 2 3")]            // in the same time as far counts as there; then the quicker levels count
    [InlineData("60|61 1", "1 1, 2 0")]
    [InlineData("60|60|60", "1 1, 2 1, 3 1")]
    [InlineData("60 50|80 80|20 20|70 1", "3 2, 4 1, 1 2, 2 2")]
    public void PlacesGoByLevelsAndThenByTime(string times, string standings)
    {
        StartAtLevel(5);
        var race = new RaceEntity(new() { startLevel = 10, finishLevel = 16 });
        var rows = times.Split('|');
        // The player's level has to match the number of times in the first row, counted from the
        // race's start: three times make it 13.
        Profile.CurrentLevel = 10 + rows[0].Split(' ').Length;
        for (var i = 0; i < rows.Length; i++)
            race.AddParticipant(new(i == 0 ? PLAYER_ID : $"{i}", i == 0 ? ParticipantType.Player : ParticipantType.Bot)
            {
                levelsTime = [.. rows[i].Split(' ').Select(long.Parse)],
            });
        race.Refresh();
        // The places are listed in the order in which the participants were added. In the last
        // case the player needs 110 for two levels. Rival 1 has done one by then (80), rival 2
        // both in 40 and rival 3 both in 71, so the player is third, and the rivals are fourth,
        // first and second.
        Assert.Equal(standings, string.Join(", ", race.Placements.Values.Select(one => $"{one.place} {one.progress}")));
    }
}
