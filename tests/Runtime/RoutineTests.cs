/*
 * Checks when routines run, pause, wake and end, judged by the order in which they write to the
 * list seen. Say builds a routine that writes its name and a number at each stretch, NewHost makes
 * a component to run it, and Frames moves the world on. The tests cover the kinds of pause,
 * routines that wait for others, every entry in Ends as a way of ending one early, and the queue
 * of sleepers.
 */
namespace Lirra.Tests.Runtime;

public class RoutineTests : WorldTest
{
    readonly List<string> seen = [];

    sealed class Host : Component;

    /// <summary>
    /// Writes name0 when it first runs and one more number after each pause, so two pauses give a0,
    /// a1, a2. A single null pause has to be passed as [null], because a bare null would become the
    /// array itself and fail at Length.
    /// </summary>
    IEnumerator Say(string name, params object?[] pauses)
    {
        seen.Add(name + "0");
        for (var i = 0; i < pauses.Length; i++)
        {
            yield return pauses[i];
            seen.Add($"{name}{i + 1}");
        }
    }

    [Fact]
    public void FirstStretchRunsInsideTheStartCall()
    {
        NewHost().StartRoutine(Say("a", [null]));
        Assert.Equal(["a0"], seen);
    }

    [Fact]
    public void RoutinesGoOnInTheOrderInWhichTheyLastPaused()
    {
        var (first, second) = (NewHost(), NewHost());
        // The sleeper a paused before b paused again, so in the frame in which its time is up it
        // goes before b2, although b has run in between.
        first.StartRoutine(Say("a", Wait.Seconds(0.05f), null, null));
        second.StartRoutine(Say("b", null, null, null));
        Frames(4);
        Assert.Equal(["a0", "b0", "b1", "a1", "b2", "a2", "b3", "a3"], seen);
    }

    /// <summary>
    /// Starts a routine from within a frame's steps and not from outside the frame, and only once,
    /// since the field is cleared after use.
    /// </summary>
    sealed class Starter : Component
    {
        public Func<IEnumerator>? routine;

        protected override void Step()
        {
            if (routine != null)
                StartRoutine(routine());
            routine = null;
        }
    }

    /// <summary>
    /// The number is the frame in which the second stretch must have run, where frame 1 is the one
    /// that starts the routine. The end of the frame still falls into frame 1; a pause of zero
    /// seconds waits for the next one.
    /// </summary>
    public static TheoryData<string, object?, int> FirstPauses => new()
    {
        { "the next frame", null, 2 },
        { "no time at all", Wait.Seconds(0), 2 },
        { "a short time", Wait.Seconds(0.05f), 3 },
        { "real time", Wait.RealSeconds(0.05f), 3 },
        { "the end of the frame", Wait.EndOfFrame, 1 },
        { "what ends at once", Array.Empty<object>().GetEnumerator(), 2 },
    };

    [Theory]
    [MemberData(nameof(FirstPauses))]
    public void APauseLastsAsLongFromAFramesStepsAsFromAnywhere(string pause, object? value, int frame)
    {
        new GameObject("starter").Add<Starter>().routine = () => Say(pause, value);
        for (var frames = 1; frames <= 3; frames++)
        {
            Frames(1);
            // One stretch is expected before the given frame and two from then on, so waking too
            // early fails as well as waking too late.
            Assert.True(seen.Count == (frames >= frame ? 2 : 1), $"{pause}: {seen.Count} stretches after {frames} frames");
        }
    }

    [Fact]
    public void AParentGoesOnInTheFrameInWhichItsChildEnds()
    {
        var host = NewHost();
        host.StartRoutine(Parent());
        Frames(1);
        Assert.Equal(["child0"], seen);
        Frames(1);
        // The child's last stretch and the parent's next one fall into the same frame, with no
        // frame lost at the handover.
        Assert.Equal(["child0", "child1", "parent"], seen[..3]);

        IEnumerator Parent()
        {
            yield return Say("child", Wait.Seconds(0.05f));
            seen.Add("parent");
        }
    }

    [Fact]
    public void WaitingForWhatHasEndedTakesATurn()
    {
        var host = NewHost();
        host.StartRoutine(Parent());
        Assert.Equal(["child0"], seen);
        Frames(1);
        Assert.Equal(["child0", "parent"], seen);

        IEnumerator Parent()
        {
            // The child has no pauses and has ended before StartRoutine returns; the parent still
            // gives up its turn until the next frame.
            yield return host.StartRoutine(Say("child"));
            seen.Add("parent");
        }
    }

    [Fact]
    public void StoppingStopsWhatItNestsButNotWhatItStarted()
    {
        var host = NewHost();
        var parent = host.StartRoutine(Parent());
        parent.Stop();
        Frames(3);
        Assert.Equal(["started0", "nested0", "started1"], seen);

        IEnumerator Parent()
        {
            // This one is a routine of its own and outlives the parent, whereas the nested one
            // below is part of the parent and ends with it, so nested1 never appears.
            host.StartRoutine(Say("started", [null]));
            yield return Say("nested", [null]);
        }
    }

    /// <summary>
    /// Each entry ends the routine in another way; the arguments are the component that owns it and
    /// its handle.
    /// </summary>
    public static TheoryData<string, Action<Component, Routine>> Ends => new()
    {
        { "stopped by its handle", (_, routine) => routine.Stop() },
        { "stopped with all of its component", (owner, _) => owner.StopRoutines() },
        { "out of sight", (owner, _) => owner.Object.IsActive = false },
        { "its component destroyed", (owner, _) => owner.Destroy() },
        { "its object destroyed", (owner, _) => owner.Object.DestroyNow() },
    };

    [Theory]
    [MemberData(nameof(Ends))]
    public void NothingWaitsForEverOnWhatIsDead(string end, Action<Component, Routine> bringAbout)
    {
        var (host, other) = (NewHost(), NewHost());
        // The sleep of 100 seconds far outlasts the frames run here, so a1 and b1 can only come
        // from the child's early end.
        var child = other.StartRoutine(Say("child", Wait.Seconds(100)));
        host.StartRoutine(Say("a", child));
        host.StartRoutine(Say("b", child));
        Frames(1);
        bringAbout(other, child);
        Assert.Equal(["child0", "a0", "b0"], seen);
        Frames(2);
        Assert.True(seen[3..] is ["a1", "b1"], $"{end}: {string.Join(", ", seen)}");
    }

    [Theory]
    [MemberData(nameof(Ends))]
    public void WhoIsEndedInItsSleepHoldsNothing(string end, Action<Component, Routine> bringAbout)
    {
        var (host, other) = (NewHost(), NewHost());
        host.StartRoutine(Say("a", Wait.Seconds(0.1f)));
        var last = other.StartRoutine(Say("b", Wait.Seconds(100)));
        host.StartRoutine(Say("c", Wait.Seconds(0.2f)));
        bringAbout(other, last);
        Frames(1);
        // The ended sleeper must leave the queue at once and not when its 100 seconds are over;
        // only a and c remain.
        Assert.True(Routines.Sleeping == 2, $"{end}: {Routines.Sleeping} sleep");
        Frames(7);
        Assert.Equal(["a0", "b0", "c0", "a1", "c1"], seen);
    }

    [Fact]
    public void SleepersWakeInTheirTurnWhoeverLeavesBetween()
    {
        var host = NewHost();
        // The fixed seed makes a failure repeatable.
        var random = new Random(3);
        var sleepers = new List<(float Due, Routine Routine)>();
        var woken = new List<float>();
        for (var i = 0; i < 300; i++)
        {
            var due = random.Next(1, 60) / 30f;
            sleepers.Add((due, host.StartRoutine(Sleep(due))));
            // After every third start a random sleeper is stopped, which takes 100 of the 300 out
            // of arbitrary places in the queue.
            if (i % 3 == 2)
            {
                var leaver = random.Next(sleepers.Count);
                sleepers[leaver].Routine.Stop();
                sleepers.RemoveAt(leaver);
            }
        }
        // The latest sleeper is due after 59/30, about 1.97 seconds, and the 62 frames have to
        // reach beyond that.
        Frames(62);
        Assert.Equal(sleepers.Select(sleeper => sleeper.Due).Order(), woken);

        IEnumerator Sleep(float seconds)
        {
            yield return Wait.Seconds(seconds);
            woken.Add(seconds);
        }
    }

    [Fact]
    public void ATimeThatIsNoNumberHoldsNobodyUp()
    {
        var host = NewHost();
        // NaN compares as false with everything, so in a queue sorted by time it could block the
        // sleepers behind it.
        host.StartRoutine(Say("a", Wait.Seconds(float.NaN)));
        host.StartRoutine(Say("b", Wait.Seconds(0.01f)));
        Frames(2);
        Assert.Equal(["a0", "b0", "a1", "b1"], seen);
    }

    [Fact]
    public void OutOfSightNothingStarts()
    {
        var host = NewHost();
        host.Object.IsActive = false;
        // The caller gets a handle that has ended already, and not even the first stretch runs.
        Assert.True(host.StartRoutine(Say("a")).HasEnded);
        Assert.Empty(seen);
    }

    [Fact]
    public void DisablingKeepsRoutinesDeactivatingEndsThem()
    {
        var (disabled, inactive) = (NewHost(), NewHost());
        disabled.StartRoutine(Say("a", null, null));
        inactive.StartRoutine(Say("b", null, null));
        disabled.Enabled = false;
        inactive.Object.IsActive = false;
        // Activating the object again doesn't revive what the deactivation ended, so b1 never
        // appears.
        inactive.Object.IsActive = true;
        Frames(3);
        Assert.Equal(["a0", "b0", "a1", "a2"], seen);
    }

    [Fact]
    public void AnErrorEndsThatRoutineAlone()
    {
        var host = NewHost();
        using var errors = new ExpectedErrors();
        host.StartRoutine(Fail());
        host.StartRoutine(Say("b", [null]));
        Frames(2);
        Assert.Equal(["b0", "b1"], seen);
        Assert.Contains("host", Assert.Single(errors.Lines));

        static IEnumerator Fail()
        {
            // The pause moves the error out of the StartRoutine call into a later frame, where b
            // must still get its turn.
            yield return null;
            throw new InvalidOperationException("broken");
        }
    }

    static Host NewHost() => new GameObject("host").Add<Host>();
}
