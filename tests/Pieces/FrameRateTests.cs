/*
 * Plays the same event on the same board at 30 and at 60 frames a second and compares how long the
 * board stays busy. Measure lays the board, changes the rate, starts the event and watches the
 * session's swaps and Chip.busyList until they have been quiet for a while. It sets the rate back
 * to 30 before it returns, so the next board is laid at that pace again.
 */
namespace Lirra.Tests.Pieces;

/// <summary>What happens on the board takes as long at 60 frames a second as at 30.</summary>
public class FrameRateTests : PieceTest
{
    [Theory]
    [InlineData("a swap in vain")]
    [InlineData("a fall")]
    [InlineData("a rocket")]
    [InlineData("a push")]
    [InlineData("a ladybird")]
    public void TheBoardKeepsItsPace(string what)
    {
        var slow = Measure(what, 30);
        // An event that never started would measure 0 and fail here, rather than agree with
        // another 0 below.
        Assert.InRange(slow, 0.25f, 6);
        // The tolerance grows with the time: 2 seconds may differ by 0.15.
        Assert.Equal(slow, Measure(what, 60), 0.05f + slow * 0.05f);
    }

    /// <returns>seconds until the board is at rest again</returns>
    float Measure(string what, int rate)
    {
        Lay("rgbrgbr", "gbrgbrg", "brgbrgb", "rgbrgbr", "LbrVbrS", "brgbrgb", "rgbrgbr");
        Rate = rate;
        switch (what)
        {
            case "a swap in vain":
                Session.MoveByPlayer(new Move { from = new(0, 0), to = new(1, 0) }, onlyForMatching: false, byAI: false);
                break;
            case "a fall":
                At(1, 0).Object.Destroy();
                break;
            case "a rocket":
                Hit(3, 2);
                break;
            case "a push":
                AnimationAssistant.main.Explode(At(3, 3).Object.Position, 3, 30);
                break;
            case "a ladybird":
                // Both runs need the same draws, or the ladybird could choose flights of different
                // length.
                Dice.Seed(3);
                Hit(0, 2);
                break;
        }
        // rest moves on with each busy frame. If the last one is at 1.2 seconds, the loop runs to
        // about 1.7 and the result is 1.2; after 10 seconds it gives up waiting.
        var (begin, rest) = (Clock.NowExact, Clock.NowExact);
        while (Clock.NowExact - rest < 0.5f && Clock.NowExact - begin < 10)
        {
            Frames(1);
            if (Session.swaping || Chip.busyList.Count > 0)
                rest = Clock.NowExact;
        }
        Rate = 30;
        return (float)(rest - begin);
    }
}
