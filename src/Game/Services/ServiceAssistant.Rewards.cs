namespace Lirra.Game;

// Hands out rewards: the profile has them at once, their windows come one by one.
public sealed partial class ServiceAssistant
{
    /// <summary>In a level the counters show at once what the player can spend; they hold it back when its window comes.</summary>
    readonly Queue<(SharedReward Reward, bool IsHeldBack)> _presentRewards = [];

    /// <param name="forcePresent">open the window now; else it comes when the map is free</param>
    /// <returns>false when there is nothing in it</returns>
    public bool PushReward(SharedReward sharedReward, bool forcePresent)
    {
        if (!sharedReward.HasReward)
            return false;
        var hasWindow = sharedReward.uiType != SharedReward.UIType.None && (forcePresent || sharedReward.presentInWindow);
        var isHeldBack = hasWindow && (forcePresent || SessionAssistant.main is not { isPlaying: true });
        foreach (var element in sharedReward.reward)
        {
            var amount = RewardUtils.Credit(element);
            if (isHeldBack)                                     // its icons will fly to the counters
                DropTarget.ReserveCounterFor(element.itemId, amount);
            RewardUtils.Report(element, sharedReward.SourceType, sharedReward.SourceData);
        }
        if (forcePresent)
            Present(sharedReward);
        else if (sharedReward.presentInWindow)
            _presentRewards.Enqueue((sharedReward, isHeldBack));
        return true;
    }

    public IEnumerator PresentRewardsRoutine()
    {
        while (_presentRewards.TryDequeue(out var next))
        {
            if (!next.IsHeldBack && next.Reward.uiType != SharedReward.UIType.None)
                DropTarget.ReserveCounterFor(next.Reward.reward);
            if (Present(next.Reward) is { } window)
                yield return Windows.Closed(window);
        }
    }

    /// <summary>The profile goes that they were given to.</summary>
    public void ForgetRewards()
    {
        while (_presentRewards.TryDequeue(out var unseen))
            if (unseen.IsHeldBack)
                new Gift(unseen.Reward.reward).Release();
    }

    /// <returns>the window in which it is shown, if any</returns>
    static PageType? Present(SharedReward sharedReward)
    {
        switch (sharedReward.uiType)
        {
            case SharedReward.UIType.BonusPopup:
                BonusesPopup.Show(sharedReward.bonusesTitleType, sharedReward.reward);
                return PageType.BonusesPopup;
            case SharedReward.UIType.RewardPopup:
                RewardPopup.Show(sharedReward.rewardTitleType, sharedReward.reward.elements, sharedReward.advAvailable, null);
                return PageType.RewardPopup;
            default:
                return null;
        }
    }
}
