/*
 * Random play on the whole game, repeatable by its seed, which must never leave the player stuck.
 * A Bot makes moves on the board while a Wanderer does the rest, and Look checks the board after
 * every turn. The first test stays in one run of the game and starts many levels from the map; the
 * second lives through four days, with a restart and a clock jump before each. Both end in
 * WaitForRest, which demands that the board or the map becomes usable again, and both report a
 * failure together with the Wanderer's story.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Play;

/// <summary>Levels in the hands of somebody who plays a little, and presses whatever there is in between.</summary>
public class RestlessPlayerTests : GameTest
{
    static SessionAssistant Session => SessionAssistant.main;

    [Theory]
    [MemberData(nameof(Seeds), 2)]
    public void ThereIsAlwaysABoardToPlayOrAWayToTheMap(int seed)
    {
        StartOnMap();
        // Seeds that aren't negative start between level 3 and level 19.
        Profile.CurrentLevel = 3 + seed % 17;
        Profile["gold"] = seed % 2 == 0 ? 2000 : 100;           // too little leads to the shop, also out of a level
        var opener = Device.LinkOpener;
        Device.LinkOpener = static _ => true;
        var (player, bot, random) = (new Wanderer(seed), new Bot(), new Random(seed));
        var levels = Assets.Files("levels", "*.json").ToList();
        try
        {
            for (var i = 0; i < 150; i++)
            {
                // Lives are topped up each turn, so that lost levels can't use them up within the
                // 150 turns.
                Profile["life"] = Math.Max(Profile["life"], 2);
                if (Page == PageType.LevelList && CPanel.uiAnimation == 0)
                {
                    // Now and then any level of the whole journey.
                    LevelProfileUtils.SetCurrent(Math.Min((int)Profile.CurrentLevel, 20));
                    // About half the starts replace the current level by one drawn from all the
                    // level files.
                    if (random.Next(2) == 0)
                        LevelProfileUtils.SetCustomCurrent(LevelFile.Load(levels[random.Next(levels.Count)]));
                    UIAssistant.main.ShowPage(PageType.LevelStartPopup);
                    Frames(20);
                    // The popup may not be there after 20 frames; then the next turn deals with
                    // whatever page is shown.
                    if (Page == PageType.LevelStartPopup)
                        Tap("LevelStartPopup/Frame/Play");
                }
                else if (Session.isPlaying && random.Next(3) > 0)
                {
                    // In about one of 60 bot turns the moves are cut to one at most, so that
                    // levels also come to their end within the run.
                    if (random.Next(60) == 0)
                        Session.MovesCount = Math.Min(Session.MovesCount, 1);
                    for (var frame = random.Next(60); frame > 0; frame--, Frames(1))
                        bot.Act();
                }
                else
                    player.Act();
                Look();
            }
            Screen.Set(720, 1280);
            Profile["gold"] = 9000;                             // whoever has none comes back to the shop for a long time
            WaitForRest(player);
        }
        catch (Exception error)
        {
            Assert.Fail($"{error.Message}\n{player.Story}");
        }
        finally
        {
            Device.LinkOpener = opener;
        }
    }

    /// <summary>Some days anywhere on the journey, with all that it has to offer; the game is closed, or dies, at any moment, and the clock is set anew.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 2)]
    public void EachDayEndsWhereThePlayerCanGoOn(int seed)
    {
        var (random, opener) = (new Random(seed), Device.LinkOpener);
        // The clock's lambda captures this variable, so adding to it below moves the device's
        // clock at once, while the uptime stands still at zero.
        var (player, now) = (new Wanderer(seed), new DateTime(2026, 5, 4, 10, 0, 0));
        (DeviceClock.Source, DeviceClock.Uptime, Device.LinkOpener) = (() => now, () => TimeSpan.Zero, static _ => true);
        HasEvents = true;
        try
        {
            Preferences.SetInt("TermsOfUse", 1);
            Start();
            var levels = LocationsAssistant.main.locations.Sum(static place => LocationsAssistant.main.GetLocationInfo(place.locationName)!.profiles.Count);
            var level = (int)(Profile.CurrentLevel = 1 + random.Next(levels));
            Profile["gold"] = random.Next(4000);
            // The drawn level has to be in the save before the first crash or restart, as the
            // check after day one compares with it.
            ProfileAssistant.main.Save();
            for (var day = 0; day < 4; day++)
            {
                if (random.Next(3) == 0)
                    Crash();
                else
                    StartAnew();
                // The clock moves between two runs of the game: a quarter of the days up to 89
                // minutes on, a quarter up to 39 hours back, the other half up to 215 hours on.
                now += random.Next(4) switch
                {
                    0 => TimeSpan.FromMinutes(random.Next(90)),
                    1 => -TimeSpan.FromHours(random.Next(40)),
                    _ => TimeSpan.FromHours(random.Next(24 * 9)),
                };
                Start();
                Live(player, random);
                // Here the level is still the one from the end of the day before, so a restart
                // that lost progress shows up as a smaller number.
                Assert.True(Profile.CurrentLevel >= level, $"level {level} was won, and {Profile.CurrentLevel} is the next");
                level = (int)Profile.CurrentLevel;
                Assert.InRange(Profile["gold"], 0, int.MaxValue);
            }
        }
        catch (Exception error)
        {
            Assert.Fail($"{error.Message}\n{player.Story}");
        }
        finally
        {
            (DeviceClock.Source, DeviceClock.Uptime, Device.LinkOpener) = (null, null, opener);
        }
    }

    static void Live(Wanderer player, Random random)
    {
        var bot = new Bot();
        for (var i = 0; i < 100; i++)
        {
            if (random.Next(40) == 0)
                LocalizationAssistant.main.LearnLanguage(LocalizationAssistant.main.languages[random.Next(LocalizationAssistant.main.languages.Count)]);
            // Two of three turns on a running level go to the bot, for 0 to 59 frames; the rest,
            // and all turns elsewhere, to the player.
            if (Session.isPlaying && random.Next(3) > 0)
                for (var frame = random.Next(60); frame > 0; frame--, Frames(1))
                    bot.Act();
            else if (Page == PageType.LevelList && Location.main != null && random.Next(2) == 0)
                player.ActOnMap();
            else
                player.Act();
            Look();
        }
        Screen.Set(720, 1280);
        WaitForRest(player);
    }

    /// <summary>Who sees the level's page sees a board, once it has come into view.</summary>
    static void Look()
    {
        // During animations, on other pages or outside the interaction state this passes without
        // looking, since the board may rightly be missing then.
        if (Session is { isPlaying: true, State: SessionAssistant.SessionState.Interaction } && Page == PageType.Field && CPanel.uiAnimation == 0)
            Assert.True(FieldAssistant.main.fields.Count > 0 && Slot.all.Values.Any(static slot => slot.Exists()), "the board is empty");
    }

    /// <summary>Presses on until there is something to play again: the board or the map.</summary>
    static void WaitForRest(Wanderer player)
    {
        for (var tries = 0; tries < 600; tries++)
        {
            // Up to 300 frames are allowed on the field, where cascades and endings take time, and
            // 40 elsewhere, before the player presses something again.
            for (var frame = Page == PageType.Field ? 300 : 40; frame > 0; frame--, Frames(1))
                if (Bot.CanAct || Page == PageType.LevelList && !ServiceAssistant.main.IsServiceBusy() && CPanel.uiAnimation == 0 && Location.main!.InputEnabled)
                    return;
            player.Act();
        }
        Assert.Fail($"nothing to do on page {Page}, {UIAssistant.main.HistoryToString()}, {Session.State}, interaction {Session.interaction}, "
            + $"rest {Session.CanIWait()}, moves {Session.MovesCount}, panels {CPanel.uiAnimation}, lesson {Game.Tutorial.IsActive()}");
    }
}
