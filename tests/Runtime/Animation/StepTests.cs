/*
 * Checks that a walking figure keeps its feet on the ground, by comparing points on its soles
 * before and after frames have run. The figure is a child of the walker, so a test moves the
 * walker and lets the skeleton place the legs. Soles reads the current pose, and Walk plays an
 * animation, hands the skeleton one step after another and adds up how far the standing foot slid.
 * A reading shows a change once Frames has run, so the tests run frames in between.
 */
namespace Lirra.Tests.Runtime;

public class StepTests : WorldTest
{
    readonly SkeletonView view;
    readonly GameObject walker;

    public StepTests()
    {
        walker = new("Walker");
        view = new GameObject("Figure", walker) { LocalScale = new(0.34f) }.Add<SkeletonView>();
        view.Data = SkeletonData.Find("heroine");
        view.Skeleton.IsLed = true;
    }

    /// <summary>Heel, middle and toe of both soles in map units: on one of them a foot turns while it stands.</summary>
    Vector2[] Soles()
    {
        Vector2 At(string part, float x, float y)
        {
            var world = view.Object.ToWorldPoint(new(Vector2.Transform(new(x, y), view.Skeleton.PlaceOf(view.Data!.IndexOf(part))), 0));
            // One world unit is 180 map units here, which is why a walker moved by 0.3 must later
            // show soles moved by 54.
            return new Vector2(world.X, world.Y) * 180;
        }
        return
        [
            At("leg-shin-near", 286, 914), At("leg-shin-near", 319, 914), At("leg-shin-near", 352, 914),
            At("leg-shin-far", 344, 908), At("leg-shin-far", 376, 908), At("leg-shin-far", 408, 908),
        ];
    }

    /// <summary>Moves the figure as a walker does, and says how far the foot that stands has slid in all frames.</summary>
    (float Most, float Sum) Walk(string animation, Vector2 step, int steps)
    {
        view.State.Set(0, "idle", loop: true);
        Frames(5);
        view.State.Set(0, animation, loop: true);
        var entry = view.State.Current(0)!;
        var (from, half, done, most, sum) = (Vector2.Zero, -1, 0f, 0f, 0f);
        var before = Soles();
        while (half < steps)
        {
            // Each half of the animation is one step: a time of 1.5 durations gives 3. The entry's
            // time has to run on past the duration while it loops, or the loop below would never
            // reach its last step. The small addend keeps a time just short of a border from
            // counting as the half before.
            var now = (int)(entry.Time / entry.Duration * 2 + 1e-3f);
            if (now != half)
            {
                // The first pass finds half at -1 and begins a step without having finished one,
                // so the start stays at zero.
                if (half >= 0)
                    from += step;
                (half, done) = (now, 0);
                view.Skeleton.Step(from, from + step);
            }
            done += view.Skeleton.Way.X / view.Skeleton.StepLength;
            // The walker advances by the share of the step length that the skeleton reports as
            // covered, and waits at the end of the step if the shares add up to more than 1.
            walker.Position = new(from + step * MathF.Min(1, done), 0);
            Frames(1);
            var after = Soles();
            // The point that moved least belongs to the foot that stands. Taking the minimum of
            // six lets that foot roll over heel or toe without counting it as sliding.
            var slid = Enumerable.Range(0, 6).Min(i => Vector2.Distance(before[i], after[i]));
            (most, sum, before) = (MathF.Max(most, slid), sum + slid, after);
        }
        return (most, sum);
    }

    [Theory]
    [InlineData("walk", 0.36f, 0)]
    [InlineData("walk", 0.25f, 0.1f)]
    [InlineData("walk", 0.4f, -0.12f)]
    [InlineData("stairs", 0.12f, 0.14f)]
    public void AFootThatIsDownStaysThere(string animation, float x, float y)
    {
        var (most, sum) = Walk(animation, new(x, y), 12);
        Assert.InRange(most, 0, 1.1f);
        // Twelve steps may slide by 24 map units together, which is 2 for a step.
        Assert.InRange(sum, 0, 12 * 2);
    }

    [Fact]
    public void SheCrouchesWithHerSolesOnTheFloorAndLeapsOffIt()
    {
        view.State.Set(0, "idle", loop: true);
        Frames(5);
        view.State.Set(0, "happy");
        for (var frame = 1; frame < 40; frame++)
        {
            Frames(1);
            var lowest = Soles().Min(point => point.Y);
            if (frame is < 8 or > 32)
                Assert.InRange(lowest, -1.5f, 5);
            if (frame == 16)
                Assert.InRange(lowest, 12, 60);
        }
    }

    [Fact]
    public void WhoeverStandsFarFromHerFeetTakesAStep()
    {
        view.State.Set(0, "idle", loop: true);
        Frames(2);
        var rest = Soles();
        walker.Position = new(0.3f, 0, 0);
        Frames(30);
        Assert.All(Soles().Zip(rest), pair => Assert.Equal(54, pair.First.X - pair.Second.X, 2f));
        walker.Position = new(5, 0, 0);
        view.Skeleton.Land();
        Frames(1);
        Assert.All(Soles().Zip(rest), pair => Assert.Equal(900, pair.First.X - pair.Second.X, 2f));
    }

    [Fact]
    public void WalkingTakesNoMemory()
    {
        // The first walk lets everything be allocated that is needed once; the 100 frames after it
        // may take 200 bytes altogether.
        Walk("walk", new(0.3f, 0), 3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);
    }
}
