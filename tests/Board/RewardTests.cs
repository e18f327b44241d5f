/*
 * Adds two timed rewards of one item whose units differ, and expects a converted sum plus a single
 * logged error.
 */
namespace Lirra.Tests.Board;

public class RewardTests : WorldTest
{
    /// <summary>
    /// The sum comes out in the finer unit: 1 day + 2 hours gives 26 hours.
    /// </summary>
    [Theory]
    [InlineData(30, TimeUnit.Minutes, 1, TimeUnit.Hours, 90, TimeUnit.Minutes)]
    [InlineData(1, TimeUnit.Days, 2, TimeUnit.Hours, 26, TimeUnit.Hours)]
    public void TimesInDifferentUnitsAddUpToTheTimeThatThePlayerGets(long a, TimeUnit unitA, long b, TimeUnit unitB, long sum, TimeUnit unit)
    {
        using var errors = new ExpectedErrors();
        var both = new LevelRewardItem("unlimited_lifes", a, true, unitA) + new LevelRewardItem("unlimited_lifes", b, true, unitB);
        Assert.Equal((sum, unit), (both.count, both.timeUnit));
        Assert.EndsWith("unlimited_lifes timeUnits are not equals", Assert.Single(errors.Lines));
    }
}
