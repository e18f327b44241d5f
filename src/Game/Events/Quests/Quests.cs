namespace Lirra.Game;

/// <summary>
/// What each place wants mended. Quests start, get on and end by conditions; this looks at those of the place on the screen whenever
/// one may have come true. The map's queue then tells the player, and pays each quest once.
/// </summary>
public sealed partial class Quests : IMechanic
{
    /// <summary>Tells the new state and the quest's id.</summary>
    public static event Action<QuestState, string> OnQuestStateChangedEvent = static (_, _) => { };

    /// <summary>Those of the place on the screen.</summary>
    readonly OrderedDictionary<string, QuestEntity> _quests = [];

    /// <summary>Those whose state has changed since the map was last at rest.</summary>
    readonly List<QuestEntity> _refreshingQuests = [];

    QuestItem? _questItemReward;

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>The map's queue tells the player what has changed.</summary>
    public bool IsBusy { get; private set; }

    public override void Awake()
    {
        ConditionUtils.Subscribe(_ => Refresh());
        EventsAssistant.main?.Event.LocationStarted.Add(OnLocationStarted);
    }

    public void OnLocationStarted()
    {
        SuspendQuests();
        Refresh();
    }

    public void SuspendQuests()
    {
        foreach (var quest in _quests.Values)
        {
            quest.state = QuestState.Idle;
            OnQuestStateChangedEvent(QuestState.Idle, quest.parameters.Guid);
        }
        _quests.Clear();
    }

    public void Refresh()
    {
        var places = LocationsAssistant.main;
        if (places?.GetCurrentLocationInfo() is not { } shown || places.GetLastLocationInfo() is not { } newest)
            return;
        if (shown.Number < newest.Number)                       // what was left behind is mended by others
        {
            foreach (var quest in shown.quests)
                Profile.GetQuestData(quest.Guid).state = QuestState.Complete;
            return;
        }
        _questItemReward = null;
        var isUrgent = false;
        foreach (var quest in shown.quests)
            isUrgent |= Refresh(quest) && quest.processType == ProcessType.BeforeCutscene;
        if (isUrgent && ServiceAssistant.main is { IsBusy: true } map)
            map.ScheduleService();
    }

    /// <returns>whether its state has changed</returns>
    bool Refresh(QuestParameters parameters)
    {
        var data = Profile.GetQuestData(parameters.Guid);
        var state = data.state == QuestState.Complete ? QuestState.Complete : StateOf(parameters, data);
        if (!_quests.TryGetValue(parameters.Guid, out var quest))
        {
            _quests.Add(parameters.Guid, quest = new(parameters, state));
            if (data.state == QuestState.Complete)
                return false;
        }
        else if (quest.state == state)
            return false;
        quest.state = data.state = state;
        if (!_refreshingQuests.Contains(quest))
            _refreshingQuests.Add(quest);
        return true;
    }

    QuestState StateOf(QuestParameters parameters, UserProfile.QuestItemData data)
    {
        if (!ConditionUtils.IsCondition(parameters.startCondition))
            return QuestState.Idle;
        switch (parameters.type)
        {
            case QuestType.Simple:
                return ConditionUtils.IsCondition(parameters.completeCondition) ? QuestState.Reward : QuestState.Active;
            case QuestType.CollectItems when data.state != QuestState.Reward && IsFinishedCollection(parameters.questItems):
                data.progress = parameters.questItems.Count;
                return QuestState.Complete;
            case QuestType.CollectItems:
                Collect(parameters.questItems, data);
                return data.progress == parameters.questItems.Count ? QuestState.Reward : QuestState.Active;
            default:
                return QuestState.Active;
        }
    }

    void Collect(List<QuestItem> items, UserProfile.QuestItemData data)
    {
        var found = 0;
        foreach (var item in items)
            if (ConditionUtils.IsCondition(item.condition) && ++found > data.progress)
                _questItemReward = item;
        if (found >= 1 && data.progress == 0)
            data.needsPresentation = true;
        if (data.needsPresentation)
            QuestItemView.OnFirstItemReceived();
        data.progress = found;
    }

    /// <summary>Its last thing was found long ago: there is nothing left to tell of it.</summary>
    static bool IsFinishedCollection(List<QuestItem> items)
    {
        if (items is not [.., { condition: var last }])
            return true;
        if (last.type != ConditionType.LevelFinished)
            return PlayableActivator.IsPlayableWatched(last.parameter);
        return Profile.CurrentLevel > (int.TryParse(last.parameter, out var level) ? level : 0) + 1;
    }

    // Looking around

    /// <summary>The thing that the last won level brought, or null.</summary>
    public QuestItem? GetQuestItemReward() => _questItemReward;

    public QuestEntity? GetActiveQuest() => _quests.Values.FirstOrDefault(quest => quest.state is QuestState.Active or QuestState.Reward);
    public QuestParameters? GetActiveQuestParameters() => GetActiveQuest()?.parameters;

    /// <summary>Things found for the quest that is under way; -1 without one.</summary>
    public int GetActiveQuestProgress() => GetActiveQuestParameters() is { } quest ? Profile.GetQuestData(quest.Guid).progress : -1;

    public QuestParameters? GetQuestParameters(string questId) => LocationsAssistant.main.GetCurrentLocationInfo()?.quests.Find(quest => quest.Guid == questId);

    /// <summary>There is something to be seen of it beside its title.</summary>
    public bool RequiresProgressWindow() => GetActiveQuest() is { parameters.type: QuestType.CollectItems, state: not (QuestState.Complete or QuestState.Reward) };

    public bool DoesCurrentQuestNeedsPresentation()
        => GetActiveQuest() is { state: not QuestState.Reward } quest && Profile.GetQuestData(quest.parameters.Guid).needsPresentation;

    public void SetCurrentQuestAsPresented()
    {
        if (GetActiveQuestParameters() is { } quest)
            Profile.GetQuestData(quest.Guid).needsPresentation = false;
    }
}
