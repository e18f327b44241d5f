/*
 * Lets clips, skeletons and particle bursts play together, twenty of each, and checks that a
 * running frame allocates no memory on this thread.
 */
namespace Lirra.Tests.Runtime;

public class QuietTests : WorldTest
{
    [Fact]
    public void PlayingAnimationsLeaveNothingToCleanUp()
    {
        for (var i = 0; i < 20; i++)
        {
            var piece = new GameObject("Piece");
            var player = piece.Add<ClipPlayer>();
            player.AddClip(MotionClip.Find("FlashingLeft"));
            player.Play("FlashingLeft");
            var figure = new GameObject("Figure").Add<SkeletonView>();
            figure.Data = SkeletonData.Find("creature-jelly");
            figure.State.Set(0, "swim", true);
            var trail = new GameObject("Trail").Add<ParticleView>();
            trail.Burst = Burst.Find("Burning");
            trail.Play();
        }
        // Four seconds of warming up come first, so that what is made once or grows to its final
        // size isn't counted.
        Frames(120);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
