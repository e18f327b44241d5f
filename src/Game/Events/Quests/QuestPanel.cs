/*
 * Announces quest changes one at a time on a ribbon over the map. OnQuestStateChanged puts active
 * and completed quests into _questsQueue, and QueueRoutine plays ActivateRoutine or
 * CompleteRoutine for the first entry before it removes it. _currentQuest ties them together:
 * Discard sets it to null to drop an announcement, and the routines compare it with their own
 * quest after waiting. Entries stay queued while the panel is disabled, and OnEnable takes them up
 * again.
 */
namespace Lirra.Game;

/// <summary>
/// The quest's title over the map: slides in when a quest begins or is done, one after the other, and leads on when it is tapped.
/// </summary>
public sealed class QuestPanel : Component
{
    /// <summary>
    /// Being a record, it is compared by its quest and state and not by reference, in Remove as
    /// well as in the checks against _currentQuest.
    /// </summary>
    sealed record QuestStateElement(Quests.QuestParameters questParameters, Quests.QuestState state);

    /// <summary>Of the title's letters.</summary>
    const int TextComes = 0, TextCelebrates = 1;

    /// <summary>The quest announced last, so that it is not announced twice.</summary>
    static string? _lastActivatedQuestId;

    /// <summary>From where a new quest's letters come.</summary>
    public Box newQuestSpawnSpot = null!;

    public LineLayout? questLayoutGroup;
    public Label titleText = null!, completeText = null!, newQuestText = null!;
    public GameObject? doneImage;
    public DynamicElementUI dynamicElement = null!;

    readonly List<QuestStateElement> _questsQueue = [];
    QuestStateElement? _currentQuest;

    /// <summary>Whose title stands over the map, also when it was announced long ago.</summary>
    Quests.QuestParameters? titled;

    bool _isQueueProcessing, _isNewQuestAnimating;

    static Quests Quests => MechanicsAssistant.main.quests;

    protected override void OnCreate()
    {
        // Subscribed until OnDestroy and not just while enabled, so a change that comes while the
        // panel is hidden is still queued.
        Quests.OnQuestStateChangedEvent += OnQuestStateChanged;
        EventsAssistant.main.Event.LocationStarted.Add(OnLocationStarted);
        EventsAssistant.main.Event.LanguageChanged.Add(OnLanguageChanged);
        // Lets ActivateRoutine out of its last wait.
        newQuestText.AnimationEnded += () => _isNewQuestAnimating = false;
        doneImage?.IsActive = false;
        SlideOut(immediate: true);
    }

    protected override void OnDestroy()
    {
        Quests.OnQuestStateChangedEvent -= OnQuestStateChanged;
        EventsAssistant.main?.Event.LocationStarted.Remove(OnLocationStarted);
        EventsAssistant.main?.Event.LanguageChanged.Remove(OnLanguageChanged);
    }

    protected override void OnEnable()
    {
        newQuestText.Object.IsActive = false;
        titleText.Object.IsActive = true;
        StartQueue();
    }

    protected override void OnDisable()
    {
        if (_isQueueProcessing)
            Discard(isOver: false);
        // Were it left set, StartQueue in the next OnEnable would take the queue for running and
        // leave the remaining entries waiting.
        _isQueueProcessing = false;
    }

    void OnLocationStarted() => SlideOut(immediate: true);

    void OnLanguageChanged()
    {
        if (titled != null)
            SetTitle(titled);
    }

    void SetTitle(Quests.QuestParameters quest)
    {
        titled = quest;
        newQuestText.Text = titleText.Text = quest.Title;
    }

    void SlideIn() => dynamicElement.SetMode(DynamicElementUI.Mode.Auto, immediate: false, delay: 0);
    void SlideOut(bool immediate) => dynamicElement.SetMode(DynamicElementUI.Mode.Offset, immediate, delay: 0);

    void OnQuestStateChanged(Quests.QuestState state, string questId)
    {
        if (Quests.GetQuestParameters(questId) is not { } quest)
        {
            // There are no parameters to compare with here, so waiting entries are found by their
            // Guid.
            _questsQueue.RemoveAll(waiting => waiting.questParameters.Guid == questId);
            return;
        }
        if (state == Quests.QuestState.Idle)
        {
            // A quest that falls back to Idle is not announced: its running announcement is broken
            // off and its waiting ones are dropped.
            if (_currentQuest?.questParameters == quest)
                Discard(isOver: true);
            _questsQueue.RemoveAll(waiting => waiting.questParameters == quest);
        }
        else if (state != Quests.QuestState.Reward)
        {
            // What is done is celebrated before the next begins.
            var place = state == Quests.QuestState.Complete ? _questsQueue.FindIndex(waiting => waiting != _currentQuest && waiting.state == Quests.QuestState.Active) : -1;
            // With A's start being shown and B's start waiting, A's completion goes in at index 1,
            // before B. When no start is waiting, FindIndex gives -1 and the entry goes to the
            // end.
            _questsQueue.Insert(place >= 0 ? place : _questsQueue.Count, new(quest, state));
            StartQueue();
        }
    }

    void StartQueue()
    {
        // One routine at a time: entries added while it runs are picked up by its own loop.
        if (!_isQueueProcessing && _questsQueue.Count > 0 && IsActiveAndEnabled)
            StartRoutine(QueueRoutine());
    }

    /// <summary>The rest of the announcement is left out: a quest that is under way has its title over the map all the same.</summary>
    void Discard(bool isOver)
    {
        if (_currentQuest is not { } quest)
            return;
        // A quest that is over or complete leaves no title behind; one that is active goes
        // straight to the resting state that its announcement would have ended in.
        if (isOver || quest.state == Quests.QuestState.Complete)
            SlideOut(immediate: false);
        else
        {
            newQuestText.Object.IsActive = false;
            titleText.Object.IsActive = true;
            titleText.ResetAnimation();
            SetTitle(quest.questParameters);
            SlideIn();
        }
        _questsQueue.Remove(quest);
        // Tells a routine that is still waiting that its quest is no longer the current one.
        _currentQuest = null;
        _isNewQuestAnimating = false;
    }

    IEnumerator QueueRoutine()
    {
        _isQueueProcessing = true;
        while (_questsQueue.Count > 0)
        {
            var quest = _currentQuest = _questsQueue[0];
            yield return quest.state == Quests.QuestState.Complete ? CompleteRoutine(quest) : ActivateRoutine(quest);
            _questsQueue.Remove(quest);
            _currentQuest = null;
        }
        _isQueueProcessing = false;
    }

    static IEnumerator WaitForRest()
    {
        // Asks for more than 0.1 seconds of quiet without a break: each busy frame sets the count
        // back to zero.
        for (var rest = 0f; rest <= 0.1f; rest += Clock.Delta)
        {
            if (ServiceAssistant.main.IsServiceBusy())
                rest = 0;
            yield return null;
        }
    }

    IEnumerator ActivateRoutine(QuestStateElement quest)
    {
        Show(null);
        yield return WaitForRest();
        // The quest may have been discarded during the wait, and its title must not slide in after
        // that.
        if (_currentQuest != quest)
            yield break;
        // A quest with the same Guid as the last one announced gets the short form: the plain
        // title and 1.5 seconds, without the flight from newQuestSpawnSpot.
        var isNew = quest.questParameters.Guid != _lastActivatedQuestId;
        _lastActivatedQuestId = quest.questParameters.Guid;
        var text = isNew ? newQuestText : titleText;
        SetTitle(quest.questParameters);
        Show(text);
        // The 10 only holds the letters back; once the ribbon has had its animationLength, they
        // are played again with a delay of 0.2.
        text.PlayAnimation(TextComes, delay: 10);               // the letters come when the ribbon hangs
        SlideIn();
        yield return Wait.Seconds(dynamicElement.animationLength);
        if (!isNew)
        {
            text.PlayAnimation(TextComes, 0.2f);
            yield return Wait.Seconds(1.5f);
            yield break;
        }
        _isNewQuestAnimating = true;
        if (text.animations is [{ } flight, ..])
        {
            // The flight starts in the label's own coordinates, so the spot's position has to be
            // converted first.
            var spot = text.Object.ToLocal(newQuestSpawnSpot.Object.Position);
            flight.from = new(spot.X, spot.Y);
        }
        text.PlayAnimation(TextComes, 0.2f);
        // Ends when the letters have arrived or when Discard has taken the quest away.
        while (_isNewQuestAnimating && _currentQuest == quest)
        {
            // On any other page the flight is cut short, so the queue isn't held up by it.
            if (UIAssistant.main.GetCurrentPage() != PageType.LevelList)
                text.EndAnimation();
            yield return null;
        }
    }

    IEnumerator CompleteRoutine(QuestStateElement quest)
    {
        SetTitle(quest.questParameters);
        Show(titleText);
        yield return WaitForRest();
        if (_currentQuest != quest)
            yield break;
        SlideIn();
        titleText.PlayAnimation(TextCelebrates);
        while (titleText.IsAnimating)
            yield return null;
        Show(completeText);
        completeText.PlayAnimation();
        // Has to follow Show, which switches the image off on each call.
        doneImage?.IsActive = true;
        yield return Wait.Seconds(2);
        SlideOut(immediate: false);
        yield return Wait.Seconds(dynamicElement.animationLength);
        // Swapped back only when the ribbon has had time to slide out, so the change of text isn't
        // seen.
        Show(titleText);
    }

    /// <summary>One of the texts, or none.</summary>
    void Show(Label? text)
    {
        // With null no text equals it, so all three are hidden.
        foreach (var one in new[] { titleText, newQuestText, completeText })
            one.Object.IsActive = one == text;
        doneImage?.IsActive = false;
    }

    public void OnClickTitle()
    {
        if (_isNewQuestAnimating)
            newQuestText.EndAnimation();
        // A quest that needs the window opens it. Otherwise the tap leads to the target, unless
        // there is a heroine whose world controller has its input switched off; then the tap does
        // nothing more.
        if (Quests.RequiresProgressWindow())
            QuestProgressPopup.Show();
        else if (PlayerController.main is not { } heroine || heroine.worldController is null or { IsInputEnabled: true })
            Quests.FollowToTarget();
    }
}
