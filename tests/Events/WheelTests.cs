/*
 * Follows the daily prize wheel through a whole turn and checks its odds. The long test reaches
 * the level that opens the wheel, turns it, restarts the game before the prize is taken and then
 * takes it. Its steps build on each other, so their order matters. The short test sets the chances
 * of the slices by hand and spins without the window.
 */
namespace Lirra.Tests.Events;

public class WheelTests : EventJourney
{
    static SpinWheel Wheel => MechanicsAssistant.main.spinWheel;

    /// <summary>
    /// Puts the first reward of each of the eight slices into one line of text, so that the wheel
    /// before and after the restart can be compared at once.
    /// </summary>
    static string Prizes => string.Join(' ', Enumerable.Range(0, 8).Select(i => Wheel.GetSector(i).reward[0].itemId + Wheel.GetSector(i).reward[0].count));

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ATurnADay(int width, int height)
    {
        Screen.Set(width, height);
        StartAtLevel(24);
        Profile.SpinWheel.nextSpin = 0;
        var prizes = Prizes;
        Assert.False(Wheel.IsAvailable());
        // At level 24 the wheel is still closed; one level more opens it once the service is
        // scheduled.
        Profile.CurrentLevel++;
        ServiceAssistant.main.ScheduleService();
        WaitForPage(PageType.SpinWheelPopup);
        Frames(20);
        TakePicture("wheel-1");
        Tap("SpinWheelPopup/Close");
        WaitForMap();
        TakePicture("wheel-0-map");
        Tap("WheelWidget");
        WaitForPage(PageType.SpinWheelPopup);
        var window = UIAssistant.main.GetPageComponent<SpinWheelUI>(PageType.SpinWheelPopup)!;
        Tap("Stand/Turn");
        Assert.True(window.spinEffect!.Particles.Length > 0);
        Frames(70);
        TakePicture("wheel-2-turns");
        WaitUntil(() => window.winSectorImage.Enabled, "the wheel stands");
        Frames(30);
        TakePicture("wheel-3-won");
        // A slice is 45 degrees wide. The remainder is the signed distance to the nearest full
        // turn, so for slice 3 both 135 and 855 degrees pass, and so does a value just below.
        Assert.Equal(0, MathF.IEEERemainder(window.reelTransform.Angle - 45 * Wheel.GetTargetReward(), 360), 0.01f);

        // What is won stays won.
        Frame.IsFocused = false;
        StartAnew();
        Start();
        WaitForPage(PageType.SpinWheelPopup);
        Assert.Equal(prizes, Prizes);
        Frames(60);
        Tap("SpinWheelPopup/Stand/Turn");
        var won = Wheel.GetSector(Wheel.GetTargetReward()).reward[0];
        var before = Profile[won.itemId];
        Frames(60);
        TakePicture("wheel-4-taken");
        Frames(165);
        TakePicture("wheel-5-rests");
        WaitForMap();
        Assert.True(Profile[won.itemId] > before);
        Assert.False(Wheel.IsAvailable());
        Assert.False(LevelListUI.main!.HasSidebarLeftItem(SpinWheel.ID));
    }

    [Fact]
    public void EachSliceWinsByItsChance()
    {
        StartOnMap();
        for (var i = 0; i < 8; i++)
            Wheel.GetSector(i).probability = i == 7 ? 5 : 0;
        Assert.Equal([7, 7, 7], new[] { Wheel.Spin(), Wheel.Spin(), Wheel.Spin() });
        for (var i = 0; i < 8; i++)
            Wheel.GetSector(i).probability = 1;
        // With equal chances, one given slice is missed by 200 spins about once in 400 billion
        // runs, so chance hardly ever fails this.
        Assert.Equal(8, Enumerable.Range(0, 200).Select(_ => Wheel.Spin()).Distinct().Count());
    }
}
