/*
 * Checks how a SkeletonView plays animations: the notices it sends and their order, the speed and
 * time of an entry, the place of its joints, and the listeners of SpineUtils. The constructor
 * builds a figure from Rig and Text and writes each notice to heard as a line. Tests set or queue
 * animations on track 0, move time by Frames or Advance, and compare the lines.
 */
namespace Lirra.Tests.Runtime;

public class SkeletonTests : WorldTest
{
    /// <summary>
    /// The hand stands before its parent, the arm, so a parent may come later in the list.
    /// </summary>
    const string Rig = """
        {"viewBox": [100, 100],
         "parts": [{"name": "body", "parent": null, "pivot": [50, 50], "bone": true},
                   {"name": "hand", "parent": "arm", "pivot": [90, 50], "bone": true},
                   {"name": "arm", "parent": "body", "pivot": [70, 50], "bone": true},
                   {"name": "open", "parent": "body", "pivot": [50, 50], "bone": true},
                   {"name": "shut", "parent": "body", "pivot": [50, 50], "bone": true}],
         "order": [["body"], ["open", "shut"], [null, "hand"]],
         "poses": {"raised": {"angles": {"arm": -90}}}}
        """;

    const string Text = """
        <Skeleton>
          <Skin name="gold"/>
          <Animation name="idle" length="10"><Event frame="0" name="begin"/><Event frame="5" name="middle"/></Animation>
          <Animation name="hit" length="6"><Event frame="3" name="hit"/></Animation>
          <Animation name="wave" length="8" pose="raised"><Part name="arm" r="0:0 4:90l 8:0l"/></Animation>
        </Skeleton>
        """;

    readonly SkeletonView view;
    readonly List<string> heard = [];

    public SkeletonTests()
    {
        view = new GameObject("Figure").Add<SkeletonView>();
        view.Data = SkeletonData.Read("test", Markup.Read(new MemoryStream(System.Text.Encoding.UTF8.GetBytes(Text)), "test.xml"), Rig);
        view.State.Started += entry => heard.Add($"{entry} starts");
        view.State.Ended += entry => heard.Add($"{entry} ends");
        view.State.Completed += entry => heard.Add($"{entry} complete");
        view.State.Event += (entry, what) => heard.Add($"{entry}: {what.Name}");
    }

    [Fact]
    public void NoticesComeInTheCallsThatCauseThem()
    {
        view.State.Set(0, "hit");
        Assert.Equal(["hit starts"], heard);
        // Queueing sends no notice yet. Idle starts in the frame in which hit ends, and its event
        // at frame 0 is heard there too.
        view.State.Add(0, "idle", loop: true);
        Frames(3);
        Assert.Equal(["hit starts", "hit: hit"], heard);
        Frames(3);
        Assert.Equal(["hit complete", "hit ends", "idle starts", "idle: begin"], heard[2..]);
        heard.Clear();
        Frames(10);
        Assert.Equal(["idle: middle", "idle complete", "idle: begin"], heard);
        heard.Clear();
        // Clearing ends the entry without completing it.
        view.State.Clear();
        Assert.Equal(["idle ends"], heard);
    }

    [Fact]
    public void WhatIsChosenAtAnEndPlays()
    {
        view.State.Set(0, "hit");
        // Idle is set while wave is still being set, and the later choice wins, so wave never
        // starts. This handler was added after the constructor's, so the end is noted first.
        view.State.Ended += entry => _ = entry.Name == "hit" ? view.State.Set(0, "idle", loop: true) : entry;
        heard.Clear();
        view.State.Set(0, "wave");
        Assert.Equal(["hit ends", "idle starts"], heard);
        Frames(3);
        Assert.Equal("idle", view.State.Current(0)!.Name);
    }

    [Fact]
    public void AMachinesSpeedReachesWhatItsStatesPlay()
    {
        var machine = view.Object.Add<StateMachine>();
        machine.states = [new() { name = "Idle", plays = "idle", loop = true, speed = 0.5f }];
        machine.Speed = 4;
        Frames(4);
        // The two speeds multiply, 0.5 x 4 = 2, so four frames move idle by 8 of its 10.
        Assert.Equal(8 / 30f, view.State.Current(0)!.Time, 0.001f);
        Assert.Equal(0.8f, machine.NormalizedTime, 0.001f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    [InlineData(25)]
    public void NothingIsLostInLongFrames(int frames)
    {
        // A hundred frames are ten rounds of idle however they are cut. A step of 25 passes two
        // and a half rounds, and each event and end inside it must be told.
        view.State.Set(0, "idle", true);
        for (var passed = 0; passed < 100; passed += frames)
            view.Advance(frames / 30f);
        Assert.Equal((10, 10), (heard.Count(line => line == "idle: middle"), heard.Count(line => line == "idle complete")));
    }

    [Fact]
    public void AnAnimationMayBeginAtOneOfItsEvents()
    {
        var entry = view.State.Set(0, "hit");
        entry.Time = entry.Animation.TimeOf("hit");
        // No time passes, yet the event is heard, for it lies exactly at the moment the entry
        // starts from.
        view.Advance(0);
        Assert.Equal(["hit starts", "hit: hit"], heard);
        entry.Time = entry.Duration;
        Assert.True(entry.IsComplete);
        Assert.Throws<KeyNotFoundException>(() => view.State.Set(0, "nothing"));
    }

    [Fact]
    public void PartsTurnWithTheirParents()
    {
        view.State.Set(0, "wave");
        // Pose raised turns the arm by -90, which puts the hand 20 above the arm's joint, itself
        // 20 right of the middle. At frame 4 the key's 90 is added to the pose, the arm lies flat
        // and the hand is at 40, 0.
        view.Advance(0);
        // The arm stands up from its joint at 70, 50; a file unit is 1/180 of the world's.
        AssertAt(20, 20, view.Skeleton.JointOf("hand"));
        view.Advance(4 / 30f);
        AssertAt(40, 0, view.Skeleton.JointOf("hand"));
        view.FlipX = true;
        AssertAt(-40, 0, view.Skeleton.JointOf("hand"));
    }

    static void AssertAt(float x, float y, Vector2 point)
        => Assert.True((new Vector2(x, y) / 180 - point).Length() < 0.001f, $"expected {x}, {y}, not {point * 180}");

    [Fact]
    public void AListenerHearsEachEventOnceAndNothingAfterTheFirstEnd()
    {
        var told = new List<string>();
        void Hear(SpineEvent e) => told.Add(e.e?.Name ?? e.type.ToString());
        SpineUtils.Play(view, "idle", true, Hear);
        // The second call takes the place of the first listener, or each notice would be told
        // twice. Idle goes round more than twice in 25 frames, but the listener is let go at the
        // first end.
        SpineUtils.Play(view, "idle", true, Hear);
        Frames(25);
        Assert.Equal(["middle", "Complete"], told);

        // Starting the same animation from its own end must not let the new listener hear that old
        // end. Both runs take 12 of the 15 frames below.
        SpineUtils.Play(view, "hit", false, e =>
        {
            if (e.type == SpineEventType.Complete)
                SpineUtils.Play(view, "hit", false, Hear);
        });
        told.Clear();
        Frames(15);
        Assert.Equal(["hit", "Complete"], told);
        Assert.False(SpineUtils.IsPlaying(view, "hit"));
        SpineUtils.JumpEnd(view, "idle");
        Assert.False(SpineUtils.IsPlaying(view));
    }
}
