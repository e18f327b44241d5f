/*
 * Drives a SpineSpriteController frame by frame and checks which animation its skeleton shows, and
 * whether the skeleton or the picture is seen. Spark builds the figure with both views, and
 * Playing reads the animation's name from the skeleton's state. The world runs 30 frames a second,
 * so the frame counts stand for times, and the order of calls and frames within a test matters.
 */
namespace Lirra.Tests.Fx;

public class FigureTests : WorldTest
{
    /// <summary>
    /// The object stays inactive until set has run, so it becomes active with its fields already
    /// filled. set comes after the defaults and can replace them, as the test that starts with the
    /// picture does.
    /// </summary>
    static SpineSpriteController Spark(Action<SpineSpriteController>? set = null)
    {
        var item = new GameObject("Spark") { IsActive = false };
        var controller = item.Add<SpineSpriteController>();
        controller.spriteRenderer = new GameObject("Picture", item).Add<SpriteView>();
        controller.skeletonAnimation = new GameObject("Figure", item).Add<SkeletonView>();
        controller.skeletonAnimation.Data = SkeletonData.Find("spark");
        controller.active = SpineSpriteController.Active.Skeleton;
        set?.Invoke(controller);
        item.IsActive = true;
        return controller;
    }

    static string Playing(SpineSpriteController controller) => controller.skeletonAnimation!.State.Current(0)?.Name ?? "";

    [Fact]
    public void AfterItsAppearanceItIdlesInTurn()
    {
        var spark = Spark(spark =>
        {
            (spark.awakeAnimation, spark.autoPlay) = ("evil", true);
            spark.idleAnimations = [new() { animationName = "idle", duration = 1 }, new() { animationName = "idle_hop", duration = 1 }];
        });
        Frames(2);
        Assert.Equal("evil", Playing(spark));
        Frames(27);
        Assert.Equal("idle", Playing(spark));
        // A duration of 1 is 30 frames; one more gets past the change.
        Frames(31);
        Assert.Equal("idle_hop", Playing(spark));
        spark.StopIdleAnimations();
        // Long enough for two more changes if the turn had not been stopped.
        Frames(60);
        Assert.Equal("idle_hop", Playing(spark));
        spark.SwitchToNextAnimation();
        Assert.Equal("idle", Playing(spark));
    }

    [Fact]
    public void ShuffledIdleAnimationsAlternateBetweenThePools()
    {
        var spark = Spark(spark =>
        {
            spark.shuffle = true;
            spark.idleAnimations = [new() { animationName = "idle", primary = true }, new() { animationName = "idle_look", primary = true }, new() { animationName = "idle_hop" }];
        });
        var seen = new List<bool>();
        for (var i = 0; i < 6; i++)
        {
            spark.SwitchToNextAnimation();
            // Just the pool is compared, so it doesn't matter which of the two primary animations
            // was picked.
            seen.Add(Playing(spark) == "idle_hop");
        }
        Assert.Equal([false, true, false, true, false, true], seen);
    }

    [Fact]
    public void PausedItDoesNotPlayUntilTheNextPlay()
    {
        var spark = Spark();
        spark.PlayAnimation("idle", true);
        Assert.True(spark.IsPlaying());
        spark.Pause();
        Assert.False(spark.IsPlaying());
        // A name that can't be played leaves the animation on the track as it was.
        spark.PlayAnimation("nothing", true);
        Assert.Equal("idle", Playing(spark));
        spark.PlayAnimation("evil", false);
        Assert.True(spark.IsPlaying());
        spark.PlayAnimation("", false);
        Assert.False(spark.IsPlaying());
    }

    [Fact]
    public void ItFadesAwayInAQuarterOfASecond()
    {
        var spark = Spark();
        spark.PlayDestroyAnimation();
        Assert.True(spark.IsDestroying());
        // A quarter of a second is 7.5 frames, so 9 are just past it.
        Frames(9);
        Assert.False(spark.IsDestroying());
        Assert.Equal(0, spark.skeletonAnimation!.Alpha);
    }

    [Fact]
    public void AFigureTakesThePicturesPlace()
    {
        var spark = Spark(spark => spark.active = SpineSpriteController.Active.Sprite);
        Assert.False(spark.IsVisible());
        spark.CrossFadeWithAnimation("evil");
        Frames(7);                                              // half of its time
        Assert.True(spark.IsVisible());
        Assert.InRange(spark.spriteRenderer!.Color.A, .4f, .6f);
        // That makes 22 frames in all, after which the picture's object is switched off and not
        // merely transparent.
        Frames(15);
        Assert.False(spark.spriteRenderer.Object.IsActive);
    }
}
