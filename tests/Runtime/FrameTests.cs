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
        all.Object.Destroy();
        Frames(1);
        Assert.Equal(["start", "fixed", "step", "routine", "animate", "late", "end of frame", "destroy"], seen);
    }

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
        Assert.Equal(2, errors.Lines.Count(line => line.StartsWith("bad (Broken): ")));
    }

    sealed class Broken : Component
    {
        protected override void Step() => throw new InvalidOperationException("broken");
    }
}
