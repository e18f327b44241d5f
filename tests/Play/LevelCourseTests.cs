/*
 * Follows single levels from their first move to their end: endless moves, the clock, bought time,
 * the heart, the pay for moves left over, and praise. Begin starts a drawn board whose target is a
 * number of red pieces, 500 where the level mustn't be won by chance. Tests that need a win don't
 * play for it but set the open count to 0 and wait until IsOver. Where two wins are compared, the
 * dice are seeded again just before that, because the opening of the board may have used them.
 */
namespace Lirra.Tests.Play;

/// <summary>How a level runs: its limit, its win, and what the moves left over are worth.</summary>
public class LevelCourseTests : LevelTest
{
    static readonly string[] Table = ["vvvvvvv", ".......", ".......", ".......", ".......", ".......", "......."];

    /// <summary>
    /// COUNT is a plain marker that Begin replaces; a raw string with braces in it would need more
    /// care as an interpolated one.
    /// </summary>
    const string Strawberries = """ "targets": "Chip", "targetsCount": [ { "name": "SimpleChipRed", "count": COUNT } ] """;

    /// <summary>
    /// What is in more goes straight behind the targets, so it must start with a comma.
    /// </summary>
    static void Begin(int count, string more)
    {
        Start(Draw(Table, Strawberries.Replace("COUNT", count.ToString()) + more));
        Until(() => Bot.CanAct);
    }

    /// <summary>
    /// The end is tested before each act, so the bot makes no move beyond it. A bot that finds
    /// nothing to do fails the test at once instead of hanging it.
    /// </summary>
    static void PlayUntil(Func<bool> end)
    {
        for (var bot = new Bot(); !end(); Frames(1))
            Assert.True(bot.Act(), $"nothing to do: {Session.State}, {UIAssistant.main.HistoryToString()}");
    }

    static bool IsOver => Session.State == SessionAssistant.SessionState.Finished;

    [Fact]
    public void AnEndlessLevelGivesMoreMovesWheneverTheyRunOut()
    {
        Begin(500, """, "limit": 2, "endlessPlay": true """);
        // 2 + 5 + 5 moves were given and 9 are used up, which leaves 3.
        PlayUntil(() => Session.CurrentMoveNumber == 9);
        Assert.Equal(3, Session.MovesCount);        // 2 and twice 5 more
    }

    [Fact]
    public void TheClockOfALevelRunsOutAndTimeCanBeBought()
    {
        Begin(500, """, "limit": 20, "limitation": "Time" """);
        // Some seconds have already gone while the board came to rest, so the clock is checked
        // against a range.
        Assert.InRange(Session.timeLeft, 10, 19);
        Until(() => UIAssistant.main.IsPageVisible(PageType.NoMoreMoves), 40);
        Assert.Equal((0f, false), (Session.timeLeft, Session.interaction));

        var offer = Session.GetExtraPayment()!;
        Assert.Equal($"+{offer.time}", UIAssistant.main.GetPanel(PageType.NoMoreMoves)!.Get<NoMoreMovesPopup>()!.movesCount.Text);
        // Exactly the price, so the purchase must leave 0 gold.
        Player["gold"] = offer.gold;
        Session.AddExtraTime(force: false);
        Until(() => Bot.CanAct);
        Assert.Equal((0, true), (Player["gold"], Session.interaction));
        Assert.InRange(Session.timeLeft, offer.time - 5, offer.time);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void TheHeartIsThereWhileItCanBeLost(int endlessHours, bool isThere)
    {
        // Zero hours are zero ticks, which means no unlimited lives, and then the heart is shown
        // among the targets.
        Player["unlimited_lifes"] = TimeSpan.FromHours(endlessHours).Ticks;
        Begin(500, """, "limit": 20 """);
        Assert.Equal(isThere, SceneUtils.FindObject("TargetPanel/Targets/Heart", includeInactive: false) != null);
    }

    /// <summary>Three moves that the wheel gave for the level: where the clock counts they are worth nine seconds.</summary>
    [Fact]
    public void MovesGivenForALevelOfTimeAreTime()
    {
        Player["bonus_moves"] = 3;
        Player.BonusMoves.levelNumber = 1;
        Begin(500, """, "limit": 20, "limitation": "Time" """);
        // 20 seconds and 3 times 3 for the moves make 29, of which at least one has run by now.
        // Without the bonus the clock would be below 20.
        Assert.InRange(Session.timeLeft, 20, 28);

        // The timed level is won first, so that the next one, with a limit of moves, shows whether
        // the counter has let go of the clock.
        Session.SetCountOfEachTargetCount("SimpleChipRed", 0);
        Until(() => IsOver, 90);
        Begin(500, """, "limit": 25 """);
        Assert.Equal("25", MovesCounterAnimator.main!.Get<Label>()!.Text);      // and isn't still counting
    }

    /// <summary>Nobody runs out of time in the shop.</summary>
    [Fact]
    public void TheClockStandsBehindAWindow()
    {
        Begin(500, """, "limit": 20, "limitation": "Time" """);
        Session.StartGiveUp(noMoreMoves: false);
        Until(() => UIAssistant.main.IsPageVisible(PageType.GiveUp));
        var left = Session.timeLeft;
        // Many times longer than the clock needs to lose a second, so equal values mean that it
        // stands.
        Frames(300);
        Assert.Equal(left, Session.timeLeft);
        Session.CancelGiveUp();
        // Ninety frames are three seconds at a Rate of 30; the range leaves one second on either
        // side.
        Frames(90);
        Assert.InRange(Session.timeLeft, left - 4, left - 2);
    }

    /// <returns>the gold that the level has brought</returns>
    long Win(int seed, bool skip)
    {
        // Taken before the level begins, so that the result is the difference that this win made,
        // whatever was earned earlier.
        var gold = Player["gold"];
        Begin(6, """, "limit": 25 """);
        // Won at once from a board at rest, so that every game with this seed has the same pieces to pay for.
        Dice.Seed(seed);
        Session.SetCountOfEachTargetCount("SimpleChipRed", 0);
        // Either state will do, as a level may be over without being seen in its bonus phase.
        Until(() => Session.State == SessionAssistant.SessionState.BonusMatching || IsOver);
        Frames(40);
        if (skip)
            Session.SkipAnimation();
        // Until returns the frames it took. A skipped ending has to be through within 150 of them,
        // while 2700 are the full 90 seconds at a Rate of 30.
        Assert.InRange(Until(() => IsOver, 90), 0, skip ? 150 : 2700);
        return Player["gold"] - gold;
    }

    [Fact]
    public void LeftOverMovesArePaidWhetherWatchedOrSkipped()
    {
        Player.CurrentLevel = 1;
        var lives = Player["life"];
        var watched = Win(7, skip: false);
        // More than the usual reward and 20 on top shows that the moves left over were paid as
        // well.
        Assert.True(watched > ProjectParameters.main.levelSettings.normalGoldReward + 20, $"{watched} gold");
        Assert.Equal((2, lives, 1), (Player.CurrentLevel, Player["life"], Player.GetLevel("test").wins));

        // Forgetting the reward lets the same level pay again, so that the two sums can be
        // compared. The third win goes without this and brings 0.
        Player.GetLevel("test").rewarded = false;
        Assert.Equal(watched, Win(7, skip: true));

        // A level pays once.
        Assert.Equal(0, Win(7, skip: false));
        // All three wins are counted, but the current level moves on only once, from 1 to 2.
        Assert.Equal((2, lives, 3), (Player.CurrentLevel, Player["life"], Player.GetLevel("test").wins));
    }

    /// <summary>The pieces that are paid for the last moves differ, so this is about several wins.</summary>
    [Fact]
    public void AWinTakesAsLongInShortFrames()
    {
        // Gives the seconds that five endings take together. The opening runs at 30 frames for
        // either rate and isn't counted, so both start from the same kind of board; only then is
        // the rate under test set.
        static float Win(int rate)
        {
            var frames = 0;
            for (var seed = 0; seed < 5; seed++)
            {
                (Rate, Player.CurrentLevel, Player.GetLevel("test").rewarded) = (30, 1, false);
                Begin(6, """, "limit": 2 """);
                Dice.Seed(seed);
                Rate = rate;
                Session.SetCountOfEachTargetCount("SimpleChipRed", 0);
                frames += Until(() => IsOver, 60);
            }
            // Frames become seconds, so 600 frames at 60 and 300 at 30 are both 10.
            return (float)frames / rate;
        }
        var slow = Win(30);
        // The two may differ by a tenth of the slower run.
        Assert.Equal(slow, Win(60), slow * 0.1f);
    }

    [Theory]
    [InlineData(3, 9, null)]
    [InlineData(4, 9, "praise_1")]
    [InlineData(8, 9, "praise_2")]
    [InlineData(9, 9, "praise_3")]
    [InlineData(40, 0, null)]           // the last move: the player hears enough already
    public void AMoveOfManyMatchesIsPraised(int matches, int movesLeft, string? expected)
    {
        Player.CurrentLevel = 50;
        Begin(500, """, "limit": 20 """);
        Session.MovesCount = movesLeft;
        // The swap comes first and gets two frames to be noticed, and the matches are added after
        // it, so that they count for this move.
        Session.swapEvent++;
        Frames(2);
        Session.matchCount += matches;
        Frames(25);
        var shown = UIAssistant.main.GetPanel(PageType.Field)!.GetBelow<ComboFeedback>()!.Object.GetBelow<Label>();
        // Without praise both the flag and the text are compared, as false and null; with it, the
        // text must be the one translated from the expected key.
        Assert.Equal((expected != null, expected == null ? null : new LocalizedString(expected).GetLocalizedString()), (ComboFeedback.IsAnimating, shown?.Text));
    }
}
