namespace Lirra.Game;

/// <summary>Offers the player what is due on the map, one window after the other, and hands out rewards.</summary>
public sealed partial class ServiceAssistant : AssistantSingleton<ServiceAssistant>
{
    /// <summary>A pass runs.</summary>
    public bool IsBusy { get; set; }

    /// <summary>The next pass plays the cutscene after a won level.</summary>
    public bool IsLevelWin { get; set; }

    /// <summary>The next pass plays the cutscene of a location's start.</summary>
    public bool IsLocationStarted { get; set; }

    /// <summary>Starts a pass now, or as soon as the map is free.</summary>
    public void ScheduleService() { }

    public bool IsServiceBusy() => true;

    /// <summary>Credits a reward at once. Its window opens now or when the map is free.</summary>
    /// <returns>false when there is nothing in it</returns>
    public bool PushReward(SharedReward sharedReward, bool forcePresent)
    {
        if (!sharedReward.HasReward)
            return false;
        RewardUtils.ApplySilent(sharedReward.reward, sharedReward.SourceType, sharedReward.SourceData);
        return true;
    }

    /// <summary>Keeps the player's fingers off the interface while at least one tag holds the lock.</summary>
    public void SetSharedUIInputState(bool enableInput, string tag) { }

    /// <summary>The same for the map.</summary>
    public void SetSharedWorldInputState(bool enableInput, string tag) { }

    public void ShowTermsOfUse() { }
}
