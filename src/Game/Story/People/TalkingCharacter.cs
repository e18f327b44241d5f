namespace Lirra.Game;

/// <summary>Somebody on the map with a speech bubble. Who stands about for a while, in sight and undisturbed, begins to talk.</summary>
public class TalkingCharacter : Component, ITalkingCharacter
{
    /// <summary>Id in the catalogue.</summary>
    public string guid = "";

    /// <summary>Another bubble than everybody's.</summary>
    public QuoteBubble? customBubblePrefab;

    IAnimation? _talkingAnimation;
    Renderer? _renderer;
    QuoteBubble? _quoteBubble;
    Routine? _talkingRoutine, _listenRoutine;
    float _idleTime, _idleStateTransitionTime;
    bool _isTalking, _isInTheProcessOfDialogue, _advanceDialogue, _quitting;

    static Dialogues Dialogues => MechanicsAssistant.main.dialogues;

    public string Guid => guid;
    public string Name => Object.Name;

    protected override void OnCreate()
    {
        _talkingAnimation = Get<IAnimation>();
        _renderer = Object.GetAllBelow<SkeletonView>(inactive: true).FirstOrDefault() ?? Object.GetBelow<Renderer>(inactive: true);
    }

    protected override void OnEnable()
    {
        Refresh();
        if (!PlayableActivator.IsAnyActive)
            _talkingAnimation?.ResetState();
    }

    protected override void OnStart()
    {
        SpawnQuoteBubble();
        Dialogues.Subscribe(this);
    }

    protected override void OnDisable()
    {
        (_idleTime, _isTalking) = (0, false);
        _quoteBubble.OrNone()?.Object.IsActive = false;
    }

    protected override void OnQuit() => _quitting = true;

    protected override void OnDestroy()
    {
        if (!_quitting)
            _quoteBubble.OrNone()?.Object.Destroy();
        MechanicsAssistant.main?.dialogues.Unsubscribe(this);
    }

    void SpawnQuoteBubble()
    {
        if (_quoteBubble.Exists())
            return;
        _quoteBubble = customBubblePrefab.Exists() ? customBubblePrefab.Object.Copy().Get<QuoteBubble>() : Content.GetItem<QuoteBubble>("QuoteBubble");
        if (_quoteBubble == null)
            return;
        _quoteBubble.Object.SetParent(ServiceAssistant.main.uiBackgroundCanvas.Object, keepWorld: false);
        _quoteBubble.SetHolder(Object);
        _quoteBubble.SetOffset(new(Dialogues.characters.Find(one => one.Guid == guid)?.quoteOffset ?? default, 0));
        _quoteBubble.Object.Name = $"{Object.Name} Bubble";
        _quoteBubble.Hide(true);
    }

    protected override void Step()
    {
        if (_isInTheProcessOfDialogue)
            return;
        _idleTime = IsAbleToTalk() ? _idleTime + Clock.Delta : 0;
        if (IsInIdleState())
            Dialogues.OnCharacterIdle(this);
    }

    /// <summary>Who is tapped in the middle of a dialogue lets it be, to answer the player.</summary>
    public void OnClick() => Dialogues.Interrupt(this);

    void Refresh()
    {
        _idleStateTransitionTime = Dice.Range(Dialogues.cooldownMin, Dialogues.cooldownMax);
        _idleTime = 0;
    }

    public virtual bool IsAbleToTalk()
        => Object.IsActiveInTree && _quoteBubble.Exists() && IsVisibleFromCamera() && !ServiceAssistant.main.IsServiceBusy();

    /// <summary>A figure's own bounds have room for all that it can do: in sight is of whom one sees more than an elbow.</summary>
    protected virtual bool IsVisibleFromCamera()
        => LevelList.MapCamera is { } camera && _renderer is { IsGone: false, IsVisible: true }
            && (Get<Collider>() is not { Bounds: var body } || camera.Sees(Bounds.Around(body.Center, body.Size / 2)));

    public bool IsInIdleState() => _idleTime > _idleStateTransitionTime;
    public virtual bool IsReadyToStartDialogue() => !_isInTheProcessOfDialogue;
    public bool IsInTheProcessOfDialogue() => _isInTheProcessOfDialogue;
    public bool IsTalkingQuote() => _isTalking;
    public void ResetIdleState() => Refresh();
    public void ResetExternalQuote() => _advanceDialogue = true;
    public void KeepQuotesInViewport(bool keep) => _quoteBubble.OrNone()?.KeepInViewport(keep);

    public virtual void OnBeginDialogue(Dialogues.DialogueEvent dialogueEvent) => _isInTheProcessOfDialogue = true;

    public virtual void OnEndDialogue()
    {
        _isInTheProcessOfDialogue = false;
        Refresh();
        _talkingAnimation?.Stop();
    }

    public void Interrupt()
    {
        StopRoutines();
        (_isTalking, _isInTheProcessOfDialogue) = (false, false);
        _talkingAnimation?.Stop();
        _quoteBubble.OrNone()?.Hide(false);
    }

    // Talking

    public void Talk(Dialogues.QuoteInfo quote, DialogueControlType controlType)
    {
        Refresh();
        if (controlType == DialogueControlType.External)
            StartRoutine(ExternalRoutine(quote.quoteText, quote.talkingAnimations));
        else if (IsAbleToTalk())
        {
            _listenRoutine?.Stop();
            _talkingRoutine?.Stop();
            _talkingRoutine = StartRoutine(TalkingRoutine(quote.quoteText.GetLocalizedString(), Any(quote.talkingAnimations)));
        }
    }

    static string Any(List<string> names) => names.Count > 0 ? names[Dice.Range(0, names.Count)] : "";

    IEnumerator TalkingRoutine(string message, string animation)
    {
        _isTalking = true;
        if (animation != "")
        {
            _talkingAnimation?.Play(animation);
            yield return WaitForAnimation(animation);
        }
        Say(message, animation);
        for (var left = Dialogues.quoteDuration; left > 0 || animation != "" && IsStillTalking(animation); left -= Clock.Delta)
            yield return null;
        EndQuote();
        _talkingAnimation?.Stop();
    }

    /// <summary>A figure that nobody sees stands still: its animation would never end.</summary>
    bool IsStillTalking(string animation) => _renderer is { IsVisible: true } && _talkingAnimation?.IsPlaying(animation) == true;

    IEnumerator ExternalRoutine(LocalizedString message, List<string> animations)
    {
        _isTalking = true;
        _advanceDialogue = false;
        var animation = Any(animations);
        if (animation != "")
        {
            _talkingAnimation?.Play(animation);
            yield return WaitForAnimation(animation);
        }
        Say(message.GetLocalizedString(), animation);
        while (!_advanceDialogue)
            yield return null;
        _advanceDialogue = false;
        EndQuote();
    }

    void Say(string message, string animation)
    {
        _quoteBubble.OrNone()?.ShowMessage(message);
        AudioAssistant.SFX.Talking(guid, isHappy: animation == "talk_happy");
    }

    void EndQuote()
    {
        _quoteBubble.OrNone()?.Hide(false);
        _isTalking = false;
    }

    /// <summary>An animation that never comes holds nobody up for long.</summary>
    IEnumerator WaitForAnimation(string name)
    {
        for (var left = 3f; left > 0 && _talkingAnimation?.IsPlaying(name) == false; left -= Clock.Delta)
            yield return null;
    }

    // Listening

    public void Listen(Dialogues.ListenAction? listenAction)
    {
        _listenRoutine?.Stop();
        // Who is round the back of a round world only hears it.
        _listenRoutine = listenAction == null || !Object.IsActiveInTree ? null : StartRoutine(ListenRoutine(listenAction));
    }

    IEnumerator ListenRoutine(Dialogues.ListenAction action)
    {
        while (!_isTalking && _isInTheProcessOfDialogue)
        {
            if (action.actionType.HasFlag(Dialogues.ListenAction.ActionType.PlayAnimation) && Any(action.animations) is { Length: > 0 } animation)
            {
                _talkingAnimation?.Play(animation);
                yield return WaitForAnimation(animation);
                while (_talkingAnimation?.IsPlaying(animation) == true)
                    yield return null;
            }
            yield return null;
        }
    }
}
