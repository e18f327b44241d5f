/*
 * Checks the frame loop: the order of its phases, the clock, the focus and how errors are
 * contained. Small components write a word into one static list whenever the loop calls them, and
 * the tests compare that list with the expected order after running frames. The list is shared by
 * the whole class, so the constructor empties it before each test.
 */
namespace Lirra.Tests.Runtime;

public class FrameTests : WorldTest
{
    static readonly List<string> seen = [];

    public FrameTests() => seen.Clear();

    sealed class Everything : Component
    {
        protected override void OnStart() => seen.Add("start");
        protected override void FixedStep() => seen.Add("fixed");
        protected override void Step() => seen.Add("step");
        protected override void Animate() => seen.Add("animate");
        protected override void LateStep() => seen.Add("late");
        protected override void OnDestroy() => seen.Add("destroy");

        public IEnumerator Routine()
        {
            // The part after this runs between step and animate of the next frame, the part after
            // EndOfFrame behind all late steps.
            yield return null;
            seen.Add("routine");
            yield return Wait.EndOfFrame;
            seen.Add("end of frame");
        }
    }

    [Fact]
    public void AFrameRunsInItsOrder()
    {
        var all = new GameObject("all").Add<Everything>();
        all.StartRoutine(all.Routine());
        // Destroy is called before the frame, yet the object still goes through every phase and is
        // removed at the end.
        all.Object.Destroy();
        Frames(1);
        Assert.Equal(["start", "fixed", "step", "routine", "animate", "late", "end of frame", "destroy"], seen);
    }

    sealed class Named : Component
    {
        protected override void Step() => seen.Add(Object.Name);
        protected override void OnFocus(bool focused) => seen.Add($"{Object.Name} {focused}");
    }

    [Fact]
    public void StepsComeInTheOrderOfEnablingAndNewsOfTheFocusInThatOfCreation()
    {
        var (a, b, c) = (new GameObject("a").Add<Named>(), new GameObject("b").Add<Named>(), new GameObject("c").Add<Named>());
        // The first frame gives a, c. Enabling b puts it behind them, and switching a off and on
        // moves it behind b, so the second frame gives c, b, a.
        b.Enabled = false;
        Frames(1);
        b.Enabled = true;
        a.Object.IsActive = false;
        a.Object.IsActive = true;
        Frames(1);
        Assert.Equal(["a", "c", "c", "b", "a"], seen);

        // It has the focus from the start, so there is nothing to tell at first.
        seen.Clear();
        c.Object.IsActive = false;
        // News is sent on a change, so the first true and the second false are silent. The
        // inactive c hears nothing, and a comes before b again although it was enabled later.
        foreach (var focused in new[] { true, false, false, true })
            Frame.IsFocused = focused;
        Assert.Equal(["a False", "b False", "a True", "b True"], seen);
    }

    [Fact]
    public void FixedStepsKeepTheirRateWhateverTheFramesDo()
    {
        new GameObject("all").Add<Everything>();
        // The frames add up to 0.2 seconds, ten fixed steps of 0.02. What is left of a frame must
        // be carried over: rounding each one down would give 0, 2, 1, 1 and 5, one too few.
        foreach (var seconds in new[] { 0.005f, 0.05f, 0.025f, 0.02f, 0.1f })
            Frame.Run(seconds);
        Assert.Equal(10, seen.Count(step => step == "fixed"));
    }

    /// <summary>
    /// The real time is first brought between minimum and maximum, then scaled for Delta alone. A
    /// scale of 0 thus stops Delta while UnscaledDelta goes on.
    /// </summary>
    [Theory]
    [InlineData(1 / 30f, 1, 1 / 30f, 1 / 30f)]
    [InlineData(5, 1, Clock.MaximumDelta, Clock.MaximumDelta)]
    [InlineData(0, 1, Clock.MinimumDelta, Clock.MinimumDelta)]
    [InlineData(1 / 30f, 0, 0, 1 / 30f)]
    [InlineData(1 / 30f, 0.5f, 1 / 60f, 1 / 30f)]
    public void TimeIsScaledAndNeverJumps(float real, float scale, float expected, float expectedUnscaled)
    {
        Clock.Scale = scale;
        Frame.Run(real);
        Assert.Equal((expected, expectedUnscaled), (Clock.Delta, Clock.UnscaledDelta));
        Assert.Equal(expected, Clock.Now, 1e-6);
    }

    [Fact]
    public void NothingMovesWithoutFocusButTransfersAndSound()
    {
        var all = new GameObject("all").Add<Everything>();
        all.StartRoutine(all.Routine());
        var always = 0;
        void Count() => always++;
        Frame.Join(FramePhase.Always, Count);
        Frame.IsFocused = false;
        Frames(5);
        // Frame is static, so Count is taken out again and does not run on in later frames.
        Frame.Leave(FramePhase.Always, Count);
        Assert.Empty(seen);
        Assert.Equal((0, 5), (Clock.Now, always));
    }

    [Fact]
    public void AnErrorInOneStepLeavesTheOthersRunning()
    {
        new GameObject("bad").Add<Broken>();
        new GameObject("good").Add<Everything>();
        using var errors = new ExpectedErrors();
        Frames(2);
        Assert.Equal(2, seen.Count(name => name == "step"));
        // Two errors in two frames show that a component that throws is called again in the next
        // frame.
        Assert.Equal(2, errors.Lines.Count(line => line.StartsWith("bad (Broken): ")));
    }

    sealed class Broken : Component
    {
        protected override void Step() => throw new InvalidOperationException("broken");
    }
}
