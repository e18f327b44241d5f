/*
 * Turns presses on a booster's button in the level into a booster at work, and back. A press goes
 * through OnStateChanging to ActivateBooster, which makes the logic object and listens for its
 * end, or to DeactivateBooster, which stops it. The logic reports through onBoosterFinished, and
 * that leads to the same deactivation. State is set only in Enter, so listeners to onStateChanged
 * hear of each change.
 */
namespace Lirra.Game;

public enum MUButtonState
{
    Idle = 0,
    Active = 1,
    Disabled = 2,
}

/// <summary>Calls a booster in the level, and sends it back unspent.</summary>
public sealed class MUBoosterButton : Component
{
    /// <summary>The template of the booster at work.</summary>
    public string logic_content = "";

    public string boosterItemId = "";

    /// <summary>Says from which level on the booster can be used.</summary>
    public HintButton? disabledHint;

    [NotAuthored] public Action<MUButtonState> onStateChanged = static _ => { };

    IBoosterLogic? _logic;
    ClipPlayer? _animation;

    public MUButtonState State { get; private set; }

    /// <summary>Whether the board can take a hit now.</summary>
    public static bool CanBoosterHit()
        => SessionAssistant.main is { isPlaying: true, interaction: true, needNextField: false, State: SessionAssistant.SessionState.Interaction }
            && !GameCamera.main.IsAnimating && FieldAssistant.main.currentField?.folder != null;

    public bool IsAvailable() => IsAvailable(boosterItemId);

    /// <summary>
    /// An item that is not found counts as level 0. With a minLevelNumber of 12, level 11 gives
    /// false and level 12 gives true.
    /// </summary>
    internal static bool IsAvailable(string itemId) => ProfileAssistant.main.local_profile.CurrentLevel >= (InventoryObject.Find(itemId)?.minLevelNumber ?? 0);

    protected override void OnCreate()
    {
        _animation = Get<ClipPlayer>();
        Get<Button>()!.onClick.Add(OnButtonClick);
    }

    protected override void OnEnable()
    {
        var isAvailable = IsAvailable();
        if (disabledHint.Exists())
        {
            disabledHint.Enabled = !isAvailable;
            disabledHint.SetFormatArgs([$"{InventoryObject.Find(boosterItemId)?.minLevelNumber}"]);
        }
        EnableBooster(isAvailable);
    }

    public void EnableBooster(bool enable)
    {
        // True only when there is something to change: enabling while Disabled, or disabling while
        // not. An Active button that is enabled again stays Active, and no event is raised.
        if (enable == (State == MUButtonState.Disabled))
            Enter(enable ? MUButtonState.Idle : MUButtonState.Disabled);
    }

    void Enter(MUButtonState state)
    {
        State = state;
        onStateChanged(state);
    }

    public void OnButtonClick()
    {
        if (State == MUButtonState.Active)
            AudioAssistant.main.Shot("UnselectButton");
        if (State != MUButtonState.Disabled)
            OnStateChanging(State == MUButtonState.Active ? MUButtonState.Idle : MUButtonState.Active);
    }

    /// <summary>
    /// Asking for Active does not ensure it: ActivateBooster may refuse or open the purchase
    /// window, and the button then stays Idle.
    /// </summary>
    public void OnStateChanging(MUButtonState state)
    {
        EnableBooster(state != MUButtonState.Disabled);
        if (state == MUButtonState.Active)
            ActivateBooster();
        else if (state == MUButtonState.Idle)
            DeactivateBooster();
    }

    public void ActivateBooster()
    {
        if (!CanBoosterHit())
        {
            AudioAssistant.main.Shot("FlamingoDeny");
            return;
        }
        AudioAssistant.main.Shot("ButtonClick");
        if (ProfileAssistant.main.local_profile[boosterItemId] == 0)
        {
            // The window is handed this same method, so a call from there passes all the checks
            // again. Without a prefab no window opens.
            if (Content.GetPrefab<IBoosterLogic>(logic_content) is { } item)
                ItemBuyPopup.Show(item, ActivateBooster);
            return;
        }
        _logic = Content.GetItem<IBoosterLogic>(logic_content, Vector3.Zero);
        if (_logic == null)
            return;
        // Must be attached before the logic can finish. MUBoosterCheshire waits a frame before it
        // reports anything.
        _logic.onBoosterFinished += OnBoosterFinished;
        Enter(MUButtonState.Active);
    }

    void OnBoosterFinished(bool wasUsed)
    {
        // This calls Stop on the very logic that is reporting. MUBoosterCheshire ignores it once
        // the hit is complete, and otherwise destroys itself there.
        OnStateChanging(MUButtonState.Idle);
        var used = SessionAssistant.main.purchasedBoosters;
        // Listed once, however often it is used.
        if (wasUsed && !used.Contains(boosterItemId))
            used.Add(boosterItemId);
    }

    public void DeactivateBooster()
    {
        if (_logic.Exists())
        {
            AnimationAssistant.main.StopSlotHintAnimation();
            AnimationAssistant.StopBoosterButtonAnimation();
            _logic.Stop();
        }
        _logic = null;
        if (State != MUButtonState.Idle)
            Enter(MUButtonState.Idle);
    }

    public void PlayHintAnimation()
    {
        if (_animation.Exists() && !_animation.IsPlayingClip("BoosterButtonHint"))
            _animation.Play("BoosterButtonHint");
    }
}
