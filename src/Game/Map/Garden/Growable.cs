namespace Lirra.Game;

/// <summary>One bed of the garden and what grows in it.</summary>
public sealed class Growable
{
    /// <summary>With the bed's id.</summary>
    public event Action<string, GrowState> OnStateChanged = static (_, _) => { };

    /// <summary>With the bed's id and the seconds left.</summary>
    public event Action<string, float> OnTimeChanged = static (_, _) => { };

    readonly GrowthParameters.GrowthSlot growthSlot;

    public Growable(int index, GrowthParameters.GrowthSlot slot)
    {
        (Index, growthSlot) = (index, slot);
        if (Record is not { } record)
            Profile.GetGrowableData().Add(record = new() { slotId = slot.guid });
        GetState = (GrowState)record.state;
        if (new DateTime(record.finishAt.Value) - ProfileAssistant.SyncTime is not { Ticks: > 0 } left)
            return;
        Duration = Math.Min((long)left.TotalSeconds, slot.duration);        // whole seconds
        if (left.TotalSeconds > slot.duration + 1)
            FollowClock();
    }

    /// <summary>The clock was set back: nothing grows longer for that.</summary>
    public void FollowClock()
    {
        if (GetState == GrowState.Active && Record is { } record)
            record.finishAt.Value = ProfileAssistant.SyncTime.AddSeconds(Duration).Ticks;
    }

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    UserProfile.GrowableData? Record => Profile.GetGrowableData().Find(data => data.slotId == SlotId);

    public int Index { get; }

    /// <summary>Seconds left while it grows.</summary>
    public float Duration { get; private set; }

    public string SlotId => growthSlot.guid;
    public GrowState GetState { get; private set; }
    public GrowthParameters.GrowthSlot GetSlotParameters => growthSlot;

    /// <summary>The bed is empty, and the player has its seed.</summary>
    public bool CanBePlanted => GetState == GrowState.Idle && growthSlot.growableSource is { } seed && Profile[seed.itemId] > 0;

    /// <summary>Planting takes a seed.</summary>
    /// <returns>false when there is none, and nothing changed</returns>
    public bool SetState(GrowState state)
    {
        if (Record is { } record)
        {
            if (state == GrowState.Active)
            {
                record.finishAt.Value = ProfileAssistant.SyncTime.AddMilliseconds(Math.Round(growthSlot.duration * 1000d)).Ticks;
                Duration = growthSlot.duration;
                OnTimeChanged(SlotId, Duration);
            }
            else if (state == GrowState.Start)
            {
                if (growthSlot.growableSource is not { } seed || Profile[seed.itemId] <= 0)
                    return false;
                Profile[seed.itemId]--;
            }
            record.state = (int)state;
        }
        GetState = state;
        OnStateChanged(SlotId, state);
        return true;
    }

    /// <returns>whether it was growing</returns>
    public bool Tick(float elapsed)
    {
        if (GetState != GrowState.Active)
            return false;
        Duration -= elapsed;
        if (Duration <= 0)
        {
            Duration = 0;
            SetState(GrowState.Ready);
        }
        OnTimeChanged(SlotId, Duration);
        return true;
    }
}
