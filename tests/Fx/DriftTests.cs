/*
 * Checks things that move by themselves or by hand in a scene: bands and rows of waves, a dragged
 * view, a camera circling a thing and decorations chosen by quality. The wave tests build their
 * water through Make or in the same way by hand, let frames pass and read the places of the
 * children. The view tests feed pointer input between frames, because a drag is made of the moves
 * from one frame to the next. Expected values follow from speeds per second at thirty frames.
 */
namespace Lirra.Tests.Fx;

public class DriftTests : WorldTest
{
    static SpriteView Wave(GameObject parent, float x)
    {
        var wave = new GameObject($"Wave {x}", parent) { LocalPosition = new(x, 1, 0) }.Add<SpriteView>();
        (wave.Sprite, wave.Size) = (Assets.Sprite("effects/ripple"), new(2, 1));
        return wave;
    }

    /// <summary>
    /// Everything is put together while the object is inactive, and it is switched on last, so that
    /// the component starts with its box, waves and settings in place.
    /// </summary>
    static T Make<T>(float width, Action<T> set, params float[] places) where T : Component, new()
    {
        var item = new GameObject("Water") { IsActive = false };
        item.Add<BoxBounds2D>().size = new(width, 2);
        foreach (var x in places)
            Wave(item, x);
        var made = item.Add<T>();
        set(made);
        item.IsActive = true;
        return made;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void WhatDriftsOutOfABandComesInAgain(int way)
    {
        var band = Make<ScrollContent>(10, band => band.velocity = new(3 * way, 0, 0), -4, 0, 4);
        // At speed 3 a wave goes .1 in a frame and 40 units in this loop, enough for three rounds
        // of 12.
        for (var i = 0; i < 400; i++)
        {
            Frames(1);
            // The band reaches 5 to each side and a wave 1 further, so a wave turns round near 6.
            // The rest allows for the step of a frame.
            Assert.All(band.Object.Children, child => Assert.InRange(child.Position.X, -6.2f, 6.2f));
        }
        // Neighbours start 4 apart on a round of 12. When one of them has wrapped they stand 8
        // apart, and 12 - 8 gives 4 again.
        var apart = MathF.Abs(band.Object.Children[1].Position.X - band.Object.Children[0].Position.X);
        Assert.Equal(4, MathF.Min(apart, 12 - apart), .01f);
    }

    [Fact]
    public void WavesWrapByTheLengthOfTheirRowAndBob()
    {
        var row = Make<WavesGenerator>(6, row => (row.stepOffset, row.wavesScrollSpeed, row.amplitude, row.frequency, row.length) = (.5f, new(-1, 0), .1f, 2, .5f), -2.5f, 0, 2.5f);
        Frames(1);
        // The third wave swings by .1 at most around its starting height of 1, here with a phase
        // of 1 plus twice the time.
        Assert.Equal(1 + .1f * MathF.Sin(.5f * 2 + 2 * Clock.Now), row.Object.Children[2].LocalPosition.Y, .001f);
        var first = row.Object.Children[0];
        // The row drifts to the left, so the place falls from frame to frame, and the first rise
        // is the jump. Three waves at a distance of 2.5 make a row of 7.5. The step of 1/30 to the
        // left in the same frame is added back before comparing.
        for (var before = first.LocalPosition.X; ; before = first.LocalPosition.X)
        {
            Frames(1);
            if (first.LocalPosition.X < before)
                continue;
            // Its right edge had left the box.
            Assert.Equal((-4, 7.5f), (MathF.Round(before, 1), MathF.Round(first.LocalPosition.X - before + 1f / 30, 2)));
            break;
        }
    }

    [Fact]
    public void ARowWithoutWavesLaysOutTheSameOnesEachTime()
    {
        // Makes a row without waves of its own, so it has to create them from the prefab and the
        // sprites. Name and place go into the text; with the same seed, both must come out the
        // same.
        string Lay()
        {
            var row = Make<WavesGenerator>(6, row =>
            {
                row.wavePrefab = Wave(new("Templates"), 0);
                row.waves = [Assets.Sprite("effects/ripple"), Assets.Sprite("effects/ring"), Assets.Sprite("effects/pop")];
                (row.seed, row.overflowCount) = (4, 2);
            });
            return string.Join(' ', row.Object.Children.Select(wave => $"{wave.Name}:{wave.Position.X}"));
        }
        var first = Lay();
        Assert.Equal(5, first.Split(' ').Length);
        Assert.Equal(first, Lay());
    }

    [Fact]
    public void SomeThingsOnTheWaterDriftWithoutBobbing()
    {
        var water = Make<WavesAnimator>(6, water => (water.amplitude, water.frequency, water.wavesScrollSpeed) = (.2f, 3, new(1, 0)), 0, 2);
        water.Object.Destroy();
        // Built by hand and not by Make, because the second wave needs its WavesIgnore before the
        // water is switched on.
        var item = new GameObject("Water") { IsActive = false };
        item.Add<BoxBounds2D>().size = new(6, 2);
        Wave(item, 0);
        Wave(item, 2).Object.Add<WavesIgnore>();
        var waves = item.Add<WavesAnimator>();
        (waves.amplitude, waves.frequency, waves.wavesScrollSpeed) = (.2f, 3, new(1, 0));
        item.IsActive = true;
        Frames(15);
        Assert.NotEqual(1, item.Children[0].LocalPosition.Y);
        // Fifteen frames at speed 1 carry the wave from 2 to 2.5, while its height stays exactly
        // 1.
        Assert.Equal((2.5f, 1), (MathF.Round(item.Children[1].LocalPosition.X, 2), item.Children[1].LocalPosition.Y));
        // Without amplitude the drift stops as well; ten more frames would otherwise have carried
        // the wave to about 2.83.
        waves.amplitude = 0;
        Frames(10);
        Assert.Equal(2.5f, item.Children[1].LocalPosition.X, .01f);
    }

    [Fact]
    public void ADraggedViewGlidesOnAndStopsAtTheEdge()
    {
        Screen.Set(400, 400);
        var camera = new GameObject("Camera").Add<Camera>();
        // Half the height of the view is 2, so 400 pixels show 4 units and one pixel is .01.
        camera.Size = 2;
        var area = new GameObject("Area") { IsActive = false };
        area.Add<BoxCollider>().Size = new(20, 20);
        var scroller = area.Add<Scroller2D>();
        (scroller.camera, scroller.direction, scroller.scrollPercent) = (camera, Scroller2D.Direction.Horizontal, new(.5f, .5f));
        area.IsActive = true;
        Frames(1);
        Assert.Equal(new Vector3(0, -6, -20), camera.Object.Position);
        Pointer.FeedMove(new(300, 200));
        Pointer.FeedButton(PointerButton.Primary, true);
        Frames(1);
        // The finger goes 60 pixels left, which moves the camera .6 to the right. The 100 pixels
        // down are ignored, as the scroller is horizontal.
        Pointer.FeedMove(new(240, 100));
        Frames(1);
        // The world follows the finger.
        Assert.Equal(.6f, camera.Object.Position.X, .01f);
        Pointer.FeedMove(new(180, 100));
        Frames(1);
        Pointer.FeedButton(PointerButton.Primary, false);
        Frames(10);
        var glided = camera.Object.Position;
        // The finger itself accounts for 1.2 only; what lies beyond comes from gliding on after
        // the release.
        Assert.True(glided.X > 1.5f);
        Assert.Equal(-6, glided.Y);
        scroller.OnDrag(new(5000, 0));
        Frames(5);
        // The area reaches 10 to the right and the view needs 2 of that, so the camera stops at 8
        // however long the drag.
        Assert.Equal((1, 8), (scroller.scrollPercent.X, MathF.Round(camera.Object.Position.X, 2)));
        Screen.Set(720, 1280);
    }

    [Fact]
    public void AMouseWalksAroundAScene()
    {
        var camera = new GameObject("Camera") { Position = new(0, 0, -5) }.Add<Camera>();
        var orbit = camera.Object.Add<SceneCameraController>();
        orbit.target = new("Thing");
        // The controller was enabled when it was added, before it had a target. Switching it off
        // and on makes it start again with one.
        orbit.Enabled = false;
        orbit.Enabled = true;
        Pointer.FeedMove(new(100, 100));
        Frames(1);
        Pointer.FeedButton(PointerButton.Secondary, true);
        Frames(1);
        for (var i = 0; i < 30; i++)
        {
            // The pointer goes right by 145 and down by 1160 in all, far enough to reach the limit
            // of the tilt, which must stay within 80 degrees at an unchanged distance of 5.
            Pointer.FeedMove(new(100 + 5 * i, 100 - 40 * i));
            Frames(1);
        }
        var place = camera.Object.Position;
        Assert.Equal(5, place.Length(), .01f);
        Assert.True(place.X < -.2f);
        Assert.InRange(camera.Object.LocalEuler.X, 60, 80.01f);
        // A strong turn of the wheel moves the camera away, but no further than 20, and it takes
        // some frames to get there.
        Pointer.FeedWheel(new(0, -100));
        Frames(60);
        Assert.Equal(20, camera.Object.Position.Length(), .1f);
    }

    [Fact]
    public void DecorationsFollowTheQuality()
    {
        var profile = new GameObject("Profile") { IsActive = false }.Add<ProfileAssistant>();
        var (plain, rich) = (new GameObject("Plain"), new GameObject("Rich"));
        var switcher = new GameObject("Switcher").Add<QualitySwitcher>();
        (switcher.fastest, switcher.good) = ([plain], [rich]);
        switcher.Enabled = false;
        switcher.Enabled = true;
        try
        {
            profile.IsHighQuality = false;
            Assert.Equal((true, false), (plain.IsActive, rich.IsActive));
            profile.IsHighQuality = true;
            Assert.Equal((false, true), (plain.IsActive, rich.IsActive));
        }
        finally
        {
            // The quality outlives this test, so it is set to high again even when a check fails.
            profile.IsHighQuality = true;
        }
    }
}
