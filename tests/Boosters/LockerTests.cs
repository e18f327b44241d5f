/*
 * Opens the start popup of level 10 with a booster that unlocks from level 17 and checks its
 * cover, its badge and the words shown on a tap.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Boosters;

public class LockerTests : GameTest
{
    /// <summary>Under the lock there is no badge, and nobody is told that what they have used for long isn't ripe.</summary>
    [Theory]
    [InlineData(10, "It isn’t ripe yet")]
    [InlineData(50, "Only from level 17 on.")]
    public void ALockedBoosterSaysFromWhereItComesAlong(int reached, string words)
    {
        StartOnMap();
        // Only the level reached differs between the cases; the popup is for level 10 in both, so
        // 50 stands for a player long past 17 who replays an early level.
        Profile.CurrentLevel = reached;
        Profile["doublebird"] = 2;
        LevelProfileUtils.SetCurrent(10);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        // Single fails unless exactly one locker on the page unlocks from 17.
        var locker = UIAssistant.main.GetPanel(Page)!.Object.GetAllBelow<SUBoosterLocker>().Single(static one => one.unlockFrom == 17);
        Assert.True(locker.cover!.Object.IsActive);
        Assert.False(locker.Object.Child("Badge")!.IsActive);
        TakePicture($"locked-{reached}");
        Tap("SUBoosterDoublebird/Cover");
        Frames(20);
        Assert.Contains(UIAssistant.main.Object.Root.GetAllBelow<Label>(), label => label.Text.Contains(words));
    }
}
