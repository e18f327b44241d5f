/*
 * Checks how TimeFormatter turns time spans into words and clock faces, and which way it rounds.
 * The constructor registers short words in a LocalizationAssistant, so an expected string shows
 * which word was picked and where it went.
 */
namespace Lirra.Tests.UI;

public class TimeFormatterTests : WorldTest
{
    public TimeFormatterTests()
    {
        var words = new GameObject("Words").Add<LocalizationAssistant>();
        // The numbered forms of the hour keep their whole key, the others shrink to their first
        // letter: 3:20:15 with declension reads 3, hour_2, 20, m.
        foreach (var word in new[] { "days", "hours", "hour_1", "hour_2", "hour_3", "minutes", "seconds" })
            words[word] = word is [.. "hour_", _] ? word : word[..1];
    }

    /// <summary>
    /// With addSecond, 45 s reads 46s and 59:59 carries over to 1h. Zero and negative spans give an
    /// empty text.
    /// </summary>
    [Theory]
    [InlineData("2.05:30:00", false, false, "2d5h")]
    [InlineData("0.03:20:15", false, true, "3hour_220m")]
    [InlineData("0.01:00:00", false, true, "1hour_1")]
    [InlineData("0.21:00:00", false, true, "21hour_3")]
    [InlineData("0.00:00:45", true, false, "46s")]
    [InlineData("0.00:59:59", true, false, "1h")]
    [InlineData("0.00:00:00", false, false, "")]
    [InlineData("-0.00:10:00", false, false, "")]
    public void Words(string span, bool addSecond, bool withDeclension, string expected)
        => Assert.Equal(expected, TimeFormatter.FormatTimeSpan(TimeSpan.Parse(span), addSecond, withDeclension));

    /// <summary>
    /// The simple clock folds days into hours: 1.02:03:04 is 24 + 2 = 26 hours.
    /// </summary>
    [Theory]
    [InlineData("1.02:03:04", false, "26:03", "1d 2h")]
    [InlineData("1.02:03:04", true, "26:03:04", "1d 2h")]
    [InlineData("0.00:59:59", true, "59:59", "59:59")]
    [InlineData("0.23:59:59", false, "23:59", "23:59:59")]
    [InlineData("1.00:00:00", false, "24:00", "1d 0h")]
    public void Clocks(string span, bool withSeconds, string simple, string smart)
    {
        Assert.Equal(simple, TimeFormatter.SimpleFormatTimeSpan(TimeSpan.Parse(span), ":", withSeconds));
        Assert.Equal(smart, TimeFormatter.FormatTimerSmart(TimeSpan.Parse(span)));
    }

    /// <summary>
    /// 59:59.5 goes up to 60:00, which carries on into the hour.
    /// </summary>
    [Theory]
    [InlineData("0.00:59:59.5", 0, 1, 0, 0)]
    [InlineData("0.23:59:59.001", 1, 0, 0, 0)]
    [InlineData("0.00:00:59", 0, 0, 0, 59)]
    public void AStartedSecondCountsAsAWholeOne(string span, int days, int hours, int minutes, int seconds)
    {
        TimeFormatter.GetTime(TimeSpan.Parse(span), out var d, out var h, out var m, out var s);
        Assert.Equal((days, hours, minutes, seconds), (d, h, m, s));
    }
}
