/*
 * Checks how a ClipPlayer plays motion clips written in markup: on the picture's Pose, on the
 * object itself when a clip drives it, and on the fields and methods of its components. The
 * constructor builds Top with a child Button that carries a ClipProbe, and gives the player all
 * the clips of Text. The tests then play a clip, let frames pass and compare. The first frame
 * after Play shows the clip's time 0, so frame n is reached after n + 1 frames.
 */
namespace Lirra.Tests.Runtime;

public sealed class ClipProbe : Component
{
    public float strength;
    /// <summary>
    /// The clip writes this name with a capital letter, so the lookup must bear that difference.
    /// </summary>
    public bool interactable;
    public readonly List<string> heard = [];
    public void Hear(string text) => heard.Add(text);
}

public class ClipTests : WorldTest
{
    /// <summary>
    /// A key is a frame and its value, so 10:3l is 3 at frame 10. The unit multiplies offsets but
    /// not scales or angles: Rise ends at 3 x 2 = 6, while Grow ends at scale 1.
    /// </summary>
    const string Text = """
        <Clips unit="2">
          <Clip name="Grow" s="0:0 10:1l"/>
          <Clip name="Rise" y="0:0 10:3l"/>
          <Clip name="Spin" loop="true" r="0:0 10:90l"/>
          <Clip name="LockTop" turns="4" y="0:0 3:1l" h="0:1 3:.5l"/>
          <Clip name="Take" length="12">
            <Track at="Button" a="0:0 10:1l" active="0:0 2:1"/>
            <Track at="Button" set="ClipProbe.strength" keys="0:0 10:4"/>
            <Track at="Button" set="ClipProbe.Interactable" keys="0:false 10:true"/>
            <Call frame="5" at="Button" method="ClipProbe.Hear(gold)"/>
          </Clip>
          <Clip name="Slide"><Track at="." drive="true" x="0:0 4:1l"/></Clip>
          <Clip name="Leave"><Track at="." y="0:0 4:1l" active="0:1 3:0"/></Clip>
          <Clip name="Appear"><Track at="." drive="true" s="0:.5 4:1o"/></Clip>
        </Clips>
        """;

    readonly ClipPlayer player;
    readonly GameObject top;

    public ClipTests()
    {
        top = new("Top");
        new GameObject("Button", top).Add<ClipProbe>();
        player = top.Add<ClipPlayer>();
        foreach (var clip in MotionClip.Read(Markup.Read(new MemoryStream(System.Text.Encoding.UTF8.GetBytes(Text)), "clips.xml")))
            player.AddClip(clip);
    }

    [Fact]
    public void AClipPosesThePictureAndLeavesTheObjectAsItIs()
    {
        top.LocalPosition = new(5, 5, 0);
        player.Play("Rise");
        Frames(1);
        Assert.Equal(0, top.Pose.Offset.Y);
        // The clip is now at frame 5 of 10, half way to 6. The object's own position stays at 5,
        // and only its matrix adds the two to 8.
        Frames(5);
        Assert.Equal(3, top.Pose.Offset.Y, 0.001f);
        Assert.Equal(new Vector3(5, 5, 0), top.Position);
        Assert.Equal(8, top.ToWorld.M42, 0.001f);
    }

    [Fact]
    public void WhatTheNextClipLacksReturnsToRestInTwoFrames()
    {
        player.Play("Rise");
        Frames(12);
        Assert.False(player.IsPlaying);
        Assert.Equal(6, top.Pose.Offset.Y, 0.001f);
        player.Play("Spin");
        // Spin has no y of its own, so the 6 left by Rise goes back in two equal steps, 6 to 3 to
        // 0.
        Frames(1);
        Assert.Equal(3, top.Pose.Offset.Y, 0.001f);
        Frames(1);
        Assert.Equal(0, top.Pose.Offset.Y, 0.001f);
    }

    [Fact]
    public void TheClipHasEndedInTheFrameOfItsLastKey()
    {
        player.Play("Grow");
        Assert.True(player.IsPlayingClip("Grow"));
        // Ten frames show the times 0 to 9, so the clip still plays; the eleventh reaches the last
        // key and ends it in that same frame.
        Frames(10);
        Assert.True(player.IsPlaying);
        Frames(1);
        Assert.False(player.IsPlaying);
        Assert.Equal(Vector2.One, top.Pose.Scale);
    }

    [Fact]
    public void MissingClipsAndInactiveObjectsDoNotPlay()
    {
        Assert.False(player.Play("Nothing"));
        Assert.False(player.IsPlaying);
        player.Play("Spin");
        top.IsActive = false;
        Assert.False(player.IsPlaying);
        Assert.False(player.Play("Spin"));
    }

    [Fact]
    public void ClipsSwitchMoveAndCall()
    {
        var button = top.Child("Button")!;
        var probe = button.Get<ClipProbe>()!;
        player.Play("Take");
        // At time 0 the button is switched off, yet the clip goes on moving it and switches it on
        // at frame 2. Five frames later strength is half of 4, and the call at frame 5 has come.
        Frames(1);
        Assert.Equal((false, 0f, false), (button.IsActive, button.Pose.Alpha, probe.interactable));
        Frames(5);
        Assert.Equal((true, 2f), (button.IsActive, MathF.Round(probe.strength, 2)));
        Assert.Equal(["gold"], probe.heard);
        Frames(7);
        Assert.Equal((1f, true, 1), (button.PoseTint.A, probe.interactable, probe.heard.Count));
    }

    [Theory]
    [InlineData("LockTop", 0, 2, 1, .5f)]
    [InlineData("LockBottom", 0, -2, 1, .5f)]
    [InlineData("LockRight", 2, 0, .5f, 1)]
    [InlineData("LockLeft", -2, 0, .5f, 1)]
    public void ClipsNamedAfterASideAreTurnedToTheOthers(string name, float x, float y, float width, float height)
    {
        // Text holds LockTop alone; its turns give the other three. A quarter turn makes the
        // offset (0, 2) into (2, 0) and the halved height into a halved width.
        player.Sample(name, 1);
        Assert.Equal((x, y), (MathF.Round(top.Pose.Offset.X, 3), MathF.Round(top.Pose.Offset.Y, 3)));
        // Taking the offset away leaves the scaled and turned corner. Its sign depends on the
        // turn, so only the sizes are compared.
        var corner = Vector3.Transform(new(1, 1, 0), top.Pose.ToMatrix()) - new Vector3(top.Pose.Offset, 0);
        Assert.Equal((width, height), (MathF.Round(MathF.Abs(corner.X), 3), MathF.Round(MathF.Abs(corner.Y), 3)));
    }

    [Fact]
    public void RewoundSampledAndStoppedItIsAsBefore()
    {
        player.Play("Rise");
        Frames(5);
        player.Rewind("Rise");
        player.Sample();
        player.Stop("Rise");
        Frames(1);
        Assert.Equal(Pose.Rest, top.Pose);
    }

    [Fact]
    public void ADrivingClipStartsFromWhereTheObjectIsNow()
    {
        for (var i = 0; i < 2; i++)
        {
            // Each run moves the object by 1 x 2 from where it stands, so two runs make 4.
            player.Play("Slide");
            Frames(6);
        }
        Assert.Equal(4, top.LocalPosition.X, 0.001f);
    }

    [Fact]
    public void WhatIsSwitchedOffInTheMiddleOfAClipIsFoundAtRest()
    {
        player.Play("Leave");
        Frames(3);
        Assert.True(top.IsActive);                      // until the key
        Frames(2);
        Assert.False(top.IsActive);
        Assert.Equal(Pose.Rest, top.Pose);
        top.IsActive = true;
        player.Play("Rise");
        Frames(12);
        top.IsActive = false;
        Assert.Equal(6, top.Pose.Offset.Y, 0.001f);     // a clip that had ended keeps what it made
        top.IsActive = true;
        // Take has just switched the button off and would switch it on at frame 2.
        player.Play("Take");
        Frames(1);
        top.IsActive = false;
        Assert.True(top.Child("Button")!.IsActive);     // what it switches later is as after its end
    }

    [Fact]
    public void DrivingClipsWriteTheObjectsOwnScale()
    {
        // Unlike a position, a driven scale is written as it stands in the clip: multiplied by the
        // scale at the start, it would stay 0.
        top.LocalScale = Vector3.Zero;
        player.Play("Appear");
        Frames(6);
        Assert.Equal(Vector3.One, top.LocalScale);
    }
}
