namespace Lirra.Game;

/// <summary>The heroine on the map: stands at the player's level, walks on to the next, and takes part in wins and losses.</summary>
public sealed partial class PlayerController : Component
{
    static PlayerController? current;

    /// <summary>Null when the loaded location has no heroine.</summary>
    public static PlayerController? main => current.OrNone();

    const string MoveTag = "MoveToWaypoint", CutsceneTag = "CutsceneMode";

    public CharacterNavigation characterNavigation = null!;

    /// <summary>Is tapped, and followed by the camera.</summary>
    public Collider playerCollider = null!;

    /// <summary>Who else may move her figure.</summary>
    public AnimationPrioritiesController? prioritiesController;

    /// <summary>In how many ways she shows each feeling.</summary>
    public int happyCount, sadCount, helloCount;

    /// <summary>The map's camera; set by the holder.</summary>
    [NotAuthored] public IWorldController? worldController;

    float _targetWaypoint = -1;
    bool _isCutsceneMode;

    protected override void OnCreate() => current = this;

    protected override void OnEnable()
    {
        UIAssistant.onScreenResize += OnScreenResize;
        MechanicsAssistant.main.abTesting.StartTest("autostart", null);
    }

    protected override void OnDisable()
    {
        UIAssistant.onScreenResize -= OnScreenResize;
        _targetWaypoint = -1;
        // A walk that the map's going cut short would keep the map locked.
        ServiceAssistant.main?.SetSharedWorldInputState(true, MoveTag);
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
        ServiceAssistant.main.SetSharedWorldInputState(true, MoveTag);
        if (scrollCamera)
            ScrollCameraToPlayer();
    }

    /// <param name="animate">walk, and let the camera follow if asked; else be there at once</param>
    public void MoveToWaypoint(float waypoint, bool animate, bool scrollCamera)
    {
        if (!animate)
        {
            characterNavigation.SpawnTo(waypoint);
            if (scrollCamera)
                ScrollCameraToPlayer();
            OnDestinationReached();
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
        ServiceAssistant.main.SetSharedWorldInputState(false, MoveTag);
        var showStartPopup = MechanicsAssistant.main.abTesting.IsVariantStarted("autostart_yes");
        while (characterNavigation.IsMoving)
        {
            if (scrollCamera)
                worldController?.TrackCollider(playerCollider, 5, Above(worldController, worldController.ReferenceZoom));
            showStartPopup &= IsMapFree();
            yield return null;
        }
        OnDestinationReached();
        // Friends have their say first. Whoever looks around meanwhile isn't called back.
        while (showStartPopup && MechanicsAssistant.main.dialogues.IsAnybodyTalking)
        {
            yield return null;
            showStartPopup &= IsMapFree() && !Pointer.IsDown;
        }
        if (!showStartPopup || CPanel.uiAnimation > 0)
            yield break;
        LevelProfileUtils.SetCurrent((int)ProfileAssistant.main.local_profile.CurrentLevel);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);

        // A lesson that begins meanwhile is not to be covered, nor is the race's list.
        static bool IsMapFree() => UIAssistant.main.IsPageActive(PageType.LevelList) && !Tutorial.IsActive() && RacePopup.SidebarWindow is not { IsOpen: true };
    }

    public void OnDestinationReached()
    {
        if (!_isCutsceneMode)
            ServiceAssistant.main.SetSharedWorldInputState(true, MoveTag);
    }

    /// <summary>
    /// From her middle to the view's. In a low view she stands higher: under her middle there has to be room for her level's button
    /// (1.4 units), and below that for the one to play (1.05).
    /// </summary>
    public static Vector3 Above(IWorldController world, float zoom) => new(0, MathF.Min(1, (world.FindCameraSize() - 1.05f) / zoom - 1.4f), 0);

    /// <summary>Moves the camera to her.</summary>
    public void FindThePlayer(float duration) => worldController?.ShowTarget(playerCollider, duration, Above(worldController, worldController.ReferenceZoom));

    public void ScrollCameraToPlayer() => FindThePlayer(0);

    /// <summary>A tap on her plays on.</summary>
    public void OnClick() => Location.main?.PlayNext();

    // Scenes of the story

    public bool IsCutsceneMode() => _isCutsceneMode;

    public void EnterCutsceneMode()
    {
        ServiceAssistant.main.SetSharedWorldInputState(false, CutsceneTag);
        ControlAssistant.main.InputEnabled = false;
        characterNavigation.Enabled = false;
        _isCutsceneMode = true;
    }

    public void ExitCutsceneMode(bool isTerminating)
    {
        characterNavigation.Enabled = true;
        characterNavigation.StopMoving();
        ControlAssistant.main.InputEnabled = true;
        ServiceAssistant.main.SetSharedWorldInputState(true, CutsceneTag);
        _isCutsceneMode = false;
    }

    // Feelings

    public void HelloRandomAnimation(float delay) => Feel("Hello", helloCount, delay);
    public void HappyRandomAnimation(Action? onFinish) => Feel("Happy", happyCount, 0, onFinish);
    public void SadRandomAnimation() => Feel("Sad", sadCount, 0);

    void Feel(string feeling, int count, float delay, Action? onFinish = null)
    {
        if (_isCutsceneMode)
            onFinish?.Invoke();
        else
            characterNavigation.StartRandomAnimation(feeling, count, delay, onFinish);
    }

    public void HappyAnimation(Action? onFinish)
    {
        if (_isCutsceneMode)
            onFinish?.Invoke();
        else
            characterNavigation.StartAnimation("Happy", onFinish);
    }
}
