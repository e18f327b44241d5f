namespace Lirra.Tests.Runtime;

public class PaceTests
{
    /// <summary>Runs frames that take so long, for so many seconds.</summary>
    /// <returns>how many there were</returns>
    static int Run(Pace pace, float milliseconds, float seconds)
    {
        var count = 0;
        for (var left = (double)seconds; left > 0; count++)
            left -= Math.Max(pace.Next(60, milliseconds / 1000), milliseconds / 1000);
        return count;
    }

    [Fact]
    public void ASlowMachineGetsEverySecondFrameUntilItIsQuickAgain()
    {
        var pace = new Pace();
        Assert.Equal(60, Run(pace, 12, 1), 1f);
        Run(pace, 300, 0.3f);                       // something was loaded
        Assert.False(pace.IsHalved);
        Run(pace, 24, 0.3f);
        Assert.Equal(30, Run(pace, 24, 1), 1f);
        Run(pace, 12, 1.5f);
        Assert.Equal(60, Run(pace, 12, 1), 1f);
    }

    /// <summary>Frames that take long only while there are many of them must not make it change its mind every second.</summary>
    [Fact]
    public void ItTriesEverLessOften()
    {
        var pace = new Pace();
        var changes = 0;
        for (var (time, was) = (0.0, false); time < 60; was = pace.IsHalved)
        {
            time += pace.Next(60, pace.IsHalved ? 0.015 : 0.025);
            changes += pace.IsHalved != was ? 1 : 0;
        }
        Assert.InRange(changes, 5, 13);
    }

    [Fact]
    public void CalmMomentsGetHalfTheFramesUntilSomethingHurriesOrIsTouched()
    {
        var pace = new Pace();
        foreach (var (movement, isTouched) in new[] { (0.0, true), (0.01, false) })
        {
            for (var i = 0; i < 60; i++)
                pace.Note(1 / 60.0, movement: 0.001, isTouched: false);
            Assert.Equal(30, Run(pace, 5, 1), 1f);
            pace.Note(1 / 30.0, movement, isTouched);
            Assert.Equal(60, Run(pace, 5, 1), 1f);
        }
    }
}
