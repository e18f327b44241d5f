namespace Lirra.Game;

/// <summary>
/// Owns a scene of the story: decides when it plays, takes the map over meanwhile, and puts everything in order afterwards,
/// however the scene ended. It stands behind the director on the same object.
/// </summary>
public sealed partial class PlayableActivator : Component
{
    /// <summary>What starts the scene: entering the location, or the first win of the level <see cref="value"/>.</summary>
    public enum EventType { None = 0, SceneEnter = 1, PassLevel = 2 }

    /// <summary>Whether the map's pages go and come by themselves, or by the scene's own clips.</summary>
    public enum LevelListControl { Auto = 0, Manual = 1 }

    /// <summary>Who plays a part under a name: an object of the scene, or one made for it.</summary>
    public sealed class Binding
    {
        public enum Type { SceneObject = 0, Prefab = 1 }

        public Type type;
        public string name = "";

        /// <summary>Where what is made for the scene belongs.</summary>
        public GameObject? parent;

        [NotAuthored] public GameObject? boundObject;

        public bool IsDistroyable => type == Type.Prefab;
    }

    static readonly List<PlayableActivator> s_Activators = [];

    /// <summary>Key of what has been watched; without it the object's name.</summary>
    public string playableId = "";

    public EventType eventType;

    /// <summary>Number of the level after whose first win it plays.</summary>
    public int value;

    /// <summary>It starts when this page has been at rest for a second.</summary>
    public PageType waitForPage;

    public LevelListControl levelListControl;

    /// <summary>Seconds.</summary>
    public float delay;

    public bool playEverytime;
    public bool resumePreviousTheme = true;
    public bool skipable = true;

    /// <summary>Seconds until the button that skips appears.</summary>
    public float skipDelay = 3;

    /// <summary>After a skip the map's page comes back, if it isn't there.</summary>
    public bool showLevelList = true;

    /// <summary>What the scene changes for good, for those who skip it.</summary>
    public SkipAction[] skipActions = [];

    /// <summary>Without a window.</summary>
    public bool silentReward;

    public Reward reward = new();
    public Binding[] bindings = [];

    readonly List<Canvas> locked = [];
    Director? _director;
    Action? onPlayableFinished;
    bool _binded, _musicBinded, _isQuitting, _isSkipping, _isFirstLaunch, isStarting, isShownAsWatched;

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>A scene plays.</summary>
    public static bool IsAnyActive => GetActivePlayable() != null;

    /// <summary>One waits for its page and its time.</summary>
    public static bool IsAnyStarting => s_Activators.Exists(static one => one.isStarting);

    public bool IsSkipable => skipable;

    /// <summary>It has not been watched yet. Each change is saved.</summary>
    public bool IsPlayableEnabled
    {
        get => !Watched.Contains(playableId);
        private set
        {
            if (value)
                Watched.Remove(playableId);
            else if (!Watched.Contains(playableId))
                Watched.Add(playableId);
            ProfileAssistant.main.Save();
        }
    }

    static List<string> Watched => Profile.GetLocation(LocationsAssistant.main.GetCurrentLocationName()).playables;

    internal static bool IsWatched(string id) => Watched.Contains(id) || GetActivePlayable() is { isShownAsWatched: true } active && active.playableId == id;

    /// <summary>Its traces are there before its end. It is noted only then, so that who is cut off sees it again.</summary>
    public void ShowAsWatched()
    {
        isShownAsWatched = true;
        foreach (var mask in Location.main?.Object.GetAllBelow<PlayableMaskComplex>(inactive: true) ?? [])
            mask.Refresh();
    }

    bool IsEventMatch => eventType switch
    {
        EventType.SceneEnter => true,
        EventType.PassLevel => SessionAssistant.main.reachedTheTarget && Profile.CurrentLevel == value + 1L,
        _ => false,
    };

    // All scenes of the loaded location

    /// <summary>The newest level was won: its scene is noted, so that it still plays if the game is closed before.</summary>
    public static void RequestActivator(EventType eventType)
    {
        foreach (var one in s_Activators)
            if (one.eventType == eventType && one.IsEventMatch && one.IsPlayableEnabled)
                Profile.PlayableScheduled = one.playableId;
    }

    /// <summary>A scene waits for the event.</summary>
    public static bool CanStartActivator(EventType eventType)
        => s_Activators.Exists(one => one.eventType == eventType && one.IsEventMatch && one.IsPlayableEnabled && PlayerController.main != null);

    /// <returns>whether a scene starts; else the callback has been called</returns>
    public static bool PlayActivator(EventType eventType, Action? onPlayableFinished)
    {
        foreach (var one in s_Activators.ToArray())
            if (one.eventType == eventType && one.TryStartPlayable())
            {
                one.onPlayableFinished = onPlayableFinished;
                return true;
            }
        onPlayableFinished?.Invoke();
        return false;
    }

    /// <summary>Plays what was noted before the game was closed.</summary>
    public static void TryRestorePlayable()
    {
        foreach (var one in s_Activators.ToArray())
        {
            if (!one._isFirstLaunch)
                continue;
            one._isFirstLaunch = false;
            if (Profile.PlayableScheduled != one.playableId)
                continue;
            if (one.eventType == EventType.PassLevel)
                Location.main?.SpawnPlayerOnLevelPoint(one.value);
            one.Begin(one.TryStartRoutine());
        }
    }

    public static PlayableActivator? GetActivePlayable() => s_Activators.Find(static one => one._binded);

    /// <summary>Also true for a scene that nobody knows.</summary>
    public static bool IsPlayableWatched(string playableId) => s_Activators.Find(one => one.playableId == playableId)?.IsPlayableEnabled != true;

    public static void PlayManual(string playableId)
    {
        if (s_Activators.Find(one => one.playableId == playableId) is { IsPlayableEnabled: true } found)
            found.StartPlayable();
    }

    // Life

    protected override void OnCreate()
    {
        if (playableId == "")
            playableId = Object.Name;
        _director = Get<Director>();
        if (!playEverytime)
            Enabled = IsPlayableEnabled;
        if (eventType == EventType.PassLevel && value < Profile.CurrentLevel && Profile.PlayableScheduled != playableId && IsPlayableEnabled)
        {
            // Its level was passed without it, so it never plays.
            IsPlayableEnabled = false;
            Enabled = false;
        }
        if (Enabled)
            s_Activators.Add(this);
        _isFirstLaunch = true;
    }

    protected override void OnEnable()
    {
        if (_director == null)
            return;
        _director.Played += OnPlayed;
        _director.Stopped += OnStopped;
    }

    protected override void OnDisable()
    {
        if (_director != null)
        {
            _director.Played -= OnPlayed;
            _director.Stopped -= OnStopped;
        }
        // Who is off to play before the scene could begin finds it waiting on the way back.
        if (isStarting && !_isQuitting)
            (Profile.PlayableScheduled, _isFirstLaunch) = (playableId, true);
        isStarting = _isSkipping = false;
        Dispose(isCut: true);
    }

    protected override void OnDestroy() => s_Activators.Remove(this);
    protected override void OnQuit() => _isQuitting = true;

    protected override void OnFocus(bool focused)
    {
        if (!focused && _binded)
            SendProgress(_director!.Time.ToString(System.Globalization.CultureInfo.InvariantCulture));
    }

    static void SendProgress(string state)
        => MechanicsAssistant.main?.analytics.SendDesignEvent($"location:{LocationsAssistant.main.GetCurrentLocationName()}:cutscene", state);

    // Playing

    public bool TryStartPlayable()
    {
        if (!IsEventMatch || !IsPlayableEnabled || PlayerController.main == null)
            return false;
        StartPlayable();
        return true;
    }

    public void StartPlayable() => Begin(PlayRoutine());

    void Begin(IEnumerator routine)
    {
        if (isStarting || _binded || !Object.IsActiveInTree)
            return;
        isStarting = true;
        StartRoutine(routine);
    }

    IEnumerator TryStartRoutine()
    {
        while (PlayerController.main == null)
            yield return null;
        yield return PlayRoutine();
    }

    IEnumerator PlayRoutine()
    {
        if (waitForPage != PageType.None)
            yield return Utils.WaitFor(() => UIAssistant.main.IsPageActive(waitForPage) && CPanel.uiAnimation == 0, 1);
        if (delay > 0)
            yield return Wait.Seconds(delay);
        isStarting = false;
        _director?.Play();
    }

    void OnPlayed(Director director)
    {
        EventsAssistant.main.Event.CutsceneStart.Invoke(playableId);
        Bind(director);
    }

    void OnStopped(Director director) => Dispose(isCut: _isCut);

    void Bind(Director director)
    {
        if (_binded)
            return;
        if (levelListControl == LevelListControl.Auto)
            UIAssistant.main.HidePage(PageType.LevelListUI, immediate: true);     // or it would lie over the scene's first dark moment
        PlayerController.main?.EnterCutsceneMode();
        LockInterface();
        foreach (var binding in bindings)
        {
            binding.boundObject = binding.type == Binding.Type.Prefab ? Content.GetItem(binding.name) : GameObject.Find(binding.name);
            if (binding.boundObject is not { } bound)
            {
                Log.Error($"Unknown binding name: {binding.name} ({this})");
                continue;
            }
            if (binding.IsDistroyable)
            {
                bound.Name = binding.name;
                bound.SetParent(binding.parent.OrNone() ?? Object, keepWorld: false);
            }
            director.Bind(binding.name, bound);
        }
        director.Bind("Music", AudioAssistant.main.GetMusicSource());
        director.Bind("Sfx", AudioAssistant.main.GetSfxSource());
        _musicBinded = director.Uses("Music");
        if (_musicBinded)
            AudioAssistant.main.StopMusic();
        Device.StayAwake();
        _binded = true;
    }

    void LockInterface()
    {
        foreach (var root in Canvas.Roots)
            foreach (var canvas in root.Object.GetAllBelow<Canvas>())
                if (canvas.TakesPointer)
                {
                    canvas.TakesPointer = false;
                    locked.Add(canvas);
                }
    }

    void Dispose(bool isCut)
    {
        if (!_binded)
            return;
        Device.FollowSleepSetting();
        if (!_isQuitting)
        {
            if (_musicBinded)
                AudioAssistant.main.ResumeMusic(resumePreviousTheme);
            Profile.PlayableScheduled = "";
            IsPlayableEnabled = false;
            if (levelListControl == LevelListControl.Auto && Object.IsActiveInTree)
            {
                UIAssistant.main.ShowPage(PageType.LevelList);
                if (!isCut && UIAssistant.main.GetPanel(PageType.LevelListUI)?.Get<ClipPlayer>() is { } bars && bars.Play("FaderShow"))
                    bars.Sample();                      // the map is there already
            }
        }
        foreach (var canvas in locked)
            canvas.OrNone()?.TakesPointer = true;
        locked.Clear();
        PlayerController.main?.ExitCutsceneMode(_isQuitting);
        foreach (var binding in bindings)
        {
            if (binding.IsDistroyable)
                binding.boundObject.OrNone()?.Destroy();
            binding.boundObject = null;
        }
        foreach (var child in Object.Children.ToArray())
            child.IsActive = false;
        _binded = isShownAsWatched = false;
        // A scene that the game's end cuts off plays again at the next start, and pays then.
        if (_isQuitting)
            return;
        SendProgress("success");
        GiveReward();
        if (!isCut && Object.IsActiveInTree)
            PlayerController.main?.BringCameraBack();
        else
            PlayerController.main?.worldController?.ReferenceZoom = 1;
        onPlayableFinished?.Invoke();
        EventsAssistant.main.Event.CutsceneFinish.Invoke(playableId);
    }

    void GiveReward()
    {
        if (silentReward)
            RewardUtils.ApplySilent(reward, "cutscene", playableId);
        else if (!RewardUtils.IsEmpty(reward))
            ServiceAssistant.main.PushReward(new(reward) { SourceType = "cutscene", SourceData = playableId }, false);
        ProfileAssistant.main.Save();                           // the scene is noted as watched already
    }
}
