/*
 * Checks the effects played over a small board: pushes, shaking, particles and smeared pictures.
 * The constructor makes the effects component, sets up four rows of chips and lets them settle, so
 * that a test starts from a board at rest. Each test then sets off an effect and looks at it after
 * a counted number of frames, both while it works and after it should be over. What was moved has
 * to be back in its place.
 */
using Lirra.Tests.Board;

namespace Lirra.Tests.Fx;

public class BoardEffectTests : BoardTest
{
    readonly AnimationAssistant assistant;

    public BoardEffectTests()
    {
        assistant = new GameObject("Effects").Add<AnimationAssistant>();
        Play(["rgbr", "gbrg", "brgb", "rgbr"]);
        Settle();
    }

    [Fact]
    public void AnExplosionPushesWhatIsNearAndLeavesNothingBehind()
    {
        var center = Slot.GetSlot(1, 1)!.Object.Position;
        var (near, far) = (At(2, 1), At(3, 3));
        // The chip in the centre has no direction to be pushed in and stays still, as does the one
        // at (3, 3), out of reach. The one at (2, 1) lies straight to the right, so its push has
        // no vertical part.
        assistant.Explode(center, 1, 20);
        Assert.Equal(Vector3.Zero, At(1, 1).impulse);
        Assert.Equal(Vector3.Zero, far.impulse);
        Assert.True(near.impulse.X > 0 && MathF.Abs(near.impulse.Y) < .001f);
        Frames(3);
        Assert.True(near.Object.LocalPosition.X > .01f);
        Frames(90);
        Assert.Equal(Vector3.Zero, near.Object.LocalPosition);
    }

    [Fact]
    public void TheBoardShakesForAMomentAndALittleLongerWhenAskedAgain()
    {
        var folder = Field.folder!;
        // The place at rest is not zero, so a shake that put the board back to zero would be
        // noticed.
        var rest = folder.LocalPosition = new(1, 2, 0);
        assistant.FieldQuake();
        Frames(4);
        // The second call comes during the first shake and makes it last longer. The board still
        // moves four frames later, is at rest after five more, and returns to the first place, not
        // to a shaken one.
        assistant.FieldQuake();
        Frames(4);
        Assert.NotEqual(rest, folder.LocalPosition);
        Assert.InRange(folder.LocalPosition.X - rest.X, 0, .2f);
        Frames(5);
        Assert.Equal(rest, folder.LocalPosition);
        assistant.FieldQuake();
        // The board vanishes in the middle of a shake, and the next two frames have to pass
        // without an error.
        folder.DestroyNow();
        Frames(2);
    }

    [Fact]
    public void EffectsClearThemselvesAway()
    {
        var effects = new[] { "MatchRed", "SimpleBombCrush", "AddBooster" }.Select(name => assistant.PlayEffect(name, Vector3.Zero)!).ToList();
        Frames(10);
        Assert.All(effects, effect => Assert.True(effect.Exists() && effect.IsAlive));
        Frames(30);
        Assert.All(effects, effect => Assert.False(effect.Exists()));

        assistant.PlaySlotHintAnimation(Slot.GetSlot(1, 1)!);
        // Unlike the effects above, a hint goes on until it is stopped, and then its last
        // particles get time to fade.
        Frames(200);
        var shine = Slot.GetSlot(1, 1)!.Object.GetBelow<ParticleView>()!;
        Assert.True(shine.IsAlive);
        assistant.StopSlotHintAnimation();
        Frames(40);
        Assert.False(shine.Exists());
    }

    [Fact]
    public void ThereAreNeverMoreParticlesThanAScreenCanCarry()
    {
        List<ParticleView> effects = [.. Enumerable.Range(0, 60).Select(_ => assistant.PlayEffect("MatchRed", Vector3.Zero)!)];
        Frames(8);
        // The upper bound allows four particles for each of the 60 effects, 240 in all, on top of
        // MostParticles, since even a crowded effect keeps at least three.
        Assert.InRange(effects.Sum(effect => effect.Particles.Length), 150, ParticleView.MostParticles + 60 * 4);
        Assert.All(effects, effect => Assert.True(effect.Particles.Length >= 3));
    }

    [Fact]
    public void ParticlesFadeStandingStill()
    {
        var effect = assistant.PlayEffect("ColorBombEnd", Vector3.Zero)!;
        Frames(3);
        var fade = effect.Object.Add<FadeOutParticles>();
        fade.systems = [effect];
        fade.BeginFadeOut(.2f);
        var (count, size) = (effect.Particles.Length, effect.Particles[^1].StartSize);
        Frames(1);
        // The place is taken one frame into the fade, when the particles must already stand still.
        // Two frames later three of the six have passed, so the size is about half.
        var place = effect.Particles[^1].Position;
        Frames(2);
        Assert.Equal((count, place), (effect.Particles.Length, effect.Particles[^1].Position));
        Assert.Equal(size / 2, effect.Particles[^1].StartSize, size / 10);
        Frames(5);
        Assert.Equal(0, effect.Particles.Length);
    }

    [Theory]
    [InlineData(0, "0.7 0 0")]
    [InlineData(0.5f, "0.7 0.7 0.5")]
    public void APictureIsSmearedAlongItsMovementAndThenSharpAgain(float smooth, string smears)
    {
        var picture = new GameObject("Picture").Add<SpriteView>();
        var usual = picture.Material;
        var stretch = picture.Object.Add<SpriteStretch>();
        stretch.smooth = smooth;
        Frames(1);
        picture.Object.Position += new Vector3(2, 0, 0);
        List<float> seen = [];
        for (var i = 0; i < 3; i++)
        {
            Frames(1);
            seen.Add(picture.Values.GetVector(MaterialValues.Id("_Direction")).X);
        }
        // With smooth 0 the smear is gone one frame after the jump. With .5 it holds for a frame
        // and then begins to shrink.
        Assert.Equal(smears, string.Join(' ', seen));
        stretch.Enabled = false;
        Assert.Same(usual, picture.Material);
    }
}
