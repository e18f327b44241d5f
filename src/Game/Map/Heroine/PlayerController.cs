namespace Lirra.Game;

/// <summary>The heroine on the map: stands at the player's level, walks on to the next, and takes part in wins and losses.</summary>
public sealed partial class PlayerController : Component
{
    static PlayerController? current;

    /// <summary>Null when the loaded location has no heroine.</summary>
    public static PlayerController? main => current.OrNone();

    static readonly Vector3 Above = new(0, 1, 0);

    public CharacterNavigation characterNavigation = null!;

    /// <summary>Is tapped, and followed by the camera.</summary>
    public Collider playerCollider = null!;

    /// <summary>The map's camera; set by the holder.</summary>
    [NotAuthored] public IWorldController? worldController;

    float _targetWaypoint = -1;

    protected override void OnCreate() => current = this;
    protected override void OnEnable() => UIAssistant.onScreenResize += OnScreenResize;

    protected override void OnDisable()
    {
        UIAssistant.onScreenResize -= OnScreenResize;
        _targetWaypoint = -1;
    }

    protected override void OnStart() => HelloRandomAnimation(2);

    void OnScreenResize() => StartRoutine(ShowAfterResize());

    IEnumerator ShowAfterResize()
    {
        yield return null;
        if (UIAssistant.main.IsPageActive(PageType.LevelList))
            ScrollCameraToPlayer();
    }

    // Places

    public bool IsAtWaypoint(float waypoint) => characterNavigation.IsInTarget(waypoint);

    public void SpawnOnWaypoint(float waypoint, bool scrollCamera)
    {
        characterNavigation.SpawnTo(waypoint);
        OnDestinationReached();
        if (scrollCamera)
            ScrollCameraToPlayer();
    }

    /// <param name="animate">walk, and let the camera follow if asked; else be there at once</param>
    public void MoveToWaypoint(float waypoint, bool animate, bool scrollCamera)
    {
        if (!animate)
        {
            SpawnOnWaypoint(waypoint, scrollCamera);
            return;
        }
        if (IsAtWaypoint(waypoint) || waypoint == _targetWaypoint)
            return;
        _targetWaypoint = waypoint;
        characterNavigation.MoveTo(waypoint);
        StartRoutine(MovingRoutine(scrollCamera));
    }

    IEnumerator MovingRoutine(bool scrollCamera)
    {
        worldController?.RequestTracking();
        ServiceAssistant.main.SetSharedWorldInputState(false, "MoveToWaypoint");
        while (characterNavigation.IsMoving)
        {
            if (scrollCamera)
                worldController?.TrackCollider(playerCollider, 5, Above);
            yield return null;
        }
        OnDestinationReached();
    }

    void OnDestinationReached() => ServiceAssistant.main.SetSharedWorldInputState(true, "MoveToWaypoint");

    /// <summary>Moves the camera to her.</summary>
    public void FindThePlayer(float duration) => worldController?.ShowTarget(playerCollider, duration, Above);

    public void ScrollCameraToPlayer() => FindThePlayer(0);

    /// <summary>A tap on her plays on.</summary>
    public void OnClick() => Location.main?.PlayNext();

    // Feelings

    public void HelloRandomAnimation(float delay) => characterNavigation.StartAnimation("hello", delay: delay);
    public void HappyAnimation(Action? onFinish) => characterNavigation.StartAnimation("happy", onFinish);
    public void SadRandomAnimation() => characterNavigation.StartAnimation("sad");
}
