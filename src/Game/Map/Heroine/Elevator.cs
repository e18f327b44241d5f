namespace Lirra.Game;

/// <summary>
/// Carries the heroine over a stretch of her way: holds her at a point that moves with the platform, and lets her go when that
/// has arrived.
/// </summary>
public sealed class Elevator : Component
{
    /// <summary>Seconds for which she may leave the platform.</summary>
    const float Open = 1;

    /// <summary>Moves the platform. Without it the figure's animation does, and the boarding point follows a joint of it.</summary>
    public NavLineAnimator? navAnimator;

    /// <summary>Where she gets on.</summary>
    public int waypoint;

    public string[] idleAnimations = [];
    public string pumpAnimation = "", moveAnimation = "";

    /// <summary>For a figure that carries her itself: the way back, and its rest at the far end.</summary>
    public string moveBackAnimation = "", farIdleAnimation = "";

    /// <summary>Sounds as it sets off, and in a loop while it moves.</summary>
    public string startSound = "";
    public Speaker? moveSound;

    CharacterNavigation? _characterNavigation;
    NavLinePath? _navPath;
    RandomPrime<string> _random = null!;
    ISkeletonView? figure;
    Routine? ride;
    bool _isIdlePlaying, isFar;

    protected override void OnCreate()
    {
        figure = Object.GetBelow<ISkeletonView>(inactive: true);
        _random = new(idleAnimations);
    }

    protected override void OnStart()
    {
        if (PlayerController.main is { } player)
        {
            _characterNavigation = player.characterNavigation;
            _navPath = _characterNavigation.navLineAgent.navLinePath;
            _navPath?.SetSemaphore(waypoint, false);
        }
        Settle();
    }

    protected override void OnEnable()
    {
        if (_navPath.Exists())
            Settle();
    }

    /// <summary>It waits where she is.</summary>
    void Settle()
    {
        isFar = _characterNavigation is { IsGone: false } rider && rider.GetWaypoint() > waypoint;
        if (isFar)
            navAnimator?.JumpEnd();
        else
            navAnimator?.JumpStart();
        PlayRandomIdle();
    }

    protected override void OnDisable()
    {
        // A ride that the map's going cut short begins anew when she is back.
        _isIdlePlaying = false;
        ride = null;
        moveSound?.Stop();
        if (_navPath.Exists())
            _navPath.SetSemaphore(waypoint, false);
    }

    /// <summary>Whoever waits here, from whichever side she came, gets a ride.</summary>
    protected override void Step()
    {
        if (ride is not { HasEnded: false } && _characterNavigation is { IsGone: false, IsMoving: true } rider && _navPath.Exists()
            && !_navPath.GetSemaphore(waypoint) && MathF.Abs(rider.GetWaypoint() - waypoint) < 0.01f)
            ride = StartRoutine(RideRoutine());
    }

    IEnumerator RideRoutine()
    {
        if (figure != null && !(isFar && navAnimator == null))
        {
            PlayAnimation(pumpAnimation, false);
            yield return AnimationEnd(figure);
        }
        if (startSound != "")
            AudioAssistant.main.Shot(startSound);
        moveSound?.Play();
        PlayAnimation(isFar && navAnimator == null ? moveBackAnimation : moveAnimation, loop: navAnimator != null);
        if (navAnimator != null)
        {
            navAnimator.Play();
            while (navAnimator.IsPlaying)
                yield return null;
        }
        else if (figure != null)
            yield return AnimationEnd(figure);
        moveSound?.Stop();
        isFar = !isFar;
        PlayRandomIdle();
        yield return null;                          // the boarding point comes to its place
        _navPath!.InvalidateDistanceCache();
        _characterNavigation!.navLineAgent.UpdateDestination();
        _navPath.SetSemaphore(waypoint, true);
        yield return Wait.Seconds(Open);
        _navPath.SetSemaphore(waypoint, false);
    }

    static IEnumerator AnimationEnd(ISkeletonView figure)
    {
        while (figure.State.Current(0) is { IsComplete: false })
            yield return null;
    }

    public void PlayAnimation(string animationName, bool loop)
    {
        _isIdlePlaying = false;
        if (figure?.Skeleton.Data.FindAnimation(animationName) != null)
            figure.State.Set(0, animationName, loop);
    }

    public void PlayRandomIdle()
    {
        if (figure != null && idleAnimations.Length > 0 && !_isIdlePlaying)
            StartRoutine(IdleRoutine(figure));
    }

    IEnumerator IdleRoutine(ISkeletonView figure)
    {
        _isIdlePlaying = true;
        while (_isIdlePlaying)
        {
            if ((isFar && farIdleAnimation != "" ? farIdleAnimation : _random.GetNext()) is { Length: > 0 } next)
                figure.State.Set(0, next, loop: true);
            do
                yield return null;
            while (_isIdlePlaying && figure.State.Current(0) is { IsComplete: false });
        }
    }
}
