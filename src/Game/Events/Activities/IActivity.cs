namespace Lirra.Game;

/// <summary>Something that is announced, runs for a time and ends.</summary>
public interface IActivity
{
    ActivityParameters Parameters { get; }

    void OnActivityStateUpdated(ActivityState state);
}

public enum ActivityState { Idle = 0, Announce = 1, Active = 2, Finishing = 3, Completed = 4 }
