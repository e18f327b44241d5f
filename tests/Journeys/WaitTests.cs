/*
 * Measures in frames how long an idle player waits at three points: from the start window to the
 * first possible move, from the cleared board to the win window, and from the map to the next
 * start window. During the second wait it also takes pictures and counts those that show nothing.
 */
using Lirra.Tests.Play;

namespace Lirra.Tests.Journeys;

/// <summary>What a player who touches nothing has to wait for, and what there is to see meanwhile.</summary>
public class WaitTests : GameTest
{
    static SessionAssistant Session => SessionAssistant.main;

    [Fact]
    public void APlayedLevelKeepsNobodyWaitingBeforeAnEmptyScreen()
    {
        Dice.Seed(7);
        StartOnMap();
        TapOnMap(Location.main!.FindLocationButton(1)!.Object);
        WaitForPage(PageType.LevelStartPopup);
        Tap("LevelStartPopup/Play");
        Assert.InRange(SecondsUntil(() => Bot.CanAct), 4, 5.4f);

        var bot = new Bot();
        while (!Session.reachedTheTarget)
        {
            Assert.True(bot.Act());
            Frames(1);
        }
        WaitUntil(() => !GameCamera.main.IsFieldVisible, "the board has left", seconds: 60);
        var empty = 0;
        // The condition is the probe as well: whenever it is asked, it takes a picture and checks
        // that level 2 is still closed.
        Assert.InRange(SecondsUntil(() =>
        {
            empty += IsEmpty(Offscreen.Take()) ? 1 : 0;
            FinishPictures(TimeSpan.FromSeconds(1 / 30f));      // as long as a frame lasts in the game
            Assert.False(Location.main!.FindLocationButton(2)!.open!.IsActiveInTree, "the next level opens only when she goes there");
            return Page == PageType.WinPopup && CPanel.uiAnimation == 0;
        }), .5f, 2);
        // At 30 frames a second, seven empty pictures pass and eight fail.
        Assert.InRange(empty / 30f, 0, .25f);

        WaitForPage(PageType.LevelList);
        Assert.False(Location.main!.InputEnabled);              // she still walks, but who is in a hurry goes on at once
        Tap("LevelListUI/Safe/Way/Play");
        Assert.InRange(SecondsUntil(static () => Page == PageType.LevelStartPopup), 0, .5f);
        WaitForPage(PageType.LevelStartPopup);
    }

    static float SecondsUntil(Func<bool> condition)
    {
        var start = Clock.FrameCount;
        WaitUntil(condition, "it goes on");
        // 45 frames are 1.5 seconds, however long the test itself takes.
        return (Clock.FrameCount - start) / 30f;
    }

    static bool IsEmpty(Picture picture)
    {
        const int Rows = 12;
        // Compares a grid of 12 by 12 points with the corner pixel, which is point 0. Point 13
        // lies at column 1, row 1.
        for (var i = 1; i < Rows * Rows; i++)
            if (picture[i % Rows * picture.Width / Rows, i / Rows * picture.Height / Rows] != picture[0, 0])
                return false;
        return true;
    }
}
