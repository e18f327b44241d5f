/*
 * Leads a player from the map into a level and out of it by every button, key and window that the
 * tests name, and checks the page, the hearts, the gold and the record of losses. StartLevel goes
 * the player's way, through the start window, and makes the level unwinnable; StartTest puts up a
 * small level directly when its type or target matters. MakeMove, RunOutOfMoves and Press are the
 * steps between. A started level has taken one heart, from 5 to 4, and the way out decides whether
 * it comes back.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Play;

/// <summary>The ways out of a level that is not won, as a player goes them: from the map and back to it.</summary>
public class LostLevelTests : GameTest
{
    static SessionAssistant Session => SessionAssistant.main;
    /// <summary>
    /// Looked up at each use, so it follows whichever level is current.
    /// </summary>
    static UserProfile.LevelItemData Record => Profile.GetLevel(LevelProfileUtils.Current!.levelID);

    /// <summary>
    /// The gold is set before the level, enough to try purchases with. The target names are copied
    /// into an array because the loop changes the counts that they belong to.
    /// </summary>
    static void StartLevel()
    {
        StartOnMap();
        Profile["gold"] = 3000;
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Frame/Play");
        WaitUntil(() => Bot.CanAct, "the level begins");
        // However lucky the moves, it can't be won.
        foreach (var kind in Session.countOfEachTargetCount.Keys.ToArray())
            Session.SetCountOfEachTargetCount(kind, 999);
    }

    /// <summary>
    /// The target is 9 boosters, which a test can reach at will through customBoostersActivated. No
    /// start window is shown, so this also works for types that the map's button doesn't lead to.
    /// </summary>
    static void StartTest(LevelProfile.Type type)
    {
        var level = LevelFile.Read("""
            { "levelID": "test", "targets": "AllBoosters", "complexTargets": [ { "type": "Boosters", "count": 9 } ], "limit": 9,
              "fields": [ { "colorCount": 5, "plan": [ "vvvvvv", "......", "......", "......", "......" ] } ] }
            """, "test");
        (level.levelNumber, level.LevelType) = (1, type);
        LevelProfileUtils.SetCustomCurrent(level);
        FieldAssistant.main.StartLevel();
        WaitUntil(() => Bot.CanAct, "the level begins");
    }

    /// <summary>
    /// Comes back as soon as the move is counted. Pieces may still be falling then, and some tests
    /// rely on that.
    /// </summary>
    static void MakeMove()
    {
        var bot = new Bot();
        for (var before = Session.CurrentMoveNumber; Session.CurrentMoveNumber == before; Frames(1))
            Assert.True(bot.Act());
    }

    /// <summary>
    /// With one move left, the next one ends the level, however large its limit is.
    /// </summary>
    static void RunOutOfMoves()
    {
        Session.MovesCount = 1;
        MakeMove();
        WaitForPage(PageType.NoMoreMoves);
    }

    /// <summary>
    /// Waits for the next page too, so calls can follow each other without waits between them.
    /// </summary>
    static void Press(string button, PageType next)
    {
        Decide(button);
        WaitForPage(next);
    }

    /// <summary>Whatever no check has foreseen: the player is told, has lost nothing, and can go on.</summary>
    [Fact]
    public void ALevelThatCantBeBuiltLeadsBackToTheMapWithItsHeart()
    {
        StartOnMap();
        var hearts = Profile["life"];
        // The slot names a content that doesn't exist, so the level fails only when its board is
        // built, after the start window.
        LocationsAssistant.main.GetLevelByNumber(1)!.fields[0].slots[^1].holder.contents.Add(new() { name = "Nothing" });
        using (var errors = new ExpectedErrors())
        {
            Tap("LevelListUI/Safe/Way/Play");
            WaitForPage(PageType.LevelStartPopup);
            Tap("LevelStartPopup/Frame/Play");
            WaitForPage(PageType.WarningPopup);
            // Exactly one error is expected, and it has to name the content that couldn't be made.
            Assert.Contains("Nothing", Assert.Single(errors.Lines));
        }
        TakePicture("unplayable");
        Assert.Equal(hearts, Profile["life"]);
        Tap("WarningPopup/Frame/Button");
        WaitForMap();
        // The map must still react; the start window is enough, since the level itself is as
        // broken as before.
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
    }

    /// <summary>The window comes by itself, over a board on which the player may still be busy.</summary>
    [Fact]
    public void WhoSwipesOnAsTheWindowComesPaysNothing()
    {
        StartLevel();
        RunOutOfMoves();
        var gold = Profile["gold"];
        // A tap in the first moments of the window must change neither page nor gold. The same
        // button works through Press afterwards, which shows that it was only held back.
        Tap("NoMoreMoves/Frame/PlayOn");
        Frames(20);
        Assert.Equal((PageType.NoMoreMoves, gold), (Page, Profile["gold"]));
        Press("NoMoreMoves/Frame/PlayOn", PageType.Field);
        Assert.True(Profile["gold"] < gold);
    }

    [Fact]
    public void MovesAreBoughtAtRisingPricesUntilThePlayerGivesUp()
    {
        StartLevel();
        // The last offer is appended once more, since its price stays when the list is used up:
        // with offers A, B, C the purchases are A, B, C, C.
        foreach (var offer in Session.extraPayments.Append(Session.extraPayments[^1]))
        {
            RunOutOfMoves();
            // One gold short leads to the store instead of a purchase, and closing the store leads
            // back to the offer.
            Profile["gold"] = offer.gold - 1;
            Press("NoMoreMoves/Frame/PlayOn", PageType.Store);
            TakePicture("store");
            Press("Store/Safe/Roof/CloseButton", PageType.NoMoreMoves);
            // Now the gold is exactly enough, so 0 must remain and the moves must be those of the
            // offer.
            var gold = Profile["gold"] = offer.gold;
            Press("NoMoreMoves/Frame/PlayOn", PageType.Field);
            Assert.Equal((offer.moves, gold - offer.gold), (Session.MovesCount, Profile["gold"]));
        }

        RunOutOfMoves();
        Press("NoMoreMoves/Frame/CloseButton", PageType.GiveUp);
        Press("GiveUp/Frame/Stay", PageType.NoMoreMoves);
        Press("NoMoreMoves/Frame/CloseButton", PageType.GiveUp);
        Press("GiveUp/Frame/Leave", PageType.YouLose);
        // The heart was taken at the start, so the loss adds to the record but takes no second
        // one.
        Assert.Equal((4, 1, 0), (Profile["life"], Record.loses, Record.wins));

        Tap("YouLose/Frame/Play");
        WaitUntil(() => Bot.CanAct, "the level begins again");
        // Playing again takes the next heart, from 4 to 3, and begins with the level's full limit
        // rather than with bought moves.
        Assert.Equal((3, LevelProfileUtils.Current!.limit, SessionAssistant.SessionState.Interaction), (Profile["life"], Session.MovesCount, Session.State));
    }

    /// <summary>The lost board is still on its way out when the player is quick.</summary>
    [Fact]
    public void TryAgainIsANewLevelThatNothingOfTheLostOneDisturbs()
    {
        StartLevel();
        RunOutOfMoves();
        Press("NoMoreMoves/Frame/CloseButton", PageType.GiveUp);
        Tap("GiveUp/Frame/Leave");
        WaitUntil(static () => Page == PageType.YouLose && CPanel.uiAnimation == 0, "the window can be pressed");
        // The handler is called directly, in the very frame in which the window has come to rest,
        // so that no time is lost on a tap.
        SceneUtils.FindObject("YouLose/Frame/Play", includeInactive: false)!.Get<Button>()!.onClick.Invoke();

        var isCovered = false;
        WaitUntil(() =>
        {
            // Once the loading page has stood still, this stays true. From then until the bot can
            // act, either the clouds or the field must be there, or the player would look at
            // nothing.
            isCovered |= UIAssistant.main.IsPageVisible(PageType.Loading) && CPanel.uiAnimation == 0;
            if (isCovered && !Bot.CanAct)
                Assert.True(GameLoader.main!.clouds!.IsActive || UIAssistant.main.IsPageVisible(PageType.Field), "nothing is to be seen");
            return Bot.CanAct;
        }, "the level begins again");
        // Time for whatever the old board still has running. Afterwards there must be one field,
        // with all its slots alive, and only one more heart gone.
        Frames(200);
        Assert.Equal((SessionAssistant.SessionState.Interaction, 3, 1), (Session.State, Profile["life"], FieldAssistant.main.fields.Count));
        Assert.True(Slot.all.Values.All(static slot => slot.Exists()) && Bot.CanAct);
    }

    /// <summary>Thanks for a video that brought a heart, or for friends when their network answers late, or what a hidden table is.</summary>
    [Theory]
    [InlineData(PageType.VideoWatchedThanksPopup)]
    [InlineData(PageType.RewardPopup)]
    [InlineData(PageType.SecretInfoPopup)]
    public void WhatOpensOverALostLevelsWindowLeadsBackToIt(PageType page)
    {
        StartOnMap();
        StartTest(LevelProfile.Type.Secret);
        // Goes straight to the question, without the gear and its menu.
        Session.StartGiveUp(noMoreMoves: false);
        WaitForPage(PageType.GiveUp);
        Press("GiveUp/Frame/Leave", PageType.YouLose);
        UIAssistant.main.ShowPage(page);
        Frames(60);
        Assert.Equal(page, Page);
        // Escape closes the page on top, and the lost level's window has to be under it, not the
        // map or the field.
        Injected.Key(Key.Escape);
        WaitForPage(PageType.YouLose);
    }

    /// <summary>"No matches left", it says just then.</summary>
    [Fact]
    public void WhoIsAskedDuringANoticeCanPlayOn()
    {
        StartLevel();
        // The notice is up when the question comes. Staying must lead to the field, not back to
        // the notice or to the question again.
        UIAssistant.main.ShowPage(PageType.TapeReshuffle);
        Frames(10);
        Session.StartGiveUp(noMoreMoves: false);
        WaitForPage(PageType.GiveUp);
        Press("GiveUp/Frame/Stay", PageType.Field);
        Assert.False(UIAssistant.main.IsPageVisible(PageType.GiveUp));
    }

    [Fact]
    public void TheBoardIsMixedWhenTheWindowOverItHasGone()
    {
        StartLevel();
        // Neighbours differ by 1 along a row and by 2 along a column, so equal colours in a line
        // are five slots apart: (0, 0) has 0, (1, 0) has 1, (0, 1) has 2. No single swap can bring
        // three together, so the board has to be mixed.
        foreach (var (coord, slot) in Slot.all)
            slot.chip?.id = (coord.x + 2 * coord.y) % 5;
        Session.EventCounter();
        Session.StartGiveUp(noMoreMoves: false);
        // Long enough for the notice to push in, if it didn't wait. It may come only after the
        // player has chosen to stay.
        Frames(90);
        Assert.Equal(PageType.GiveUp, Page);
        Decide("GiveUp/Frame/Stay");
        WaitForPage(PageType.TapeReshuffle);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALossCountsOnceHoweverItIsAskedFor(bool leaves)
    {
        StartLevel();
        // The last move is still playing when MakeMove returns, which is the moment this test
        // needs.
        Session.MovesCount = 1;
        MakeMove();
        // Asked to leave while the last move still plays, and then offered more moves over it.
        Session.StartGiveUp(noMoreMoves: false);
        WaitForPage(PageType.NoMoreMoves);
        Press("NoMoreMoves/Frame/CloseButton", PageType.GiveUp);
        // Staying and buying moves takes the loss off the table, so the record must still be at 0
        // although leaving was asked for twice.
        if (!leaves)
        {
            Press("GiveUp/Frame/Stay", PageType.NoMoreMoves);
            Press("NoMoreMoves/Frame/PlayOn", PageType.Field);
            WaitUntil(() => Bot.CanAct, "play goes on");
            Assert.Equal(0, Record.loses);
            return;
        }
        Press("GiveUp/Frame/Leave", PageType.YouLose);
        Press("YouLose/Frame/CloseButton", PageType.LevelList);
        // Asked twice and left once: one loss, and only the heart from the start is gone.
        Assert.Equal((4, 1), (Profile["life"], Record.loses));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LeavingBeforeTheFirstMoveCostsNothing(bool callsTheCat)
    {
        StartLevel();
        // The heart is already taken here, so the 5 at the end means that it was given back.
        Assert.Equal(4, Profile["life"]);
        Tap("FieldSettings/Corner/Gear");
        Frames(20);
        Tap("FieldSettings/Corner/Quit");
        Injected.Key(Key.Escape);       // would unfold the gear again, with the heart already back
        if (callsTheCat)
            UIAssistant.main.ShowPage(PageType.BoosterCheshire);        // whose page takes the gear away
        WaitForPage(PageType.LevelList);
        Assert.Equal((5, 0, 0), (Profile["life"], Record.loses, Record.attemptsCount));
    }

    [Theory]
    [InlineData("loads", 5, 0)]
    [InlineData("has begun", 5, 0)]
    [InlineData("is played", 4, 1)]
    [InlineData("is cleared", 5, 1)]
    public void ClosingTheGameCostsAHeartOnlyAfterAMove(string moment, int hearts, int attempts)
    {
        // Stops in the middle of loading, as soon as the heart is taken and before there is a
        // board to play on.
        if (moment == "loads")
        {
            StartOnMap();
            FieldAssistant.main.StartLevel();
            WaitUntil(static () => Profile["life"] == 4, "the heart is taken");
        }
        else
            StartLevel();
        if (moment == "is played")
            MakeMove();
        // Low counts let the bot clear the targets quickly. The loop ends when none is left on the
        // field but the win isn't declared yet, as the next check makes sure.
        if (moment == "is cleared")
        {
            foreach (var kind in Session.countOfEachTargetCount.Keys.ToArray())
                Session.SetCountOfEachTargetCount(kind, 3);
            var bot = new Bot();
            WaitUntil(() => bot.Act() && Session.NoTargetsOnField(), "the last pieces fly");
            Assert.False(Session.reachedTheTarget);
        }
        var level = LevelProfileUtils.Current!.levelID;
        // The profile is read from the device after the restart, so the numbers are what was
        // really saved. Without a move the heart is back and no attempt counts; after one the
        // heart is lost, unless the targets were already cleared.
        StartAnew();
        var saved = UserProfileUtils.ReadProfileFromDevice();
        Assert.Equal((hearts, attempts), (saved["life"], saved.GetLevel(level).attemptsCount));
    }

    /// <summary>One finger says yes in the window, another presses the map's button in the moments in which the window goes.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void ALevelIsPaidForOnce(int frames)
    {
        StartOnMap();
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
        // Clicks at the button's place without waiting for any result, so that the map's button
        // can be pressed 2 or 5 frames later, while the window is going.
        Injected.Click(Camera.Main!.ToScreen(SceneUtils.FindObject("LevelStartPopup/Frame/Play", includeInactive: false)!.Position));
        Frames(1 + frames);
        Location.main!.PlayNext();
        // The level has 300 frames to begin, and the start window must not come up again in any of
        // them.
        for (var left = 300; !Session.isPlaying; left--, Frames(1))
            Assert.True(left > 0 && Page != PageType.LevelStartPopup, $"page {Page}");
        Frames(30);
        // A second start would have taken another heart and left 3.
        Assert.Equal((4, false), (Profile["life"], UIAssistant.main.IsPageVisible(PageType.LevelStartPopup)));
    }

    [Fact]
    public void LeavingASecretLevelGivesNoHeart()
    {
        StartOnMap();
        // Below the full number, so that a heart given by mistake would show as 4.
        Profile["life"] = 3;
        StartTest(LevelProfile.Type.Secret);
        Tap("FieldSettings/Corner/Gear");
        Frames(20);
        Tap("FieldSettings/Corner/Quit");
        WaitForPage(PageType.LevelList);
        Assert.Equal(3, Profile["life"]);
    }

    [Fact]
    public void LeavingLaterCostsALifeAndIsAskedFirst()
    {
        StartLevel();
        MakeMove();
        // The first round stays and the second leaves, which also shows that the gear and the
        // question work a second time.
        for (var answer = 0; answer < 2; answer++)
        {
            Tap("FieldSettings/Corner/Gear");
            Frames(20);
            Tap("FieldSettings/Corner/Quit");
            WaitForPage(PageType.GiveUp);
            if (answer == 0)
            {
                Press("GiveUp/Frame/Stay", PageType.Field);
            }
            else
                Press("GiveUp/Frame/Leave", PageType.YouLose);
        }
        Press("YouLose/Frame/CloseButton", PageType.LevelList);
        Assert.Equal((4, 1, 1), (Profile["life"], Record.loses, Record.attemptsCount));
        // The board has to be gone by the time the map is back.
        Assert.Empty(FieldAssistant.main.fields);
    }

    /// <summary>What the last move still sets off may win the level while the player is being asked.</summary>
    [Fact]
    public void AWonLevelCantBeLeft()
    {
        StartOnMap();
        StartTest(LevelProfile.Type.Regular);
        MakeMove();
        Tap("FieldSettings/Corner/Gear");
        Frames(20);
        Tap("FieldSettings/Corner/Quit");
        WaitForPage(PageType.GiveUp);
        // Reaches the target of 9 while the question is open, in place of a booster set off by the
        // last move.
        Session.customBoostersActivated.Value = 9;
        WaitUntil(() => Session.reachedTheTarget, "the level is won");
        // Leave is pressed after the win, so it must lead to the win window, with no loss recorded
        // and all five hearts there.
        Tap("GiveUp/Frame/Leave");
        WaitForPage(PageType.WinPopup);
        var record = Profile.GetLevel("test");
        Assert.Equal((5, 0, 1), (Profile["life"], record.loses, record.wins));
    }
}
