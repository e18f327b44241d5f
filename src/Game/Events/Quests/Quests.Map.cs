namespace Lirra.Game;

// What the player is told of quests when the map is at rest, and where a quest leads.
public sealed partial class Quests
{
    public void ProcessQuests(ProcessType type)
    {
        if (!IsBusy && (_refreshingQuests.Exists(quest => quest.parameters.processType == type) || DoesCurrentQuestNeedsPresentation()))
            StartCoroutine(ProcessRoutine(type));
    }

    /// <summary>Ends when the player has been told.</summary>
    public IEnumerator ServiceRoutine(ProcessType type)
    {
        ProcessQuests(type);
        while (IsBusy)
            yield return null;
    }

    IEnumerator ProcessRoutine(ProcessType type)
    {
        IsBusy = true;
        while (_refreshingQuests.Find(one => one.parameters.processType == type) is { } quest)
        {
            OnQuestStateChangedEvent(quest.state, quest.parameters.Guid);
            if (quest.state == QuestState.Reward)
            {
                yield return RewardRoutine(quest);
                OnQuestStateChangedEvent(QuestState.Complete, quest.parameters.Guid);
            }
            _refreshingQuests.Remove(quest);
        }
        if (DoesCurrentQuestNeedsPresentation())
        {
            SetCurrentQuestAsPresented();
            yield return ShowProgress();
        }
        IsBusy = false;
    }

    /// <summary>Paid and settled in one moment: whatever happens to the windows, it is paid once.</summary>
    static IEnumerator RewardRoutine(QuestEntity quest)
    {
        var parameters = quest.parameters;
        if (parameters.type == QuestType.CollectItems)
            yield return ShowProgress();
        (parameters.reward.SourceType, parameters.reward.SourceData) = ("quest", parameters.title.GetNonLocalizedString());
        var hasReward = ServiceAssistant.main.PushReward(parameters.reward, forcePresent: false);
        quest.state = Profile.GetQuestData(parameters.Guid).state = QuestState.Complete;
        ProfileAssistant.main.Save();
        if (hasReward && parameters.reward.presentInWindow)
            yield return ServiceAssistant.main.PresentRewardsRoutine();
    }

    static IEnumerator ShowProgress()
    {
        QuestProgressPopup.Show();
        yield return Windows.Closed(PageType.QuestProgressPopup);
        while (ServiceAssistant.main.IsShowingTarget)           // the next window would hide what the player is looking for
            yield return null;
    }

    /// <summary>Leads the player to what the quest needs next.</summary>
    /// <returns>false when no quest is under way</returns>
    public bool FollowToTarget()
    {
        if (GetActiveQuestParameters() is not { } quest)
            return false;
        if (quest.toTargetsList.Find(target => ConditionUtils.IsCondition(target.condition)) is { type: ToTargetType.CameraToTarget } next
            && Location.main?.Get<IWorldController>() is { IsInputEnabled: true })
            CameraToTarget(next);
        MechanicsAssistant.main.analytics.SendDesignEvent("quests_totarget", quest.title.GetNonLocalizedString() ?? "");
        return true;
    }

    static void CameraToTarget(ToTarget target)
        => ServiceAssistant.main.ShowTarget(new() { objectName = target.parameter, direction = target.direction, pageType = PageType.LevelList });
}
