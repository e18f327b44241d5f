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
                Profile["life"] = Math.Max(Profile["life"], 2);
                if (Page == PageType.LevelList && CPanel.uiAnimation == 0)
                {
                    // Now and then any level of the whole journey.
                    LevelProfileUtils.SetCurrent(Math.Min((int)Profile.CurrentLevel, 20));
                    if (random.Next(2) == 0)
                        LevelProfileUtils.SetCustomCurrent(LevelFile.Load(levels[random.Next(levels.Count)]));
                    UIAssistant.main.ShowPage(PageType.LevelStartPopup);
                    Frames(20);
                    if (Page == PageType.LevelStartPopup)
                        Tap("LevelStartPopup/Frame/Play");
                }
                else if (Session.isPlaying && random.Next(3) > 0)
                {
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

    /// <summary>Who sees the level's page sees a board, once it has come into view.</summary>
    static void Look()
    {
        if (Session is { isPlaying: true, State: SessionAssistant.SessionState.Interaction } && Page == PageType.Field && CPanel.uiAnimation == 0)
            Assert.True(FieldAssistant.main.fields.Count > 0 && Slot.all.Values.Any(static slot => slot.Exists()), "the board is empty");
    }

    /// <summary>Presses on until there is something to play again: the board or the map.</summary>
    static void WaitForRest(Wanderer player)
    {
        for (var tries = 0; tries < 150; tries++)
        {
            for (var frame = 0; frame < 300; frame++, Frames(1))
                if (Bot.CanAct || Page == PageType.LevelList && !ServiceAssistant.main.IsServiceBusy() && CPanel.uiAnimation == 0 && Location.main!.InputEnabled)
                    return;
            player.Act();
        }
        Assert.Fail($"nothing to do on page {Page}, {UIAssistant.main.HistoryToString()}, {Session.State}, interaction {Session.interaction}, rest {Session.CanIWait()}, moves {Session.MovesCount}, panels {CPanel.uiAnimation}, lesson {Game.Tutorial.IsActive()}");
    }
}
