/*
 * Feeds support messages through KelvoDeskProcessor as Base64 text and reads the result back from
 * Profile.Messages, checking which language's text and which gifts come out, that an id counts
 * once, and that malformed input ends quickly.
 */
using System.Text;

namespace Lirra.Tests.Backend;

public class SupportMessageTests : Profile.ProfileTest
{
    static UserProfile.MessageData? Take(string text, string id = "1")
    {
        KelvoDeskProcessor.ProcessMessage(new(id, Convert.ToBase64String(Encoding.UTF8.GetBytes(text))));
        return Profile.Messages.Find(message => message.id == id);
    }

    /// <summary>
    /// Gifts are written as name:value, and the blanks around both go. Of the four inventory tags
    /// in the third row, "gold" and "a:b:c" yield nothing, while "life:x" stays as a gift with
    /// value 0.
    /// </summary>
    [Theory]
    [InlineData("<xx>Hallo</xx><en> Hello,\n\nLirra </en>", "Hello,\n\nLirra", "")]
    [InlineData("<xx>Hallo</xx><OWN>Own</OWN>", "Own", "")]
    [InlineData("<en>A</en><inventory> gold : 100 </inventory><inventory>gold</inventory><inventory>a:b:c</inventory><inventory>life:x</inventory>", "A", "gold 100, life 0")]
    [InlineData("no tags at all", "", "")]
    public void AMessageHasItsTextAndItsGiftsAndCountsOnce(string text, string expected, string gifts)
    {
        StartGame();
        var message = Take(text.Replace("OWN", Device.Language))!;
        Assert.Equal((expected, gifts), (message.message, string.Join(", ", message.inventory.Select(gift => $"{gift.name} {gift.value}"))));
        // Take uses id "1" again, so the second text must be dropped and Find must return the very
        // same object.
        Assert.Same(message, Take("<en>Other</en>"));
        Assert.Single(Profile.Messages);
    }

    [Fact]
    public void HostileTextsCostNoTime()
    {
        StartGame();
        var start = Environment.TickCount64;
        Assert.ThrowsAny<Exception>(() => Take(new string('<', 100_000)));
        Assert.ThrowsAny<Exception>(() => KelvoDeskProcessor.ProcessMessage(new("2", "no Base64!")));
        // Either outcome will do here, a parsed message or a regex timeout; only the time measured
        // below decides.
        try
        {
            Take(string.Concat(Enumerable.Repeat("<a>", 7000)), "3");
        }
        catch (System.Text.RegularExpressions.RegexMatchTimeoutException)
        {
        }
        Assert.InRange(Environment.TickCount64 - start, 0, 1500);
    }
}
