/*
 * Checks what changes values over time: tweens, curves, splines and a state machine with its
 * listener. The tests on tweens and states set things up on one target object, run a fixed number
 * of frames and compare the outcome with the time passed, while curves and splines are evaluated
 * directly. The expected values rest on a frame of 1/30 second, so another frame length in Frames
 * would shift them.
 */
namespace Lirra.Tests.Runtime;

public class TweenTests : WorldTest
{
    readonly GameObject target;

    public TweenTests() => target = new("Target");

    [Fact]
    public void ItStartsFromWhereTheTargetThenIsAndWakesWhoWaits()
    {
        // The target moves to 2 after the tween was made but before its delay is over. Six frames
        // are 0.2 seconds, 0.1 of them delay, so the tween is halfway: 3 if it starts from 2, but
        // 2 if it had remembered the 0 from its creation.
        var tween = Tween.MoveLocal(target, new(4, 0, 0), .2f).Ease(Tween.Linear).After(.1f);
        var done = new GameObject("Waiter").Add<ClipPlayer>().StartRoutine(tween.Wait());
        target.LocalPosition = new(2, 0, 0);
        Frames(6);
        Assert.Equal(3, target.LocalPosition.X, .01f);
        Assert.False(done.HasEnded);
        Frames(5);
        Assert.Equal(4, target.LocalPosition.X);
        Assert.True(done.HasEnded);
    }

    [Fact]
    public void AllOfAnObjectCanBeStopped()
    {
        var picture = target.Add<SpriteView>();
        var (steps, ends) = (0, 0);
        Tween.Scale(target, 3, .2f).OnStep(() => steps++).OnDone(() => ends++);
        Tween.Fade(picture, 0, .2f).OnDone(() => ends++);
        var other = Tween.Scale(new GameObject("Other"), 3, .2f);
        Frames(3);
        // Stopping by object also reaches the fade of its SpriteView. After three of six frames
        // the alpha rests at a half, and neither OnDone is called, since being stopped is not
        // being finished.
        Tween.KillAll(target);
        Frames(9);
        Assert.Equal((3, 0), (steps, ends));
        Assert.Equal(.5f, picture.Color.A, .01f);
        Assert.False(other.IsActive);

        var lost = Tween.Value(target, 0, 1, 1, _ => { });
        target.DestroyNow();
        Frames(1);
        Assert.False(lost.IsActive);
    }

    [Fact]
    public void ACurveNeverLeavesItsPoints()
    {
        var curve = Curve.Parse("0,0 .3,.12 1,1");
        var last = 0f;
        // Each value must be at least the one before, so the curve may not dip or overshoot around
        // the middle point. Outside its points it holds the end values: -1 gives 0 and 2 gives 1.
        for (var t = 0f; t <= 1; t += .02f)
        {
            Assert.InRange(curve.Evaluate(t), last - 1e-6f, 1);
            last = curve.Evaluate(t);
        }
        Assert.Equal((0, .12f, 1), (curve.Evaluate(-1), curve.Evaluate(.3f), curve.Evaluate(2)));
    }

    [Fact]
    public void ASplineGoesThroughItsPointsAtAnEvenPace()
    {
        Vector3[] points = [new(0, 0, 0), new(1, 0, 0), new(1, 3, 0)];
        var spline = new Spline(points, 40);
        // At spreads its parameter evenly over the points, so the middle one lies at 0.5 although
        // the second stretch is three times as long. AtLength goes by the share of the length
        // instead, and its 20 pieces must therefore be nearly equal.
        for (var i = 0; i < points.Length; i++)
            Assert.True((spline.At(i / 2f) - points[i]).Length() < 1e-5f);
        var steps = Enumerable.Range(0, 20).Select(i => Vector3.Distance(spline.AtLength(i / 20f), spline.AtLength((i + 1) / 20f))).ToList();
        Assert.True(steps.Max() - steps.Min() < spline.Length * .005f);
        Assert.True(spline.DirectionAt(1).Y > .9f);
    }

    public sealed class Listener : Component, IStateBehaviour
    {
        public readonly List<string> Heard = [];
        public string State => "Walk";
        public void OnEnter(StateMachine machine) => Heard.Add("in");
        public void OnLeave(StateMachine machine) => Heard.Add("out");
    }

    [Fact]
    public void AStateMachineGoesItsWays()
    {
        var machine = target.Add<StateMachine>();
        var listener = target.Add<Listener>();
        // The machine is disabled while its states are filled in, so that it starts with the whole
        // table and enters the first state, Idle.
        machine.Enabled = false;
        machine.states =
        [
            new() { name = "Idle", tags = ["calm"], ways = [new() { to = "Walk", when = "speed>0.1; !tired" }] },
            new() { name = "Walk", seconds = .1f, ways = [new() { to = "Idle", when = "speed<0.1", after = 1 }] },
        ];
        machine.ways = [new() { to = "Walk", when = "push" }];
        machine.Enabled = true;
        Frames(1);
        Assert.True(machine.Current == "Idle" && machine.HasTag("calm"));
        machine.SetNumber("speed", 1);
        // Both parts of the condition must hold, so speed alone does not lead to Walk while tired
        // is set.
        machine.SetBool("tired", true);
        Frames(1);
        Assert.Equal("Idle", machine.Current);
        machine.SetBool("tired", false);
        Frames(1);
        // The way back has after = 1, which makes it wait until Walk has run its 0.1 seconds. It
        // is still in Walk two frames later and in Idle after four.
        machine.SetNumber("speed", 0);
        Frames(2);
        Assert.Equal("Walk", machine.Current);
        Frames(2);
        Assert.Equal("Idle", machine.Current);
        // The way of the machine itself leads to Walk from Idle without any speed. The trigger is
        // used up by it, otherwise Idle would not last for three frames after Play.
        machine.SetTrigger("push");
        Frames(1);
        Assert.Equal("Walk", machine.Current);
        machine.Play("Idle");
        Frames(3);
        Assert.Equal("Idle", machine.Current);
        Assert.Equal(["in", "out", "in", "out"], listener.Heard);
    }

    /// <summary>
    /// Short stretches beside a long one tempt a smooth line to swing back, and the third case has
    /// two equal points, a stretch without length.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 100, 101)]
    [InlineData(0, 100, 101, 102)]
    [InlineData(0, 1, 1, 50)]
    public void ALineThroughUnevenPointsNeverRunsBack(float a, float b, float c, float d)
    {
        var line = new Spline([new(a, 0, 0), new(b, 0, 0), new(c, 0, 0), new(d, 0, 0)]);
        var last = -1e-3f;
        for (var i = 0; i <= 300; i++)
        {
            var x = line.At(i / 300f).X;
            Assert.True(x >= last - 1e-3f, $"{x} follows {last}");
            last = x;
        }
        Assert.Equal(d, last, 0.001f);
    }
}
