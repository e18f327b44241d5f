/*
 * Throws coins from a FlyingCoins object, steps time by frames and checks how they arrive, shrink,
 * burst and vanish; a last test watches fireworks on a canvas. The constructor gives each test a
 * thrower with a start and an end point. A test then moves the end point, calls Spawn with a
 * callback for the arrival and lets Frames pass. Whatever a coin leaves behind hangs below the
 * thrower, so its children show what is still under way.
 */
namespace Lirra.Tests.Fx;

public class ThrownCoinTests : WorldTest
{
    readonly FlyingCoins thrower;

    public ThrownCoinTests()
    {
        new GameObject("Sound").Add<AudioAssistant>();
        thrower = new GameObject("Thrower").Add<FlyingCoins>();
        thrower.coinPrefab = Assets.Template("FlyingCoin").Get<FlyingCoin>()!;
        (thrower.startPosition, thrower.endPosition) = (new("Start"), new("End"));
    }

    FlyingCoin? Flying => thrower.GetBelow<FlyingCoin>();

    /// <summary>Far ones fly past their end within one step.</summary>
    [Fact]
    public void ACoinArrivesAtAnyDistance()
    {
        // One thrower serves all the distances, so a coin still in flight would disturb the next
        // throw; the check of Flying rules that out.
        for (var distance = -14f; distance <= 14; distance += 0.37f)
        {
            thrower.endPosition.Position = new(distance, 1, 0);
            var arrived = 0;
            thrower.Spawn(() => arrived++);
            Frames(40);
            Assert.True(arrived == 1 && Flying == null, $"{arrived} arrived at {distance}");
        }
    }

    [Theory]
    [InlineData(1.3f, -2)]
    [InlineData(-2.4f, -3)]
    [InlineData(6, 4)]
    public void WithoutASpeedOfItsOwnItComesDownOnItsEnd(float x, float y)
    {
        thrower.speed = 0;
        thrower.endPosition.Position = new(x, y, 0);
        var way = new List<Vector3>();
        thrower.Spawn(null);
        while (Flying is { } coin)
        {
            // Noted before the frame runs, so the last entry is where the coin was just before it
            // vanished, hence the tolerance of .9 below.
            way.Add(coin.Object.Position);
            Frames(1);
        }
        // The arc has to rise above both ends: over 0 for an end at -2, over 4 for one at 4.
        Assert.True(way.Max(place => place.Y) > MathF.Max(0, y));
        Assert.InRange(Vector3.Distance(way[^1], thrower.endPosition.Position), 0, .9f);
    }

    [Fact]
    public void CoinsShrinkArriveInOrderAndLeaveABurst()
    {
        thrower.endPosition.Position = new(2, 0, 0);
        var arrived = new List<int>();
        for (var i = 0; i < 3; i++)
        {
            // A copy for each turn: the callbacks would otherwise share i and all add 3.
            var number = i;
            thrower.Spawn(() => arrived.Add(number));
            Frames(3);
        }
        Assert.InRange(Flying!.Object.LocalScale.X, .4f, .99f);
        Frames(15);
        Assert.Equal([0, 1, 2], arrived);
        // The coins have arrived, so these three children are the bursts, which need the next 32
        // frames to go.
        Assert.Equal(3, thrower.Object.Children.Count);
        Frames(32);
        Assert.Empty(thrower.Object.Children);
    }

    [Fact]
    public void CalledOffCoinsNeverArrive()
    {
        thrower.endPosition.Position = new(8, 0, 0);
        thrower.Spawn(() => Assert.Fail("it arrived"));
        Frames(3);
        thrower.DestroyAll();
        // As many frames as the first test grants a coin to arrive.
        Frames(40);
        Assert.Null(Flying);
    }

    [Fact]
    public void FireworksStayInsideTheirWindowAndClearThemselvesAway()
    {
        Screen.Set(720, 1280);
        new GameObject("Camera").Add<Camera>();
        var canvas = new GameObject("Canvas");
        canvas.Add<Box>();
        canvas.Add<Canvas>();
        var fireworks = Assets.Copy("Fireworks", canvas).Get<FireworksUI>()!;
        var seen = new HashSet<GameObject>();
        for (var frame = 0; frame < 300; frame++)
        {
            Frames(1);
            // The views are roots of the scene, not children of the fireworks. Add is true only at
            // the first sight of one, so its place is checked once.
            foreach (var view in Scenes.Current.Roots.Select(root => root.Get<ParticleView>()).OfType<ParticleView>())
                if (seen.Add(view.Object))
                {
                    // The upper third of ten units, and half a unit kept free.
                    Assert.InRange(view.Object.Position.Y, 2.3f, 4.5f);
                    // Half the width of the window in units, less the margin: 5 * 720 / 1280 - .5
                    // = 2.3125.
                    Assert.InRange(MathF.Abs(view.Object.Position.X), 0, 5 * 720f / 1280 - .5f);
                }
        }
        Assert.InRange(seen.Count, 7, 25);
        fireworks.Object.Destroy();
        // Destroying the fireworks doesn't take the separate roots along; they have to end by
        // themselves within these frames.
        Frames(90);
        Assert.DoesNotContain(seen, one => one.Exists());
    }
}
