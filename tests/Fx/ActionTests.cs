/*
 * Checks the timed actions that move, turn, fade and call things on a target. Most tests start an
 * action with CC.Action.Run, let some frames pass and compare what was noted in a shared list, or
 * where the target ended up. The probes write their progress into that list, so its lines show
 * both the order and the number of ticks. The frame counts matter: an action that ends after its
 * length in frames has shown its start one tick earlier.
 */
using CC = Lirra.Game.CC;

namespace Lirra.Tests.Fx;

public class ActionTests : WorldTest
{
    readonly GameObject target;
    /// <summary>
    /// Shared by the probes, their copies and the calls, so that its order is the order in which
    /// they ran.
    /// </summary>
    readonly List<string> seen = [];

    public ActionTests() => target = new("Target");

    sealed class Probe(List<string> seen, string name, float duration) : CC.ActionInterval(duration)
    {
        public override void LerpAction(float progress) => seen.Add($"{name} {progress:0.##}");
        public override CC.Action Reverse() => new Probe(seen, name, duration);
        public override CC.Action Clone() => new Probe(seen, name, duration);
    }

    /// <summary>
    /// Takes the length in frames of a thirtieth of a second, so 2.5 frames are possible too.
    /// </summary>
    Probe Note(string name, float frames) => new(seen, name, frames / 30);
    CC.Call Say(string text) => new(_ => seen.Add(text));

    [Fact]
    public void TheFirstTickShowsTheStartAndTheLastTheEnd()
    {
        CC.Action.Run(target, Note("a", 2));
        // Two frames of length need three ticks: 0, 0.5 and 1. The two frames left over show that
        // nothing comes after the end.
        Frames(5);
        Assert.Equal(["a 0", "a 0.5", "a 1"], seen);
    }

    [Fact]
    public void AnActionRunsOnceAndItsCopyAgain()
    {
        var action = Say("called");
        CC.Action.Run(target, action);
        // This second run comes before the first has ticked, and the third after it is done.
        // Neither adds a call; only a clone runs anew.
        CC.Action.Run(target, action);
        Frames(3);
        CC.Action.Run(target, action);
        Frames(3);
        Assert.Equal(["called"], seen);
        CC.Action.Run(target, (CC.Call)action.Clone());
        Frames(2);
        Assert.Equal(["called", "called"], seen);
    }

    [Fact]
    public void QueuedActionsOfOneTargetFollowEachOther()
    {
        CC.Action.Run(target, Note("a", 1));
        CC.Action.Queue(target, Note("b", 1));
        CC.Action.Queue(target, Note("c", 1));
        Frames(9);
        Assert.Equal(["a 0", "a 1", "b 0", "b 1", "c 0", "c 1"], seen);
    }

    [Theory]
    [InlineData("stopped")]
    [InlineData("target destroyed")]
    [InlineData("done")]
    public void WaitingForAnActionAlwaysEnds(string how)
    {
        // A thousand frames are far more than the test runs, so in the first two cases only the
        // stop or the loss of the target can end the waiting.
        var action = Note("a", how == "done" ? 3 : 1000);
        var routine = new GameObject("Waiter").Add<ClipPlayer>().StartRoutine(action.YieldAction(target));
        Frames(2);
        Assert.False(routine.HasEnded);
        if (how == "stopped")
            CC.Action.StopAction(action);
        else if (how == "target destroyed")
            target.Destroy();
        Frames(3);
        Assert.True(routine.HasEnded);
        // Only the natural end shows progress 1. An action that is cut short does not jump to its
        // end.
        Assert.Equal(how == "done", seen[^1] == "a 1");
    }

    [Fact]
    public void AFailingActionEndsAloneAndIsLogged()
    {
        using var errors = new ExpectedErrors();
        // The endless repeat inside a sequence is what fails here. It notes nothing, while the
        // other action on the same target runs to its end.
        CC.Action.Run(target, new CC.Sequence(new CC.RepeatForever(Note("a", 1)), new CC.DelayTime(1)));
        CC.Action.Run(target, Note("b", 1));
        Frames(4);
        Assert.Single(errors.Lines);
        Assert.Equal(["b 0", "b 1"], seen);
    }

    [Fact]
    public void ASequenceGivesEachPartItsShareAndEndsWithTheInstantOne()
    {
        // The calls take no time, so the two probes get half of the sequence each. The last call
        // has to come even though it sits at the very end of the time.
        CC.Action.Run(target, new CC.Sequence([Say("first"), Note("a", 2), Note("b", 2), Say("last")]));
        Frames(8);
        Assert.Equal(["first", "a 0", "a 0.5", "a 1", "b 0", "b 0.5", "b 1", "last"], seen);
    }

    [Fact]
    public void OnlyInstantActionsInASequenceNeverRun()
    {
        // A sequence without any length calls none of its parts. In the test above the same kind
        // of call does run, because parts with a length stand beside it.
        CC.Action.Run(target, new CC.Sequence(Say("a"), Say("b")));
        Frames(3);
        Assert.Empty(seen);
    }

    [Fact]
    public void AnEndlessRepeatCarriesTheRestOfTheTimeOver()
    {
        // A frame is 0.4 of a round of 2.5 frames. The fourth tick would reach 1.2, so it ends the
        // round at 1, starts the next at 0 and carries the remaining 0.2 over: three notes in one
        // frame.
        var action = CC.Action.Run(target, new CC.RepeatForever(Note("a", 2.5f)));
        Frames(4);
        Assert.Equal(["a 0", "a 0.4", "a 0.8", "a 1", "a 0", "a 0.2"], seen);
        CC.Action.StopAction(action);
        Frames(2);
        Assert.Equal(6, seen.Count);
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(1, 1)]
    public void ARepeatEndsEachRound(int times, int ends)
    {
        CC.Action.Run(target, new CC.Repeat(Note("a", 2), times));
        Frames(times * 2 + 3);
        // The end of a round may be noted more than once, so this is a lower bound; the last note
        // must be an end.
        Assert.True(seen.Count(line => line == "a 1") >= ends);
        Assert.Equal("a 1", seen[^1]);
    }

    // Shares of the time whose sum is a little more, a little less than the whole.
    [Theory]
    [InlineData(9, .03f)]
    [InlineData(3, .1f)]
    public void ARepeatMovesOnceARoundAndEnds(int times, float seconds)
    {
        var repeat = CC.Action.Run(target, new CC.Repeat(new CC.MoveBy(seconds, Vector3.UnitX), times));
        // Nine rounds of .03 seconds come to 8.1 frames, cut to 8, and four more leave room for
        // the first tick and for rounding.
        Frames((int)(times * seconds * 30) + 4);
        Assert.Equal((times, false), (MathF.Round(target.Position.X, 3), repeat.HasTarget()));
    }

    [Fact]
    public void MovesByAddUpAndGroupsEndTogether()
    {
        CC.Action.Run(target, new CC.MoveBy(.1f, new(1, 0, 0)));
        // Both moves change the same position at the same time. Each adds only its own part, so
        // the result is (1, 2) and not the goal of whichever ran last.
        CC.Action.Run(target, new CC.Spawn(new CC.MoveBy(.1f, new(0, 2, 0)), new CC.ScaleTo(.05f, 3)));
        Frames(6);
        Assert.Equal(1, target.Position.X, .001f);
        Assert.Equal(2, target.Position.Y, .001f);
        Assert.Equal(new Vector3(3), target.LocalScale);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TurnsToAnAngleOvershootTurnsByAnAngleDoNot(bool by)
    {
        CC.ActionInterval turn = by ? new CC.RotateBy(.5f, new Vector3(0, 0, 40)) : new CC.RotateTo(.5f, new Vector3(0, 0, 40));
        // This curve goes above 1 before it settles, to about 1.08 at time .7, which would be
        // about 43 of the 40 degrees. RotateTo follows it beyond the goal, while RotateBy must not
        // pass 40.
        CC.Action.Run(target, new CC.EaseBackOut(turn));
        var most = 0f;
        for (var i = 0; i < 18; i++)
        {
            Frames(1);
            most = MathF.Max(most, target.Angle);
        }
        Assert.Equal(40, target.Angle, .01f);
        Assert.Equal(by, most < 40.01f);
    }

    [Fact]
    public void AFadeKeepsTheDifferencesAndPassesOverWhatIsGone()
    {
        SpriteView[] pictures = [.. Enumerable.Range(0, 3).Select(i => new GameObject($"P{i}", target).Add<SpriteView>())];
        pictures[2].Alpha = .5f;
        CC.Action.Run(target, new CC.FadeOut(.2f));
        Frames(2);
        pictures[1].Object.Destroy();
        // The fade lasts six frames and its first tick shows the start, so four frames bring it to
        // the half: 1 becomes .5 and .5 becomes .25. The picture destroyed on the way must not
        // stop the others.
        Frames(2);
        Assert.Equal((.5f, .25f), (MathF.Round(pictures[0].Alpha, 3), MathF.Round(pictures[2].Alpha, 3)));
    }

    [Fact]
    public void ARelativeSplineGoesThereAndBack()
    {
        target.Position = new(5, 5, 0);
        var way = new CC.CatmullRomBy(.1f, CC.PointArray.FromPoints([Vector3.Zero, new(1, 2, 0), new(3, 0, 0)]));
        // The way back is made before the first one runs. Both are relative, so it starts from
        // wherever the target then stands.
        var back = (CC.CatmullRomBy)way.Reverse();
        CC.Action.Run(target, way);
        Frames(6);
        Assert.Equal(new Vector3(8, 5, 0), target.Position);
        CC.Action.Run(target, back);
        Frames(6);
        Assert.Equal(5, target.Position.X, .001f);
        Assert.Equal(5, target.Position.Y, .001f);
    }
}
