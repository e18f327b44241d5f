/*
 * Follows missiles from their start to their end. The first test throws two color bomb missiles,
 * moves the target of one and destroys that of the other in mid-flight; the second counts how
 * often a MissileDynamic calls its finishAction. Both look again after the flight, for remains on
 * the scene or for a second call.
 */
namespace Lirra.Tests.Pieces;

public class MissileTests : PieceTest
{
    static MissileEffect Throw(GameObject end)
        => MissileEffect.CreateMissileEffect("ColorBombMissile", new GameObject("Start"), end);

    [Fact]
    public void AMissileHitsItsTargetWhereverThatGoesAndVanishesWithIt()
    {
        GameObject moving = new("Moving"), doomed = new("Doomed");
        var (hit, lost) = (Throw(moving), Throw(doomed));
        Frames(5);
        moving.Position = new(3, 2, 0);
        doomed.Destroy();
        // The seeds are collected while they fly, so that the check after arrival looks at these
        // same objects.
        var flying = Scenes.Current.Roots.Where(root => root.Name == "ColorBombSeed").ToList();
        Frames(14);
        Assert.Equal((true, false), (hit.IsArrived, lost.IsArrived));
        Assert.False(lost.Exists());
        Assert.Contains(flying, seed => seed.Exists() && Vector3.Distance(seed.Position, moving.Position) < 0.01f);
        Frames(60);
        Assert.DoesNotContain(Scenes.Current.Roots, root => root.Name is "ColorBombSeed" or "ColorBombMissile" or "MissileHit");
    }

    /// <summary>Whoever waits for a flight hears of its end once, also when it is cut short.</summary>
    [Theory]
    [InlineData(90)]
    [InlineData(5)]
    public void AFlightEndsOnce(int frames)
    {
        // The object starts inactive so that playOnAwake can be turned off before it wakes; the
        // flight then begins with Play alone, when target and listener are set.
        var flier = new GameObject("Flier") { IsActive = false }.Add<MissileDynamic>();
        var ends = 0;
        flier.playOnAwake = false;
        flier.Object.IsActive = true;
        flier.targetPosition = new(4, 3);
        flier.finishAction += () => ends++;
        flier.Play();
        Frames(frames);
        // After 90 frames this must not report the end again, after 5 it must report it for the
        // first time.
        flier.Object.Destroy();
        Frames(2);
        Assert.Equal(1, ends);
    }
}
