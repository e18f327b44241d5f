namespace Lirra.Game;

// The close-up behind the window of a won level.
public sealed partial class PlayerController
{
    enum CloseUp { Running = 0, Ending = 1, EndingNow = 2 }

    const string WinTag = "WinAnimationRoutine";

    /// <summary>Share of the view's height that she fills.</summary>
    const float WinHeight = 0.45f;

    /// <summary>Seconds of the camera's way back.</summary>
    const float WayBack = 1.5f;

    /// <summary>From her middle to that of the close-up.</summary>
    public static readonly Vector3 Overhead = new(0, 0.75f, 0);

    CloseUp _winAnimationState;
    Routine? _closeUp;

    public bool IsInCloseUp => _closeUp is { HasEnded: false };

    public void BeginWinAnimation()
    {
        // The map may have shown her close by before the window came: it goes on from there.
        _winAnimationState = CloseUp.EndingNow;
        _closeUp?.Stop();
        if (worldController != null && Location.main is { } location)
            _closeUp = StartRoutine(WinAnimationRoutine(worldController, location.mainCamera));
    }

    /// <param name="forceEnd">at once, where a scene takes over the camera</param>
    public void EndWinAnimation(bool forceEnd) => _winAnimationState = forceEnd ? CloseUp.EndingNow : CloseUp.Ending;

    IEnumerator WinAnimationRoutine(IWorldController world, Camera camera)
    {
        ServiceAssistant.main.SetSharedWorldInputState(false, WinTag);
        _winAnimationState = CloseUp.Running;
        try
        {
            var screen = (0, 0);
            world.boundsConstraints &= ~IWorldController.BoundsConstraints.Top;     // the sky that the map keeps out of view is hers
            while (_winAnimationState == CloseUp.Running)
            {
                if (screen != (Screen.Width, Screen.Height))
                {
                    if (screen != default)
                        yield return null;                      // the map's camera takes the new shape first
                    screen = (Screen.Width, Screen.Height);
                    var height = world.HeightOf(playerCollider) / world.ReferenceZoom;
                    world.ReferenceZoom = MathF.Max(camera.Size / height * 2 * WinHeight, 1);
                    camera.Object.Position = world.GetCameraPosition(playerCollider.Bounds.Center + Overhead, world.ReferenceZoom);
                }
                yield return null;
            }
            world.boundsConstraints |= IWorldController.BoundsConstraints.Top;
            if (_winAnimationState == CloseUp.Ending)
                yield return GoBack(world, camera, playerCollider.Bounds.Center);
        }
        finally
        {
            // The player may have left the map before the camera was back.
            if (_winAnimationState != CloseUp.EndingNow)
                world.ReferenceZoom = 1;
            world.boundsConstraints |= IWorldController.BoundsConstraints.Top;
            world.IsBoundsChecking = true;
            ServiceAssistant.main?.SetSharedWorldInputState(true, WinTag);
        }
    }

    /// <summary>From wherever a scene has left the camera, to her.</summary>
    public void BringCameraBack()
    {
        if (worldController != null && Location.main is { } location)
            StartRoutine(ReturnRoutine(worldController, location.mainCamera));
    }

    IEnumerator ReturnRoutine(IWorldController world, Camera camera)
    {
        ServiceAssistant.main.SetSharedWorldInputState(false, WinTag);
        try
        {
            yield return GoBack(world, camera, playerCollider.Bounds.Center + Above(world, 1));
        }
        finally
        {
            world.ReferenceZoom = 1;
            world.IsBoundsChecking = true;
            ServiceAssistant.main?.SetSharedWorldInputState(true, WinTag);
        }
    }

    static IEnumerator GoBack(IWorldController world, Camera camera, Vector3 place)
    {
        var (zoom, screen) = (world.ReferenceZoom, (Screen.Width, Screen.Height));
        var (start, end) = (camera.Object.Position, world.GetCameraPosition(place, 1));
        world.IsBoundsChecking = false;
        for (var t = 0f; t < 1;)
        {
            if (screen != (Screen.Width, Screen.Height))
            {
                // This way would lead beside her, and past the map's edge.
                world.ReferenceZoom = 1;
                world.IsBoundsChecking = true;
                yield return null;                              // the map's camera takes the new shape first
                camera.Object.Position = world.GetCameraPosition(place, 1);
                yield break;
            }
            t = MathF.Min(1, t + Clock.Delta / WayBack);
            var share = EasingFunctions.easeInOutCubic(t);
            world.ReferenceZoom = zoom + (1 - zoom) * share;
            camera.Object.Position = Vector3.Lerp(start, end, share);
            yield return null;
        }
    }
}
