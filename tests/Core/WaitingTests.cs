/*
 * Pins down in which frame each waiting routine of Utils ends, how times are written and reckoned,
 * and how CoroutineManager queues routines. FramesUntilEnd starts a routine on a bare component
 * and counts frames until it has ended, while FalseIn supplies conditions that fail at chosen
 * questions. The queue test lets each routine write its beginning and end into one list, so that
 * order, overlap and loss can all be read from it.
 */
namespace Lirra.Tests.Core;

public class WaitingTests : WorldTest
{
    sealed class Runner : Component;

    readonly Runner runner;

    public WaitingTests() => runner = new GameObject("Runner").Add<Runner>();

    /// <summary>In which frame it ends; 0 is inside the call that starts it.</summary>
    int FramesUntilEnd(IEnumerator steps)
    {
        // StartRoutine runs the first steps at once, so a routine that never has to wait has
        // already ended here and the loop below is not entered.
        var routine = runner.StartRoutine(steps);
        var frames = 0;
        for (; !routine.HasEnded; frames++)
        {
            // A routine that never ends fails after 100 frames instead of hanging the tests.
            Assert.True(frames < 100);
            Frames(1);
        }
        return frames;
    }

    /// <summary>
    /// Answers no at the given questions, counted from 0, and yes at the rest: FalseIn(2) says yes,
    /// yes, no, yes. The count lives in the returned function, so each use needs a new one.
    /// </summary>
    static Func<bool> FalseIn(params int[] asked)
    {
        var count = 0;
        return () => !asked.Contains(count++);
    }

    [Fact]
    public void EachWaitEndsInItsFrame()
    {
        // 0.1 seconds are three frames of 1/30, and the fourth passes them.
        Assert.Equal(1, FramesUntilEnd(Utils.WaitFor(() => true, 0)));
        // With zero seconds WaitFor still takes one frame, while this one and a negative time end
        // inside the starting call.
        Assert.Equal(0, FramesUntilEnd(Utils.WaitForAndReturnImmediately(() => true, 0)));
        Assert.Equal(0, FramesUntilEnd(Utils.WaitFor(() => true, -1)));
        Assert.Equal(4, FramesUntilEnd(Utils.WaitFor(() => true, 0.11f)));
        // The condition must hold without a break. The no at the third question starts the time
        // anew, so it takes 7 frames instead of 4.
        Assert.Equal(7, FramesUntilEnd(Utils.WaitFor(FalseIn(2), 0.11f)));
        // The condition to break is asked first. If the other were asked before it, its exception
        // would come out.
        Assert.Equal(0, FramesUntilEnd(Utils.WaitForOrBreak(() => throw new InvalidOperationException(), () => true, 1)));
        Assert.Equal(2, FramesUntilEnd(Utils.WaitForOrBreak(() => false, FalseIn(0, 1), 1)));
        Clock.Scale = 0;
        // Game time stands still at scale 0, and this wait still takes the same four frames.
        Assert.Equal(4, FramesUntilEnd(Utils.WaitUnscaledFor(() => true, 0.11f)));
    }

    [Fact]
    public void AWaitWithAnEndDoesItsActionOnlyWhenTheTimeRanOut()
    {
        var done = 0;
        // The condition turns true at the third question, in frame 2 and well before the second is
        // over, so the action is left out.
        Assert.Equal(2, FramesUntilEnd(Utils.WaitOrContinue(FalseIn(0, 1), 1, () => done++)));
        Assert.Equal(0, done);
        Assert.Equal(4, FramesUntilEnd(Utils.WaitOrContinue(() => false, 0.11f, () => done++)));
        Assert.Equal(1, done);
        FramesUntilEnd(Utils.WaitAndDoAfter(Utils.WaitFor(() => true, 0.11f), () => done++));
        Assert.Equal(2, done);
    }

    /// <summary>
    /// Seconds are rounded up, so 59.01 is shown as 60, "01:00". Minutes are not turned into hours:
    /// 7265 is 121 * 60 + 5. Below zero the minutes are rounded down, and -5 becomes -1 minute and
    /// 55 seconds.
    /// </summary>
    [Theory]
    [InlineData(0, "00:00")]
    [InlineData(5, "00:05")]
    [InlineData(59.01f, "01:00")]
    [InlineData(61.2f, "01:02")]
    [InlineData(7265, "121:05")]
    [InlineData(-5, "-1:55")]
    public void ATimerShowsMinutesAndSeconds(float seconds, string expected) => Assert.Equal(expected, Utils.ToTimerFormat(seconds));

    [Fact]
    public void TellsHowLongUntilAClockTime()
    {
        var day = new DateTime(2026, 3, 1);
        Assert.Equal(TimeSpan.FromSeconds(30), Utils.GetDelay(day.AddHours(9).AddMinutes(59).AddSeconds(30), 10, 0, 0));
        // At the very time asked for, the answer is the whole day until the next one, not zero.
        Assert.Equal(TimeSpan.FromHours(24), Utils.GetDelay(day.AddHours(10), 10, 0, 0));
    }

    [Fact]
    public void QueuedRoutinesRunOneAfterAnother()
    {
        var queue = runner.Object.Add<CoroutineManager>();
        var seen = new List<string>();
        queue.AddOrPlay(Play("a", 2), "first");
        queue.AddOrPlay(Play("b", 0));
        queue.AddOrPlay(Play("c", 1), "last");
        // The first routine begins inside AddOrPlay, and the others wait for its end.
        Assert.Equal(["a"], seen);
        Frames(2);
        Assert.True(queue.Have("last"));
        Frames(10);
        Assert.Equal(["a", "a end", "b", "b end", "c", "c end"], seen);
        Assert.False(queue.IsPlaying() || queue.Have("last"));

        // What waited when the object went out of sight is dropped, and the queue works again.
        queue.AddOrPlay(Play("d", 5));
        queue.AddOrPlay(Play("e", 5));
        runner.Object.IsActive = false;
        runner.Object.IsActive = true;
        Assert.False(queue.IsPlaying());
        queue.AddOrPlay(Play("f", 0));
        Frames(5);
        Assert.Equal("f end", seen[^1]);
        Assert.DoesNotContain("e", seen);

        // What comes while nothing can run waits for the next that can.
        runner.Object.IsActive = false;
        queue.AddOrPlay(Play("g", 0));
        runner.Object.IsActive = true;
        queue.AddOrPlay(Play("h", 0));
        Frames(5);
        Assert.Equal(["g", "g end", "h", "h end"], seen[^4..]);

        // Writes its name at the first step and its end after the given number of frames. With 0
        // it never yields and is over in one step, which the queue has to cope with too.
        IEnumerator Play(string name, int frames)
        {
            seen.Add(name);
            for (; frames > 0; frames--)
                yield return null;
            seen.Add(name + " end");
        }
    }
}
