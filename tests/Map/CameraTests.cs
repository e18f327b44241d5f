/*
 * Checks how the map's camera answers to wheel, fingers, flings, close-ups and turns of the
 * screen. The tests send input through Injected, run frames, and compare world places under a
 * pixel or the camera's view before and after. Where frame rate matters, Run steps the game at a
 * chosen rate, and the results must agree at 30 and 60 frames a second.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

/// <summary>The player's hand on the tea garden's camera.</summary>
public class CameraTests : GameTest
{
    static Camera View => Location.main!.mainCamera;
    static ParallaxController World => Location.main!.Get<ParallaxController>()!;

    /// <summary>
    /// Run(30, 0.5f) makes 15 frames, and 1f / rate as seconds makes exactly one.
    /// </summary>
    static void Run(int rate, float seconds)
    {
        for (var i = 0; i < seconds * rate; i++)
            Frame.Run(1f / rate);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheWheelZoomsWhereItPoints(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        Frames(30);
        World.scrollHorizontal = 0.5f;
        Frames(1);
        // Off the centre on purpose, (432, 512) on the upright screen: a zoom about the centre
        // would shift the place under it.
        var (pixel, size) = (new Vector2(width, height) * new Vector2(0.6f, 0.4f), View.Size);
        var place = View.ToWorld(pixel);
        Injected.Move(pixel);
        foreach (var turn in new[] { 1, 1, 1, 1, 1, 1, 1, -1, -1 })
        {
            Injected.Wheel(new(0, turn));
            Frames(1);
            Assert.Equal(place.X, View.ToWorld(pixel).X, 0.01f);
        }
        Frames(30);
        // Two turns back from the limit take 0.1 each. Without the limit, seven up and two back
        // would have ended at 1.5.
        Assert.Equal(1.3f, World.ReferenceZoom, 0.001f);                // it stopped at 1.5 before it went back
        Assert.Equal(size / 1.3f, View.Size, 0.001f);
        // More turns than the zoom has left, so it must stop at the size it began with.
        Injected.Wheel(new(0, -9));
        Frames(30);
        Assert.Equal(size, View.Size, 0.001f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void FingersZoomAndTheFirstKeepsItsPlace(int rate)
    {
        StartOnMap();
        Frames(30);
        World.scrollHorizontal = 0.5f;
        Frames(1);
        var (first, second) = (new Vector2(300, 700), new Vector2(420, 700));
        // The ids are 7 and 9, so the camera may not count on fingers numbered 0 and 1.
        Injected.Touch(7, TouchPhase.Began, first);
        Injected.Touch(9, TouchPhase.Began, second);
        Run(rate, 0.1f);
        var place = View.ToWorld(first);
        // Each finger moves 120 pixels a second for half a second, so the gap grows from 120 to
        // 240 pixels at either rate. The doubled gap would mean zoom 2, but the limit holds it at
        // 1.5.
        for (var i = 0; i < rate / 2; i++)
        {
            Injected.Touch(7, TouchPhase.Moved, first -= new Vector2(120f / rate, 0));
            Injected.Touch(9, TouchPhase.Moved, second += new Vector2(120f / rate, 0));
            Run(rate, 1f / rate);
            Assert.Equal(place.X, View.ToWorld(first).X, 0.05f);
        }
        Assert.InRange(World.ReferenceZoom, 1.4f, 1.5f);
        Injected.Touch(7, TouchPhase.Ended, first);                     // the other one goes on without a jump
        Run(rate, 0.5f);
        // Measured again after the first finger has left and the camera has settled. The move that
        // follows is only upward, so X must stay the same.
        place = View.ToWorld(second);
        Injected.Touch(9, TouchPhase.Moved, second += new Vector2(0, 30));
        Run(rate, 1f / rate);
        Assert.Equal(place.X, View.ToWorld(second).X, 0.05f);
        Injected.Touch(9, TouchPhase.Ended, second);
        Run(rate, 0.1f);
        // The whole gesture must not have opened a level.
        Assert.Equal(PageType.LevelList, Page);
    }

    /// <summary>A thumb that rests while the other finger pinches has not tapped the level below it.</summary>
    [Fact]
    public void APinchIsNoTap()
    {
        StartOnMap();
        Frames(30);
        var (thumb, finger) = (View.ToScreen(Location.main!.FindLocationButton(1)!.Object.Position), new Vector2(500, 800));
        Injected.Touch(0, TouchPhase.Began, thumb);
        Injected.Touch(1, TouchPhase.Began, finger);
        Frames(2);
        // The thumb never moves, so only the presence of the second finger tells this from a tap
        // on level 1.
        Injected.Touch(1, TouchPhase.Moved, finger + new Vector2(60, 0));
        Frames(2);
        Injected.Touch(1, TouchPhase.Ended, finger + new Vector2(60, 0));
        Injected.Touch(0, TouchPhase.Ended, thumb);
        Frames(5);
        Assert.Equal(PageType.LevelList, Page);
    }

    /// <summary>How far the map has gone in the end, at 30 and at 60 frames a second.</summary>
    [Fact]
    public void AGlideIsAsLongInShortFrames()
    {
        StartOnMap();
        Frames(30);
        float Fling(int rate)
        {
            // Scrolls back and settles, so that both flings start from the same place.
            World.scrollHorizontal = 0;
            Run(rate, 0.5f);
            var start = View.Object.Position.X;
            Injected.Press(new(400, 700));
            Run(rate, 1f / rate);
            // The hand moves 300 pixels a second for a fifth of a second: six moves of 10 pixels
            // at 30 frames, twelve of 5 at 60. Both end 60 pixels from the start.
            for (var i = 1; i <= rate / 5; i++)
            {
                Injected.Move(new(400 - 300f * i / rate, 700));
                Run(rate, 1f / rate);
            }
            Injected.Release();
            Run(rate, 2);
            return View.Object.Position.X - start;
        }
        var slow = Fling(30);
        // Shows that the map moved at all, since two flings that went nowhere would agree too.
        Assert.InRange(slow, 0.5f, 5);
        Assert.Equal(slow, Fling(60), slow * 0.05f);
    }

    [Fact]
    public void ACloseUpFramesWhatItFollowsAndGoesBack()
    {
        StartOnMap();
        Frames(30);
        var (heroine, before) = (PlayerController.main!.playerCollider, View.View);
        World.BeginTrackCollider(heroine, default, 0.3f);
        Frames(65);
        // The 0.3 asked for is her share of the view's height, and it has to hold after the screen
        // turns as well.
        Assert.Equal(0.3f, heroine.Bounds.Size.Y / View.View.Size.Y, 0.01f);
        Screen.Set(1280, 720);
        Frames(3);
        Assert.Equal(0.3f, heroine.Bounds.Size.Y / View.View.Size.Y, 0.01f);
        // Turned back before the tracking ends, so that the restored view can be compared with the
        // one from the start.
        Screen.Set(720, 1280);
        Frames(3);
        World.EndTrackCollider(restoreState: true);
        Frames(65);
        Assert.True(Vector3.Distance(before.Center, View.View.Center) < 0.01f);
        Assert.Equal(before.Size.Y, View.View.Size.Y, 0.01f);
    }

    /// <summary>After a scene, or a won level's close-up.</summary>
    [Fact]
    public void ItsWayBackLeadsToHerAlsoWhenTheWindowTurns()
    {
        Screen.Set(1280, 720);
        StartOnMap();
        PlayerController.main!.BringCameraBack();
        Frames(10);
        Screen.Set(720, 1280);
        Frames(3);
        // Checked only three frames after the turn, while the camera may still be on its way, and
        // again once it has had time to arrive.
        Assert.True(View.Sees(PlayerController.main.playerCollider.Bounds));
        Frames(60);
        Assert.True(View.Sees(PlayerController.main.playerCollider.Bounds));
    }
}
