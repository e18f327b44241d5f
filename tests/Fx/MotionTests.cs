/*
 * Checks components that move, turn, fade or spawn things by themselves. Each test puts one on an
 * object, mostly the shared thing, sets its fields and lets frames run at 30 a second. Expected
 * values follow from speed and time, often with a frame or two to spare at the start. Two tests
 * set Clock.Scale to 0 to show that the motion does not depend on the game's time.
 */
namespace Lirra.Tests.Fx;

public class MotionTests : WorldTest
{
    readonly GameObject thing;

    public MotionTests() => thing = new("Thing");

    [Fact]
    public void ItHoversAroundItsHomeSoftly()
    {
        // Set before the component is added, since this place is the home it hovers around: x may
        // go from 1 to 5, and y has no room.
        thing.LocalPosition = new(3, 1, 0);
        var fly = thing.Add<RandomFly2D>();
        (fly.spaceVariations, fly.velocity) = (new(2, 0), 3);
        var (before, most, fastest) = (thing.LocalPosition, 0f, 0f);
        for (var i = 0; i < 900; i++)
        {
            Frames(1);
            var now = thing.LocalPosition;
            Assert.Equal(1, now.Y);
            Assert.InRange(now.X, 1, 5);
            most = MathF.Max(most, MathF.Abs(now.X - 3));
            fastest = MathF.Max(fastest, MathF.Abs(now.X - before.X));
            before = now;
        }
        Assert.InRange(most, 1, 2);
        // A velocity of 3 is at most .1 a frame. The lower bound makes sure that it moves at all.
        Assert.InRange(fastest, .02f, .1f + 1e-4f);
    }

    [Fact]
    public void ACoinTurnsOnItsEdgeAndAWheelInItsPlane()
    {
        thing.Add<RotatingCoin>().rotationPeriodSec = 4;
        var wheel = new GameObject("Wheel");
        wheel.Add<RotateZ>().velocity = 90;
        Frames(31);
        // A quarter of 4 seconds is 30 frames. The tolerance of 4 degrees covers one frame's turn
        // of 3.
        Assert.Equal(90, thing.LocalEuler.Y, 4f);
        Assert.Equal(90, wheel.Angle, 4f);
    }

    [Fact]
    public void AHandGoesOnWhileTheGameStandsStill()
    {
        var hand = thing.Add<RotateByStep>();
        (hand.step, hand.speed) = (90, 4);
        Clock.Scale = 0;
        hand.StartRotate();
        // The first step of -90 comes with the call itself. At 4 steps a second, two more follow
        // within 16 frames: 270, 180, 90.
        Assert.Equal(270, thing.Angle, .01f);
        Frames(16);
        Assert.Equal(90, thing.Angle, .01f);
        hand.speed = 0;
        Frames(30);
        Assert.Equal(90, thing.Angle, .01f);
    }

    [Fact]
    public void AToggleLeadsThereAndBackButNeverTurnsOnTheWay()
    {
        thing.IsActive = false;
        var player = thing.Add<ClipPlayer>();
        player.AddClip(MotionClip.Find("PumpShow"), "out");
        player.AddClip(MotionClip.Find("ComponentHideImmediate"), "in");
        var toggle = thing.Add<PingPongAnimator>();
        (toggle.ping, toggle.pong) = ("out", "in");
        thing.IsActive = true;
        Frames(2);
        Assert.Equal(0, thing.Pose.Alpha);
        Clock.Scale = 0;
        toggle.Hit();
        // This second hit falls into the running clip and must be ignored, or the thing would not
        // end up fully visible.
        toggle.Hit();
        Frames(40);
        Assert.Equal(1, thing.Pose.Alpha, .01f);
        toggle.Hit();
        Frames(40);
        Assert.Equal(0, thing.Pose.Alpha);
    }

    [Fact]
    public void ASourceLetsThingsDriftForTheirTime()
    {
        thing.IsActive = false;
        thing.Add<BoxBounds2D>().size = new(4, 2);
        var source = thing.Add<ObjectsSpawner>();
        (source.prefabs, source.emmisionPerSecond, source.lifeTime, source.velocity) = ([new("Leaf") { IsActive = false }], 2, 2, new(0, 10, 0));
        thing.IsActive = true;
        // Two a second means one every 15 frames, so there is none after 14 and one after 16.
        Frames(14);
        Assert.Empty(thing.Children);
        Frames(2);
        var leaf = Assert.Single(thing.Children);
        Assert.InRange(leaf.Position.Y, -1, 1 + 2 * 10 / 30f);        // it may have come in the frame before
        Frames(30);
        // After another second it has risen by 10, which is at least 9 even from the lower edge of
        // the bounds.
        Assert.True(leaf.Position.Y > 8);
        Frames(60);
        Assert.False(leaf.Exists());
        // With two a second that live for two seconds each, four are there at a time.
        Assert.Equal(4, thing.Children.Count);
    }

    [Fact]
    public void ASpiralReportsItsEnd()
    {
        var (spiral, controller) = (thing.Add<SpiralMovement>(), thing.Add<SpiralMovementController>());
        (spiral.initialRadius, spiral.endRadius, spiral.movementDelta, spiral.angularSpeed) = (2, .5f, 1, 3);
        controller.Animate();
        // From radius 2 to .5 at 1 a second takes 1.5 seconds, or 45 frames: 44 are just short of
        // it and 48 past it.
        Frames(44);
        Assert.True(controller.IsAnimating());
        Frames(4);
        Assert.False(controller.IsAnimating());
    }
}
