/*
 * Runs the event's window: Refresh derives one WindowState from the current stage, and texts,
 * animations, gifts and the meaning of a tap follow from it. A finished stage stays the current
 * one until its gift is taken, so the window first celebrates it and OnButtonClick then pushes the
 * reward and moves the event on. If that stage opens the mirror, TransitionRoutine locks the
 * taking until the rabbit is done and the remaining gifts have appeared. The bar of stage marks is
 * built once in OnCreate and moved by routines started here. While the window is open, time
 * updates change only the texts.
 */
namespace Lirra.Game;

/// <summary>Ruffo before his mirror: here the player starts the event, sees how far it is, and takes each stage's gift.</summary>
public sealed partial class RabbitDressUpPopup : Component
{
    /// <summary>
    /// The order counts: PresentsRoutine takes everything from NextStage on as a waiting gift.
    /// </summary>
    public enum WindowState
    {
        /// <summary>The player has not begun.</summary>
        Start = 0,

        /// <summary>A stage is under way.</summary>
        Continue = 1,

        /// <summary>Its gift waits.</summary>
        NextStage = 2,

        /// <summary>The last gift waits.</summary>
        CompleteEvent = 3,
    }

    public sealed class Titles
    {
        public LocalizedString title, subtitle;
    }

    public sealed class ButtonTexts
    {
        public LocalizedString startText, continueText, takeRewardText, overText;
    }

    public Titles titlesDefault = new(), titlesComplete = new();

    /// <summary>For the last days, in which levels bring nothing more: with a gift that still waits, and without.</summary>
    public Titles titlesGift = new(), titlesOver = new();

    public ButtonTexts buttonTexts = new();
    public LocalizedString timeIsUpString;
    public Label timerText = null!, titleText = null!, subtitleText = null!, buttonText = null!;

    /// <summary>The mirror's lid opens when this stage is reached, and shows that there is more to win.</summary>
    public int transitionStage = 3;

    public GameObject inventoryItemViewPrefab = null!;

    /// <summary>Wrapping of the gift, by the stage's number from 1.</summary>
    public string skinNamingPattern = "gift_{0}";

    /// <summary>
    /// Shares its handler with the waiting gift, so either of them takes the reward.
    /// </summary>
    public Button button = null!;
    public ClipPlayer buttonAnimation = null!;
    [AnimationsList(nameof(buttonAnimation))] public string hideButtonAnim = "", showButtonAnim = "";
    public GameEventQuote rabbitQuotes = null!, mirrorQuotes = null!;
    public RabbitAnimations rabbitAnimations = null!;
    public MirrorAnimations mirrorAnimations = null!;

    /// <summary>How often a tap frightens him.</summary>
    [Range(0f, 1f)] public float scareAnimProbability;

    [SoundList(SoundType.SoundEffect)] public string tapSimpleSound = "", tapScareSound = "";

    /// <summary>Seconds.</summary>
    public float tapSimpleDelay, tapScareDelay;

    public StagePresentUI[] presents = [];

    /// <summary>The gift that is to be opened.</summary>
    StagePresentUI? _activePresent;

    WindowState _windowState;
    RabbitDressUpEvent _event = null!;

    /// <summary>
    /// Read anew at each use: after GoToNextStage it means the following stage. Code that runs
    /// later must keep what it needs beforehand.
    /// </summary>
    GameEventBase.StageInfo Stage => _event.CurrentStage;

    public static void Show() => MechanicsAssistant.main.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)?.ShowEventWindow(closeOnMissclick: true);

    public static void Hide()
    {
        UIAssistant.main.HidePage(PageType.RabbitDressUpPopup);
        UIAssistant.main.HidePage(PageType.FadeOutFrame);
        AudioAssistant.main.PlayMusic("Menu");      // the map below is not shown anew, which would bring its music
    }

    protected override void OnCreate()
    {
        // Comes before MakeScale, which reads the number of stages and their lengths from it.
        _event = MechanicsAssistant.main.gameEvents.GetEventLogic<RabbitDressUpEvent>(GameEventType.RabbitDressUp)!;
        MakeScale();
    }

    protected override void OnEnable()
    {
        var activities = MechanicsAssistant.main.activity;
        activities.OnTimerUpdatedEvent += OnTimeUpdated;
        activities.OnStateChangedEvent += OnTimeUpdated;        // a time that waits for the player doesn't tick
        Refresh();
    }

    protected override void OnDisable()
    {
        // The assistant may already be gone when the window is disabled, and then there is nothing
        // to unsubscribe from.
        if (MechanicsAssistant.main is { activity: var activities })
        {
            activities.OnTimerUpdatedEvent -= OnTimeUpdated;
            activities.OnStateChangedEvent -= OnTimeUpdated;
        }
        // Without this the gift would keep its handler, and the next opening would add a second.
        ForgetActivePresent();
    }

    void ForgetActivePresent()
    {
        _activePresent?.onClicked -= OnButtonClick;
        _activePresent = null;
    }

    /// <summary>The last gift ends the event: what the window says of that is for whoever comes back.</summary>
    void OnTimeUpdated(IActivity activity)
    {
        // Updates of other activities are ignored, and so is a panel on its way out; a window with
        // no panel above it is still refreshed. _windowState isn't derived again here.
        if (activity == _event && GetAbove<CPanel>() is not { IsHiding: true })
            RefreshTexts();
    }

    /// <summary>Only gifts that wait can still be had.</summary>
    bool IsOver => _event.Parameters.State > ActivityState.Active;

    /// <summary>
    /// Once the event is over, the time still counts for a gift that waits; with none waiting, the
    /// label says that time is up even if seconds remain.
    /// </summary>
    void RefreshTimer(float seconds)
        => timerText.Text = seconds <= 0 || IsOver && _windowState == WindowState.Continue ? timeIsUpString.GetLocalizedString()
            : TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromSeconds(seconds), ":", withSeconds: true);

    void Refresh()
    {
        // The order of the cases matters. A beginning that was never started counts as Start only
        // while the event runs; once it is over it falls to Continue, whose button then shows
        // overText. A completed stage is left for the last case.
        _windowState = Stage switch
        {
            { IsBeginningStage: true } when !IsOver => WindowState.Start,
            { IsCompleted: false } => WindowState.Continue,
            _ => _event.IsLastStage ? WindowState.CompleteEvent : WindowState.NextStage,
        };
        RefreshTexts();
        RefreshAnimations();
    }

    void RefreshTexts()
    {
        // A waiting last gift keeps its own titles whether or not the event is over, so it is
        // matched first.
        var titles = _windowState switch
        {
            WindowState.CompleteEvent => titlesComplete,
            WindowState.NextStage when IsOver => titlesGift,
            _ => IsOver ? titlesOver : titlesDefault,
        };
        (titleText.Text, subtitleText.Text) = (titles.title.GetLocalizedString(), titles.subtitle.GetLocalizedString());
        buttonText.Text = (_windowState switch
        {
            WindowState.Start => buttonTexts.startText,
            WindowState.Continue => IsOver ? buttonTexts.overText : buttonTexts.continueText,
            _ => buttonTexts.takeRewardText,
        }).GetLocalizedString();
        RefreshTimer(_event.Parameters.Duration);
    }

    void RefreshAnimations()
    {
        // Only the first visit has a delay: gifts and bar wait a second while the rabbit and the
        // mirror appear.
        var delay = 0f;
        // Whoever left early may have stopped any of this halfway.
        buttonAnimation.Sample(showButtonAnim, buttonAnimation.Length(showButtonAnim));
        // Must precede the switch, where CelebrateStage may lock the button again.
        button.Interactable = true;
        // He begins in the outfit he wore before: with stage 2 just finished that is mirror_lvl_2,
        // and the celebration puts on mirror_lvl_3. A negative index counts as 0.
        rabbitAnimations.SetSkin(Math.Max(Stage.stageIdx, 0));
        rabbitAnimations.ShowReflection();
        // With a transitionStage of 3, a finished stage 2 still starts with the mirror closed;
        // TransitionRoutine opens it.
        mirrorAnimations.SetCloseState(Stage.stageIdx < transitionStage);
        switch (_windowState)
        {
            case WindowState.Start:
                foreach (var present in presents)
                    present.Object.IsActive = false;
                rabbitAnimations.PlayInitialAnimation();
                mirrorAnimations.PlayInitialAnimation(null);
                delay = 1;
                break;
            case WindowState.Continue:
                // Below stage 1 no lamp has been won, and the mirror's skin isn't touched.
                if (Stage.stageIdx >= 1)
                    mirrorAnimations.SetSkin(Stage.stageIdx);
                break;
            default:
                CelebrateStage();
                break;
        }
        StartRoutine(PresentsRoutine(delay));
        StartRoutine(ProgressRoutine(delay));
    }

    /// <summary>
    /// True for the stage just before transitionStage: with 3, that is index 2. It matters only
    /// while that stage's gift waits.
    /// </summary>
    bool OpensMirror => transitionStage == Stage.stageIdx + 1;

    void CelebrateStage()
    {
        // Kept for the callback below, which runs after the outfit animation, when Stage may
        // already mean the next one.
        var stage = Stage.stageIdx;
        if (OpensMirror)
        {
            // Locked along with the waiting gift in PresentsRoutine; TransitionRoutine releases
            // both.
            button.Lock(true);
            buttonAnimation.Play(hideButtonAnim);
            mirrorAnimations.HideHead();
            StartRoutine(TransitionRoutine());
        }
        mirrorAnimations.OnStageComplete(stage);
        rabbitAnimations.OnStageComplete(stage, () =>
        {
            if (_windowState == WindowState.CompleteEvent)
            {
                AudioAssistant.main.Shot("EventWon");
                mirrorQuotes.OnEventComplete();
                mirrorAnimations.PlayReactionAnimation();
                rabbitQuotes.OnEventComplete();
            }
            else
                rabbitQuotes.OnStageComplete(stage);
            rabbitAnimations.PlayJoyAnimation(null);
        });
    }

    /// <summary>The mirror opens and shows the rest of the gifts. Nothing can be taken before.</summary>
    IEnumerator TransitionRoutine()
    {
        // This routine is started before rabbitAnimations.OnStageComplete is called. The frame
        // lets the rabbit become busy; without it the wait below could end before he has begun.
        yield return null;
        while (rabbitAnimations.IsBusy)
            yield return null;
        // The opening isn't waited for here: the bar widens beside it, and the mirror counts as
        // open once its layers have finished.
        mirrorAnimations.PlayTransitionAnimation(() => mirrorAnimations.SetCloseState(false));
        yield return WidenScale();
        mirrorQuotes.OnStageComplete(transitionStage - 1);
        // Those still inactive are the gifts that PresentsRoutine held back; they fade in wrapped.
        foreach (var present in presents)
            if (!present.Object.IsActive)
            {
                present.Object.IsActive = true;
                present.SetIdleState(isClosed: true, fadeIn: true);
            }
        yield return Wait.Seconds(0.5f);
        buttonAnimation.Play(showButtonAnim);
        button.Interactable = true;
        // There may be no waiting gift any more, hence the check for null.
        _activePresent?.button.Interactable = true;
    }

    IEnumerator PresentsRoutine(float delay)
    {
        // Hidden before the delay, so that a reopened window doesn't show the gifts of the last
        // visit meanwhile.
        foreach (var present in presents)
            present.Object.IsActive = false;
        yield return Wait.Seconds(delay);
        var stage = Stage.stageIdx;
        foreach (var present in presents)
        {
            // Gifts behind the closed mirror stay hidden: with a transitionStage of 3, stages 0 to
            // 2 show only gifts 0 to 2.
            if (stage < transitionStage && present.stageNumber >= transitionStage)
                continue;
            present.Object.IsActive = true;
            // Numbers count from 0 like the stages: at stage 2, gifts 0 and 1 lie open, while 2
            // and later are closed.
            var isClosed = present.stageNumber >= stage;
            present.SetIdleState(isClosed, fadeIn: isClosed);
            // Past this point comes only the gift of the finished stage, the one that can be
            // opened with a tap.
            if (_windowState < WindowState.NextStage || present.stageNumber != stage)
                continue;
            _activePresent = present;
            present.onClicked += OnButtonClick;
            present.SetActiveState();
            present.button.Interactable = !OpensMirror;
        }
    }

    // Taps

    public void OnButtonClick()
    {
        // Kept because the field is changed further down, before the reward is handed on.
        var state = _windowState;
        // Takes the handler off the gift first, so that it can't be tapped a second time.
        ForgetActivePresent();
        if (state == WindowState.Continue)
        {
            UIAssistant.main.Leave(PageType.RabbitDressUpPopup);
            return;
        }
        Hide();
        if (state == WindowState.Start)
        {
            _event.StartEvent();
            return;
        }
        // After GoToNextStage the current stage is normally unfinished, so a second tap gets no
        // second reward.
        if (!Stage.IsCompleted)
            return;
        _windowState = WindowState.Continue;                    // for an eager player's next tap; the event's time may be over
        // Reward and wrapping are read from Stage while it is still the finished one;
        // GoToNextStage must stay below them. Stage 0 is wrapped as gift_1.
        var reward = SharedReward.FromReward(Stage.stageReward!);
        (reward.uiType, reward.bonusesTitleType) = (SharedReward.UIType.BonusPopup, BonusesPopup.Title.SecretWin);
        BonusesPopup.SetSkin(string.Format(skinNamingPattern, Stage.stageIdx + 1));
        ServiceAssistant.main.PushReward(reward, forcePresent: true);
        _event.GoToNextStage();
        // Saved last, when the reward has been pushed and the stage has moved on.
        ProfileAssistant.main.Save();
    }

    /// <summary>What is in a gift that can't be opened yet.</summary>
    public void ShowStageReward(int stageIdx, GameObject target, HintUI.Side side)
    {
        // A second tap on the same gift closes its hint instead of opening another.
        if (HintUI.HasActiveHintFor(target))
        {
            HintUI.HideCurrent();
            return;
        }
        var items = new List<Box>();
        // A stage without a reward gives an empty list, and so a hint without items.
        foreach (var element in _event.GetStageInfo(stageIdx).stageReward ?? new())
        {
            var view = inventoryItemViewPrefab.Copy(Object).Get<InventoryItemView>()!;
            view.Initialize(element);
            view.StopEffects();
            items.Add(view.Object.Box!);
        }
        HintUI.ShowHint(new(target, side, [.. items]));
    }

    public void OnRabbitTapped()
    {
        // While the last gift waits, or while he speaks or moves, a tap is dropped, so neither his
        // quote nor his animation is cut off.
        if (_windowState == WindowState.CompleteEvent || rabbitQuotes.IsBusy || rabbitAnimations.IsBusy)
            return;
        // A probability of 0.2 means a scare at about one tap in five; the others make him speak.
        if (Dice.Value <= scareAnimProbability)
        {
            rabbitAnimations.PlayTapAnimation(null);
            StartRoutine(SoundRoutine(tapScareSound, tapScareDelay));
            return;
        }
        StartRoutine(SoundRoutine(tapSimpleSound, tapSimpleDelay));
        rabbitAnimations.PlaySpeakAnimation(null);
        rabbitQuotes.OnTapped(Math.Max(Stage.stageIdx, 0));
    }

    public void OnMirrorTapped() => mirrorAnimations.PlayReactionAnimation();

    static IEnumerator SoundRoutine(string sound, float delay)
    {
        yield return Wait.Seconds(delay);
        // The sound may be left empty, and then nothing is played after the delay.
        if (sound != "")
            AudioAssistant.main.Shot(sound);
    }
}
