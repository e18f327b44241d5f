/*
 * Ends the program at chosen moments, by a crash or by loss of focus, starts it again on the same
 * saved data and compares the booster counts from before and after. One test sweeps the moment
 * from the tap on Play until the board is open, the other cuts off a single booster at fixed
 * frames. In both, the counts must be read or the end forced before StartAnew, and Start must
 * follow it before the Profile is looked at again.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Boosters;

/// <summary>However and whenever the program ends: a booster is the player's until it is charged, and is charged once.</summary>
public class KilledTests : GameTest
{
    const int Owned = 3;

    static readonly string[] taken = ["bomb", "colorbomb"];

    /// <summary>
    /// Read from the Profile on each use, so the same expression gives the counts before the end
    /// and the loaded ones after it.
    /// </summary>
    static (long, long) Left => (Profile[taken[0]], Profile[taken[1]]);

    /// <summary>On the map with two boosters chosen for the next level, all of it saved.</summary>
    static void Choose()
    {
        StartOnMap();
        Profile.CurrentLevel = 20;
        foreach (var id in taken)
            Profile[id] = Owned;
        ProfileAssistant.main.Save();
        LevelProfileUtils.SetCurrent(20);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        Frames(5);
        Tap("SUBoosterBomb");
        Tap("SUBoosterColorBomb");
    }

    [Theory, Trait("Length", "Long")]
    [InlineData(false)]
    [InlineData(true)]
    public void ChosenBoostersAreNeitherLostNorDoubled(bool isCrash)
    {
        var seen = new HashSet<(long, long)>();
        // Without an upper bound: the rounds stop only at the break below, once a round lasts long
        // enough for the board to open.
        for (var moment = 0; ; moment += 23)
        {
            // Creating the folder first keeps Delete from throwing when there is none; each round
            // then begins without the last one's saves.
            Directory.Delete(Directory.CreateDirectory(Folders.Data).FullName, recursive: true);
            Preferences.Forget();
            Choose();
            Tap("Play");
            var isOpen = false;
            // In round 0 the body never runs, so the program ends right after the tap on Play.
            for (var frame = 0; frame < moment && !isOpen; frame++, Frames(1))
                isOpen = Play.Bot.CanAct && Slot.all.Values.Any(static slot => slot.chip?.chipType == "ColorBomb");
            var left = Left;
            if (isCrash)
                Crash();
            else
                Frame.IsFocused = false;
            StartAnew();

            Start();
            seen.Add(Left);
            // A crash may lose an unsaved charge and so give back 3 and 3, but loss of focus has
            // to keep exactly what was left.
            Assert.Contains(Left, isCrash ? new[] { left, (Owned, Owned) } : [left]);
            Assert.InRange(Left.Item1, Owned - 1, Owned);
            Assert.InRange(Left.Item2, Owned - 1, Owned);
            if (isOpen)
            {
                Assert.Equal((Owned - 1, Owned - 1), left);
                break;
            }
            StartAnew();
        }
        // At least one round must have ended with nothing charged, or the sweep began too late to
        // prove anything.
        Assert.Contains((Owned, Owned), seen);
    }

    /// <summary>The cat is paid for when he hits, and only then.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(15, false)]
    [InlineData(60, true)]
    public void TheCatIsPaidWhenHeHits(int frames, bool isPaid)
    {
        StartOnMap();
        Profile.CurrentLevel = 20;
        Profile["cheshire"] = Owned;
        LevelProfileUtils.SetCurrent(20);
        FieldAssistant.main.StartLevel();
        WaitUntil(static () => Play.Bot.CanAct, "the board can be played", 60);
        Frames(10);
        Tap("FieldBoosters/Cheshire");
        Frames(12);
        var wanted = Slot.all.Values.First(static slot => slot is { visible: true, chip.chipType: "SimpleChip" } && slot.CanCrushObject());
        Tap(ControlAssistant.main.controlCamera!.ToScreen(wanted.Object.Position));
        // Counted from the tap on the target: after 2 or 15 frames all 3 are still owned, after 60
        // there are 2.
        Frames(frames);
        Frame.IsFocused = false;
        StartAnew();
        Start();
        Assert.Equal(isPaid ? Owned - 1 : Owned, Profile["cheshire"]);
    }
}
