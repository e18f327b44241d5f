/*
 * Checks how a Director runs the clips of a scene: when they open, begin, step, end and close, and
 * what they do to objects, figures and memory. SceneNote is a clip that writes each of these calls
 * to the shared list Heard and can fail, stop the scene or jump ahead on demand. Make loads a
 * scene from markup and returns its Director; a test plays it, lets frames pass and compares the
 * notes with AssertHeard, which also empties the list for the next step.
 */
namespace Lirra.Tests.Runtime;

public sealed class SceneNote : TimelineClip
{
    /// <summary>
    /// Static because the clips are made by loading the scene, where a test can't hand them a list.
    /// It outlives a test, so the constructor of DirectorTests empties it.
    /// </summary>
    public static readonly List<string> Heard = [];

    public string name = "";
    public string does = "";

    protected override void Open() => Heard.Add($"{name} opens");
    protected override void End(bool cut) => Heard.Add($"{name} {(cut ? "is cut" : "ends")}");
    protected override void Close() => Heard.Add($"{name} closes");

    protected override void Begin()
    {
        // The note comes before the exception, so a failing clip is still heard to begin.
        Heard.Add($"{name} begins");
        if (does == "fail")
            throw new InvalidOperationException("on purpose");
    }

    /// <summary>
    /// A jump waits until the clip has moved off its first moment, then sets the scene to the
    /// clip's exact end. Steps are told as frames, at 30 a second, with the weight of the fade.
    /// </summary>
    protected override void Step()
    {
        if (does == "stop")
            Director.Stop();
        else if (does == "jump" && Time > 0)
            Director.Time += Length - Time;
        else if (does == "step")
            Heard.Add($"{name} {MathF.Round(Time * 30)} {MathF.Round(Weight, 2)}");
    }
}

public class DirectorTests : WorldTest
{
    public DirectorTests() => SceneNote.Heard.Clear();

    static Director Make(string shots, string objects = "")
    {
        var text = $"<Scene><Object name=\"Stage\"><Director>{shots}</Director>{objects}</Object></Scene>";
        // Scenes are loaded from a path, so the text goes through a file with a name of its own,
        // deleted even if loading fails.
        var path = Path.Combine(Path.GetTempPath(), $"lirra-{Guid.NewGuid():N}.xml");
        File.WriteAllText(path, text);
        try
        {
            return Assets.LoadScene("Scene", path).Roots[0].Get<Director>()!;
        }
        finally
        {
            File.Delete(path);
        }
    }

    static void AssertHeard(string lines)
    {
        Assert.Equal(lines, string.Join("; ", SceneNote.Heard));
        SceneNote.Heard.Clear();
    }

    [Fact]
    public void ClipsComeInOrderAndEndAtTheirLastMoment()
    {
        // The second shot starts at frame 4, so C runs from 5 to 7. B lies wholly between frames 1
        // and 2 and still begins and ends, both in the frame that passes it.
        var director = Make("""
            <shots frames="4"><SceneNote name="A" until="2" does="step" fadeIn="2"/><SceneNote name="B" from="1.2" until="1.6"/></shots>
            <shots frames="3"><SceneNote name="C" from="1"/></shots>
            """);
        director.Stopped += _ => SceneNote.Heard.Add("over");
        director.Play();
        AssertHeard("A opens; B opens; C opens");
        Frames(1);
        AssertHeard("A begins; A 0 0");
        Frames(1);
        AssertHeard("A 1 0.5");
        Frames(1);
        AssertHeard("A 2 1; A ends; B begins; B ends");
        Frames(5);
        AssertHeard("C begins; C ends; C closes; B closes; A closes; over");
        Assert.False(director.IsPlaying);
    }

    [Fact]
    public void StoppedInAnyWayEveryClipLetsGo()
    {
        var director = Make("""<shots frames="9"><SceneNote name="A"/><SceneNote name="B"/><SceneNote name="C" from="5"/></shots>""");
        director.Stopped += _ => SceneNote.Heard.Add("over");
        // Clips let go in the reverse of their order. C had not begun, so it closes without being
        // cut.
        const string cut = "C closes; B is cut; B closes; A is cut; A closes; over";
        // Destroying comes last, since the object can't be played again after it.
        foreach (var stop in new Action[] { director.Stop, () => director.Object.IsActive = false, director.Object.DestroyNow })
        {
            director.Object.IsActive = true;
            director.Play();
            Frames(2);
            SceneNote.Heard.Clear();
            stop();
            AssertHeard(cut);
        }
    }

    [Fact]
    public void AClipMayStopTheSceneOrJumpAhead()
    {
        var director = Make("""
            <shots frames="20"><SceneNote name="A" until="10" does="jump"/><SceneNote name="B" from="3" until="8"/><SceneNote name="C" from="10" does="stop"/></shots>
            """);
        director.Play();
        Frames(2);
        SceneNote.Heard.Clear();
        // A had jumped to frame 10 in the frame before. B, skipped as a whole, still begins and
        // ends, and C stops the scene as soon as it has begun, so it is cut.
        Frames(1);
        AssertHeard("A ends; B begins; B ends; C begins; C is cut; C closes; B closes; A closes");
        Assert.False(director.IsPlaying);
    }

    [Fact]
    public void GoneBackClipsBeginAgain()
    {
        var director = Make("""<shots frames="20"><SceneNote name="A" from="2" until="5"/><SceneNote name="B" from="6"/></shots>""");
        director.Play();
        Frames(9);
        SceneNote.Heard.Clear();
        // This is frame 3, inside A, which had already ended, and before the start of B, which was
        // running.
        director.Time = 0.1f;
        Frames(1);
        AssertHeard("B is cut; A begins");
    }

    [Fact]
    public void AMomentCanBeShownWithoutPlaying()
    {
        var director = Make("""<shots frames="10"><Animation at="Box" s="0:0 10:2l" r="0:0 10:90l"/></shots>""", """<Object name="Box"/>""");
        director.Played += _ => Assert.Fail("nobody is told");
        var box = director.Object.Child("Box")!;
        // Setting the time poses the picture at once. At frame 5 of 10 the scale is half of 2 and
        // the turn half of 90, with the sign reversed in the pose.
        director.Time = 5 / 30f;
        Assert.Equal((1f, -45f), (MathF.Round(box.Pose.Scale.X, 3), MathF.Round(box.Pose.Angle, 2)));
        director.Time = director.Length;
        Assert.Equal(2, box.Pose.Scale.X, 0.001f);
        Assert.False(director.IsPlaying);
    }

    [Fact]
    public void WhoIsWrittenAsOffIsOnStageWhileThereIsSomethingToDo()
    {
        var director = Make("""
            <shots frames="9"><Animation at="Actor" from="2" until="4" place="3,1" a="0:.5"/><Animation at="Actor" from="4" until="6"/></shots>
            """, """<Object name="Actor" active="false"/>""");
        var actor = director.Object.Child("Actor")!;
        var seen = "";
        director.Play();
        for (var i = 0; i < 10; i++)
        {
            Frames(1);
            seen += actor.IsActive ? 'x' : '.';
        }
        // On from frame 2 up to but not including 6: the second clip takes over at 4 without a
        // gap. The place given by the first one stays after the end.
        Assert.Equal("..xxxx....", seen);
        Assert.Equal(new Vector3(3, 1, 0), actor.Position);
    }

    [Fact]
    public void WhatFailsOrIsMissingLeavesTheRestPlaying()
    {
        using var errors = new ExpectedErrors();
        var director = Make("""<shots frames="5"><SceneNote name="A" at="Nobody"/><SceneNote name="B" does="fail"/><SceneNote name="C"/></shots>""");
        director.Play();
        Frames(1);
        // A has no object to work on, so it doesn't even open. B fails while beginning, and C
        // begins all the same.
        AssertHeard("B opens; C opens; B begins; C begins");
        Assert.Equal(2, errors.Lines.Count);
        Assert.Contains("'Nobody'", errors.Lines[0]);
    }

    [Fact]
    public void NamesAreBoundWhenItBegins()
    {
        var other = new GameObject("Other");
        var director = Make("""<shots frames="5"><Activation at="Lamp" active="false"/><Call from="2" at="Lamp" method="ClipProbe.Hear(light)"/></shots>""",
            """<Object name="Lamp"/>""");
        // Played is raised before the names are looked up, so a handler can still put another
        // object in place of the scene's own Lamp.
        director.Played += one => one.Bind("Lamp", other);
        var probe = other.Add<ClipProbe>();
        director.Play();
        // The call at frame 2 reaches the lamp although it is switched off by then. Stop gives
        // back its state from before.
        Frames(3);
        Assert.False(other.IsActive);
        Assert.Equal(["light"], probe.heard);
        director.Stop();
        Assert.True(other.IsActive);
        Assert.True(director.Uses("Lamp") && !director.Uses("Lirra"));
    }

    [Fact]
    public void AFigurePlaysOneAnimationAfterTheOtherAtAnyTimeOfTheScene()
    {
        var director = Make("""
            <shots frames="120"><Animation at="Lirra" plays="nod, idle"/></shots>
            """, """<Object name="Lirra"><Object name="Figure"><SkeletonView data="heroine"/></Object></Object>""");
        var state = director.Object.GetBelow<SkeletonView>()!.State;
        director.Play();
        Frames(11);
        // The eleventh frame is scene frame 10. The skeleton takes its time from the scene, which
        // is why setting the time back below brings nod back.
        Assert.Equal(("nod", 10), (state.Current(0)!.Name, (int)MathF.Round(state.Current(0)!.Time * 30)));
        Frames(50);
        Assert.Equal(("idle", 6), (state.Current(0)!.Name, (int)MathF.Round(state.Current(0)!.Time * 30)));
        director.Time = 1;
        Frames(1);
        Assert.Equal(("nod", 30), (state.Current(0)!.Name, (int)MathF.Round(state.Current(0)!.Time * 30)));
        director.Stop();
        // With the director stopped the figure plays on by itself, from 30 to 32.
        Frames(2);
        Assert.Equal(32, (int)MathF.Round(state.Current(0)!.Time * 30));
    }

    [Fact]
    public void ASceneThatGoesOnTakesNoMemory()
    {
        var clips = string.Concat(Enumerable.Range(0, 40).Select(_ => """<Animation at="Lirra" plays="idle" s="0:1 100:2"/>"""));
        var director = Make($"<shots frames=\"900\">{clips}</shots>", """<Object name="Lirra"><SkeletonView data="heroine"/></Object>""");
        director.Play();
        // The first frames may allocate what is made once; after them a hundred frames with 40
        // clips may take 200 bytes in all.
        Frames(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);
    }

    [Fact]
    public void AWrongClipIsNamedWithItsPlace()
    {
        var error = Assert.Throws<AssetException>(() => Make("""<shots><Dance at="Lirra"/></shots>"""));
        Assert.Contains("(1)", error.Message);
        Assert.Contains("'Dance'", error.Message);
    }
}
