namespace Lirra.Game;

/// <summary>
/// Something on the map that reacts: to a tap, a level, a scene of the story, or to the heroine who comes by. Its reaction may be
/// any of nine things at once. A figure also lives by itself, as far as the player has come.
/// </summary>
public sealed partial class Object2DInteraction : Component
{
    public enum EventType
    {
        None = 0,
        OnClick = 1,

        /// <summary>Nothing fires it.</summary>
        OnObjectDistance = 2,
        OnLevelUnlocked = 3,

        /// <summary>The scene named by <see cref="value"/> ends, or is known already.</summary>
        OnCutsceneDone = 4,

        /// <summary>Whoever walks on <see cref="navLinePath"/> passes <see cref="navEventName"/>.</summary>
        NavLineListener = 5,
    }

    /// <summary>They begin in this order.</summary>
    [System.Flags]
    public enum ActionType
    {
        None = 0,
        Animation = 1,
        Spine = 2,
        Particles = 4,
        Action = 8,
        Animator = 16,
        Sound = 32,
        Scare = 64,
        Reorder = 128,
        Motion = 256,
    }

    public sealed class MotionSettings
    {
        public enum MotionType { Pump = 0 }

        public MotionType type;
        public float strength = 1.2f;

        /// <summary>The point that stays in place, from the object's own.</summary>
        public Vector2 offset;
    }

    public EventType eventType = EventType.OnClick;

    /// <summary>That has to be unlocked.</summary>
    public int levelNumber;

    /// <summary>It is as if unlocked without a reaction to that.</summary>
    public bool alwaysUnlocked;

    /// <summary>Id of a scene of the story.</summary>
    public string value = "";

    /// <summary>Reactions wait until this page is in front.</summary>
    public PageType waitForPage;

    /// <summary>Where it can be tapped; without one its picture's box.</summary>
    public Collider? touchCollider;

    public bool enabledInCutscenes = true;
    public ActionType actionType;
    public bool playOnAwake;

    /// <summary>The next reaction may begin before the last one is over.</summary>
    public bool interruptible;

    /// <summary>Seconds before it reacts.</summary>
    public float delay;

    public MotionClip? animationClip;
    public ParticleView? effect;
    public string soundClip = "";

    /// <summary>Of the bird that is scared.</summary>
    public LandingSpot? landingSpot;

    public Signal action = new();
    public StateMachine? animator;
    public string booleanName = "", triggerName = "";
    public NavLinePath? navLinePath;
    public string navEventName = "";
    public MotionSettings? motion = new();

    ClipPlayer? _animCache;
    Vector3 _size;
    bool _isStarted;

    /// <summary>It has reacted, or shows what it unlocked.</summary>
    public bool IsEventFired { get; set; }

    public event Action OnEventFiredEvent = static () => { };

    static long CurrentLevel => ProfileAssistant.main.local_profile.CurrentLevel;

    bool Does(ActionType action) => (actionType & action) != 0;

    protected override void OnCreate()
    {
        _size = Object.LocalScale;
        _prioritiesController = Get<AnimationPrioritiesController>();
        if (eventType == EventType.OnClick && touchCollider == null && Get<BoxCollider>() == null)
            touchCollider = AddCollider();
        if (Does(ActionType.Spine))
            FreezeFigure();
        if (playOnAwake)
            Play();
    }

    BoxCollider AddCollider()
    {
        var box = Object.Add<BoxCollider>();
        if (Get<Renderer>()?.LocalBounds is { } picture)
            (box.Offset, box.Size) = (new(picture.Center.X, picture.Center.Y), new(picture.Size.X, picture.Size.Y));
        return box;
    }

    protected override void OnStart() => _isStarted = true;

    protected override void OnEnable()
    {
        var events = EventsAssistant.main.Event;
        events.CutsceneStart.Add(OnCutsceneStart);
        events.CutsceneFinish.Add(OnCutsceneFinish);
        _prioritiesController?.OnControlReleasedEvent += TakeControlBack;
        _prioritiesController?.OnControlGrantedEvent += GiveControl;
        var isResting = false;
        if (eventType == EventType.NavLineListener)
            navLinePath?.AddListener(OnWayEvent);
        else if (eventType == EventType.OnCutsceneDone && PlayableActivator.IsWatched(value))
            Play();
        else if (eventType == EventType.OnLevelUnlocked)
        {
            events.LevelUnlocked.Add(OnLevelUnlocked);
            if (!_isStarted)
                isResting = CurrentLevel >= levelNumber && ShowUnlocked();
            else if (IsJustUnlocked())
                Play();
        }
        if (Does(ActionType.Spine) && !isResting)
            DoSpineIdle(false);
        if (Does(ActionType.Reorder) && !isResting)
            DoReorder();
    }

    protected override void OnDisable()
    {
        _prioritiesController?.OnControlReleasedEvent -= TakeControlBack;
        _prioritiesController?.OnControlGrantedEvent -= GiveControl;
        navLinePath.OrNone()?.RemoveListener(OnWayEvent);
        skeletonAnimation?.TimeScale = 1;
        StopPump();
        if (EventsAssistant.main?.Event is not { } events)
            return;
        events.CutsceneStart.Remove(OnCutsceneStart);
        events.CutsceneFinish.Remove(OnCutsceneFinish);
        events.LevelUnlocked.Remove(OnLevelUnlocked);
    }

    // What fires it

    /// <summary>The map hears taps.</summary>
    public void OnClick()
    {
        if (eventType == EventType.OnClick)
            Play();
    }

    void OnWayEvent(string name)
    {
        if (name == navEventName)
            Play();
    }

    void OnLevelUnlocked()
    {
        if (CurrentLevel == levelNumber && !alwaysUnlocked)
            Play();
    }

    void OnCutsceneStart(string id)
    {
        if (enabledInCutscenes)
            return;
        StopRoutines();
        if (skeletonAnimation != null)
            (skeletonAnimation.FlipX, skeletonAnimation.TimeScale) = (false, 1);
    }

    void OnCutsceneFinish(string id)
    {
        if (!enabledInCutscenes && Does(ActionType.Spine))
            DoSpineIdle(true);
        if (!enabledInCutscenes && Does(ActionType.Reorder))
            DoReorder();
        if (eventType == EventType.OnCutsceneDone && id == value)
            Play();
    }

    /// <summary>The map is back from the level whose win unlocked it.</summary>
    bool IsJustUnlocked() => SessionAssistant.main.reachedTheTarget && CurrentLevel == levelNumber && LevelProfileUtils.Current?.levelNumber + 1 == levelNumber;

    /// <returns>whether a figure now rests on its last frame</returns>
    bool ShowUnlocked()
    {
        if (actionType == ActionType.Spine)
        {
            if (_skeletonClipIdx < clipsAction.Count && skeletonAnimation != null)
            {
                SpineUtils.JumpEnd(skeletonAnimation, clipsAction[_skeletonClipIdx].clipName);
                skeletonAnimation.TimeScale = 0;
                Fire();
            }
            return true;
        }
        if (actionType == ActionType.Animator)
            animator?.SetBool(booleanName, true);
        Fire();
        return false;
    }

    // What it does

    public void Play()
    {
        if (Object.IsActiveInTree && MayAct)
            StartRoutine(ReactionRoutine());
    }

    IEnumerator ReactionRoutine()
    {
        if (!interruptible && IsPlaying())
            yield break;
        while (waitForPage != PageType.None && !UIAssistant.main.IsPageActive(waitForPage))
            yield return null;
        if (delay > 0)
            yield return Wait.Seconds(delay);
        if (Does(ActionType.Animation))
            PlayClip();
        if (Does(ActionType.Spine))
            DoSpineAction();
        if (Does(ActionType.Particles) && Has(effect, "particles effect"))
            effect!.Play();
        if (Does(ActionType.Action))
            action.Invoke();
        if (Does(ActionType.Animator) && Has(animator, "animator"))
            animator!.SetTrigger(triggerName);
        if (Does(ActionType.Sound) && soundClip != "")
            AudioAssistant.main.Shot(soundClip);
        if (Does(ActionType.Scare))
            landingSpot.OrNone()?.ReleaseChild();
        if (Does(ActionType.Reorder))
            DoReorder();
        if (Does(ActionType.Motion) && motion is { type: MotionSettings.MotionType.Pump })
            DoMotionPump(motion.offset, motion.strength);
        Fire();
    }

    bool Has(Component? part, string what)
    {
        if (part == null)
            Log.Error($"No {what} assigned to '{Object.Name}'!");
        return part != null;
    }

    void Fire()
    {
        IsEventFired = true;
        OnEventFiredEvent();
    }

    void PlayClip()
    {
        if (animationClip == null)
        {
            Log.Error($"No input animation clip for '{Object.Name}'!");
            return;
        }
        _animCache ??= Get<ClipPlayer>() ?? Object.Add<ClipPlayer>();
        if (!_animCache.Has(animationClip.Name))
            _animCache.AddClip(animationClip);
        _animCache.clip = animationClip.Name;
        _animCache.Play();
    }

    public bool IsPlaying()
        => Does(ActionType.Animation) && (_animCache ??= Get<ClipPlayer>())?.IsPlaying == true
        || Does(ActionType.Spine) && IsFigureActing()
        || Does(ActionType.Particles) && effect?.IsAlive == true;

    // A squash and a stretch about a point

    CC.Action? _pump;
    Vector3 _home;

    public void DoMotionPump(Vector2 centerOffset, float strength)
    {
        StopPump();
        _home = Object.LocalPosition;
        var way = new Vector3((1 / strength - 1) * centerOffset.X, (strength - 1) * centerOffset.Y, 0) * Object.WorldScale;
        _pump = CC.Action.Run(Object, new CC.Sequence(
            new CC.EaseOut(new CC.Spawn(new CC.MoveBy(0.1f, -way), new CC.ScaleTo(0.1f, _size * new Vector3(1 / strength, strength, 1))), 1.5f),
            new CC.EaseBackOut(new CC.Spawn(new CC.MoveBy(0.3f, way), new CC.ScaleTo(0.3f, _size)))));
    }

    /// <summary>One that is cut short leaves the object as it was.</summary>
    void StopPump()
    {
        if (_pump is { } pump && pump.HasTarget() && !pump.IsDone())
        {
            CC.Action.StopAction(pump);
            (Object.LocalPosition, Object.LocalScale) = (_home, _size);
        }
        _pump = null;
    }
}
