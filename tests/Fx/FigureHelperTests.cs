/*
 * Checks the helpers around animated figures: effects tied to animations or states, fitting into a
 * rectangle, following a point, resting out of sight and starting late. The constructor sets up a
 * camera and a canvas with one figure on it, which several tests share, while others make their
 * own. A test starts an animation or sends a trigger to a state machine, runs frames and reads
 * what the helper did. Many helpers are switched on only after their settings are complete.
 */
namespace Lirra.Tests.Fx;

public class FigureHelperTests : WorldTest
{
    readonly GameObject canvas, item;
    readonly SkeletonGraphic figure;

    public FigureHelperTests()
    {
        new GameObject("Camera").Add<Camera>();
        canvas = new("Canvas");
        canvas.Add<Box>();
        canvas.Add<Canvas>();
        item = new("Figure", canvas);
        item.Add<Box>();
        figure = item.Add<SkeletonGraphic>();
        figure.Data = SkeletonData.Find("pig-1");
    }

    /// <summary>
    /// The object stays inactive until PlayOnEnable is off, so the sparks do not start by
    /// themselves and only the helper under test can set them off.
    /// </summary>
    ParticleView Sparks(string name)
    {
        var sparks = new GameObject(name) { IsActive = false }.Add<ParticleView>();
        (sparks.Burst, sparks.PlayOnEnable) = (Burst.Find("PigGulps"), false);
        sparks.Object.IsActive = true;
        return sparks;
    }

    [Fact]
    public void EffectsGoWithTheirAnimation()
    {
        var (once, late) = (Sparks("Once"), Sparks("Late"));
        var particles = item.Add<SpineParticles>();
        particles.Enabled = false;
        // The list is filled while the component is off, so that it finds all entries when
        // enabled. The third entry has no particles and must be passed over without an error.
        particles.particles =
        [
            new() { particleSystem = once, spineAnimation = "collect" },
            new() { particleSystem = late, spineAnimation = "collect", startPlaying = .5f, mode = SpineParticlesElement.Mode.PlayAlways },
            new() { spineAnimation = "collect" },
        ];
        particles.Enabled = true;
        Play("collect");
        Assert.Equal((true, false), (once.IsEmitting, late.IsEmitting));
        // The .5 is not half a second: after 25 frames, .83 seconds, the late sparks are still
        // quiet, and by frame 29 they have started. That fits half the length of the animation.
        Frames(25);
        Assert.False(late.IsEmitting);
        Frames(4);
        Assert.True(late.IsEmitting);
        Play("idle");
        Assert.Equal((false, false), (once.IsEmitting, late.IsEmitting));
        // A change of animation only stops new particles; those already out live on.
        Assert.True(late.Particles.Length > 0);
        Play("collect");
        // Without a mode, an entry plays only the first time. Switching the component off and on
        // lets it play again.
        Assert.False(once.IsEmitting);
        particles.Enabled = false;
        particles.Enabled = true;
        Play("collect");
        Assert.True(once.IsEmitting);
    }

    void Play(string animation) => SpineUtils.Play(figure, animation, isLoop: false);

    [Fact]
    public void EffectsGoWithStatesToo()
    {
        var sparks = Sparks("Sparks");
        var machine = new GameObject("Machine") { IsActive = false };
        machine.Add<StateMachine>().states =
        [
            new() { name = "Sleeps", ways = [new() { to = "Wakes", when = "onTouch" }] },
            new() { name = "Wakes", seconds = 1, ways = [new() { to = "Sleeps", after = 1 }] },
        ];
        // Here the name is that of a state and not of an animation. The state lasts one second, so
        // .5 falls on frame 15, between the checks at 10 and 20.
        machine.Add<SpineParticles>().particles = [new() { particleSystem = sparks, spineAnimation = "Wakes", startPlaying = .5f, mode = SpineParticlesElement.Mode.PlayAlways }];
        machine.IsActive = true;
        Frames(5);
        machine.Get<StateMachine>()!.SetTrigger("onTouch");
        Frames(10);
        Assert.False(sparks.IsEmitting);
        Frames(10);
        Assert.True(sparks.IsEmitting);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFigureFillsItsRectangle(bool preserveAspect)
    {
        var frame = new GameObject("Frame", canvas);
        var box = frame.Add<Box>();
        var match = frame.Add<SkeletonMatchRect>();
        (match.skeletonGraphic, match.preserveAspect) = (figure, preserveAspect);
        var drawn = figure.Skeleton.Bounds.Size * Sprite.UnitsPerWorld;
        // The box is twice as wide as the drawing and just as high. Filling it needs a scale of 2
        // by 1; keeping the proportions allows only the smaller factor, 1. No frame runs before
        // the check, so the new size alone must bring about the scaling.
        box.SizeDelta = new(drawn.X * 2, drawn.Y);
        Assert.Equal(new Vector3(preserveAspect ? 1 : 2, 1, 0), item.LocalScale);
    }

    /// <summary>Its back goes down under a coin, and what lies on it does too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AThingStaysOnItsPointOfTheFigure(bool isFlipped)
    {
        var thing = new GameObject("Thing", canvas);
        thing.Add<Box>();
        var follower = thing.Add<PointFollowerGraphic>();
        (follower.slotName, follower.pointAttachmentName) = ("body", "slot");
        // The figure is turned before the follower gets it, and the follower mirrors both its
        // place and its own scale.
        figure.FlipX = isFlipped;
        follower.SkeletonGraphic = figure;
        Frames(2);
        var rest = thing.LocalPosition;
        // The drawing's units, from the ground between its feet.
        Assert.Equal((isFlipped ? 67 : -67, 205), (MathF.Round(rest.X), MathF.Round(rest.Y)));
        Assert.Equal(isFlipped ? -1 : 1, thing.LocalScale.X);
        // An angle just below zero reads as nearly 360, so both ends of the circle count as
        // upright.
        Assert.True(thing.Angle is < .1f or > 359.9f);
        Play("collect");
        Frames(3);
        Assert.True(thing.LocalPosition.Y < rest.Y - 5);
    }

    [Fact]
    public void WhatNobodySeesStandsStill()
    {
        var far = new GameObject("Far");
        var pig = far.Add<SkeletonView>();
        (pig.Data, pig.Animation) = (SkeletonData.Find("pig-1"), "idle");
        far.Add<SkeletonAnimationCuller>();
        float Time() => pig.State.Current(0)!.Time;
        Frames(3);
        var before = Time();
        Frames(5);
        Assert.True(Time() > before);
        far.Position = new(100, 0, 0);
        // The figure gets two frames to leave the view before its time is read. After that the
        // time must not change at all, and it runs on when the figure returns.
        Frames(2);
        before = Time();
        Frames(5);
        Assert.Equal(before, Time());
        far.Position = Vector3.Zero;
        Frames(5);
        Assert.True(Time() > before);
    }

    [Fact]
    public void AWindowsFigureHasItsTurn()
    {
        var late = item.Add<SpineDelayedAnimation>();
        late.delay = .2f;
        late.animations = [new() { skeletonGraphic = figure, animationName = "idle", loop = true }];
        late.Play();
        // The delay of .2 seconds is six frames, so the animation is still missing after five and
        // is there after eight.
        Frames(5);
        Assert.Null(figure.State.Current(0));
        Frames(3);
        Assert.Equal("idle", figure.State.Current(0)!.Name);
    }

    [Fact]
    public void AMachineLeadsAFigureInAWindow()
    {
        var pig = SkeletonGraphicAnimator.NewSkeletonGraphicObject(SkeletonData.Find("pig-2"), canvas, null);
        pig.Object.Add<StateMachine>().states =
        [
            new() { name = "Rests", plays = "idle", ways = [new() { to = "Eats", when = "onCoin" }] },
            new() { name = "Eats", plays = "collect", ways = [new() { to = "Rests", after = 1 }] },
        ];
        Frames(3);
        pig.Get<StateMachine>()!.SetTrigger("onCoin");
        Frames(2);
        Assert.Equal("collect", pig.State.Current(0)!.Name);
        Frames(56);
        Assert.Equal("idle", pig.State.Current(0)!.Name);
        pig.Clear();
        // The machine is still there after the figure is cleared, and the frames that follow must
        // neither fail nor bring the figure back.
        Frames(3);
        Assert.False(pig.IsValid);
    }
}
