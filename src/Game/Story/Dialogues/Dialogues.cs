namespace Lirra.Game;

/// <summary>
/// Lets the people of the map talk: hears what happens, and starts one of the dialogues that fit and whose speakers are there.
/// </summary>
public sealed partial class Dialogues : IMechanic
{
    public List<InGameCharacter> characters = [];
    public List<DialogueParameters> allDialogues = [];

    /// <summary>Percent of the screen that bubbles leave free at its edges.</summary>
    public Vector2 bubbleScreenEdgeOffset;

    /// <summary>Seconds for which somebody stands about before wanting to talk.</summary>
    public float cooldownMin, cooldownMax;

    /// <summary>Seconds for which a line stays at least.</summary>
    public float quoteDuration = 5;

    /// <summary>Who is there, with the dialogues in which they can take part.</summary>
    readonly Dictionary<ITalkingCharacter, List<DialogueParameters>> _possibleDialogues = [];

    /// <summary>What has been said since the game began, the latest last.</summary>
    readonly List<DialogueParameters> _said = [];

    int _winStreak, _loseStreak;

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public override void Awake()
    {
        ConditionUtils.Subscribe(OnConditionEvent);
        AttachEvents();
    }

    void AttachEvents()
    {
        var events = EventsAssistant.main?.Event;
        events?.LevelUnlocked.Add(OnLevelWon);
        SessionAssistant.OnLevelFailedEvent += OnLevelLost;
        events?.CutsceneFinish.Add(OnCutsceneFinished);
        events?.ColliderTapped.Add(OnTapped);
        InventoryItemView.OnInventoryItemReceivedEvent += OnItemReceived;
        KelvoStore.OnPurchaseCompletedEvent += OnItemPurchased;
    }

    void DetachEvents()
    {
        var events = EventsAssistant.main?.Event;
        events?.LevelUnlocked.Remove(OnLevelWon);
        SessionAssistant.OnLevelFailedEvent -= OnLevelLost;
        events?.CutsceneFinish.Remove(OnCutsceneFinished);
        events?.ColliderTapped.Remove(OnTapped);
        InventoryItemView.OnInventoryItemReceivedEvent -= OnItemReceived;
        KelvoStore.OnPurchaseCompletedEvent -= OnItemPurchased;
    }

    /// <summary>Some events outlive the game that listens to them.</summary>
    bool IsOfThisGame
    {
        get
        {
            if (MechanicsAssistant.main?.dialogues == this)
                return true;
            DetachEvents();
            return false;
        }
    }

    // Who is there

    public void Subscribe(ITalkingCharacter character)
    {
        if (_possibleDialogues.TryAdd(character, []))
            RefreshPossibleDialogues();
    }

    public void Unsubscribe(ITalkingCharacter character)
    {
        if (_possibleDialogues.Remove(character))
            RefreshPossibleDialogues();
    }

    /// <summary>Of two with the same id, as who has moved for good, the one who is there now.</summary>
    public ITalkingCharacter? GetSubscriber(string id)
    {
        ITalkingCharacter? first = null;
        foreach (var character in _possibleDialogues.Keys)
            if (character.Guid != id)
                continue;
            else if (character is not TalkingCharacter { Object.IsActiveInTree: false })
                return character;
            else
                first ??= character;
        return first;
    }

    public bool HasSubscriber(string id) => GetSubscriber(id) != null;

    public bool HasAllParticipantsFor(DialogueParameters dialogue) => dialogue.participants.TrueForAll(HasSubscriber);

    void RefreshPossibleDialogues()
    {
        foreach (var list in _possibleDialogues.Values)
            list.Clear();
        foreach (var dialogue in allDialogues)
            if (HasAllParticipantsFor(dialogue))
                foreach (var participant in dialogue.participants)
                    _possibleDialogues[GetSubscriber(participant)!].Add(dialogue);
    }

    // What happens

    void OnConditionEvent(ConditionType conditionType) => RefreshPossibleDialogues();

    public void OnLevelWon()
    {
        if (!IsOfThisGame)
            return;
        (_winStreak, _loseStreak) = (_winStreak + 1, 0);
        // Who tried again at once needs no comfort any more; what a scene has left to say is said only once, and still waits.
        End(static one => !one.HasBegun && !Answers(one.Dialogue, DialogueEvent.CustsceneFinished));
        OnDialogueEvent(DialogueEvent.LevelComplete);
    }

    public void OnLevelLost()
    {
        if (!IsOfThisGame)
            return;
        (_winStreak, _loseStreak) = (0, _loseStreak + 1);
        OnDialogueEvent(DialogueEvent.LevelFailed);
    }

    public void OnItemPurchased(KelvoStore.IAP purchasedItem)
    {
        if (IsOfThisGame)
            OnDialogueEvent(DialogueEvent.PurchasedLot);
    }

    public void OnItemReceived(string receivedItemName)
    {
        if (IsOfThisGame)
            OnDialogueEvent(DialogueEvent.GotInventoryItem, receivedItemName);
    }

    /// <summary>What was to be said about the win has waited behind the scene; it yields to what there is to say now.</summary>
    public void OnCutsceneFinished(string cutsceneName)
    {
        if (allDialogues.Exists(dialogue => dialogue.dialogueEventsSettings.Exists(setting => setting.cutsceneNames.Contains(cutsceneName))))
            End(static one => !one.HasBegun);
        OnDialogueEvent(DialogueEvent.CustsceneFinished, cutsceneName);
    }

    public void OnTapped(string tappedObjectName) => OnDialogueEvent(DialogueEvent.Tapped, tappedObjectName);

    /// <summary>Somebody has stood about for long enough. While others talk they think of something else.</summary>
    public void OnCharacterIdle(ITalkingCharacter character)
    {
        Subscribe(character);
        if (_possibleDialogues.Keys.Any(static one => one.IsInTheProcessOfDialogue()))
            character.ResetIdleState();
        else if (_possibleDialogues[character].Count > 0)
            BeginRandomDialogue(GetCharacterEventDialogues(character, DialogueEvent.Idle), DialogueEvent.Idle);
    }

    public void OnDialogueEvent(DialogueEvent dialogueEvent) => BeginRandomDialogue(GetEventDialogues(dialogueEvent), dialogueEvent);

    public void OnDialogueEvent(DialogueEvent dialogueEvent, string parameter)
    {
        if (dialogueEvent == DialogueEvent.Tapped && allDialogues.Exists(dialogue => dialogue.dialogueEventsSettings.Exists(setting => setting.tappedObjects.Contains(parameter))))
            MechanicsAssistant.main.analytics.SendDesignEvent("dialogue_object_tap", parameter);
        BeginRandomDialogue(GetEventDialogues(dialogueEvent, parameter), dialogueEvent);
    }
}
