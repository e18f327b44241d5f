using Lirra.Tests.Journeys;

namespace Lirra.Tests.Events;

/// <summary>A journey on which only the event has something to say that the test is about.</summary>
public abstract class EventJourney : GameTest
{
    /// <summary>The map for a player who may play this level next; the first offer is over.</summary>
    protected static void StartAtLevel(int level)
    {
        StartOnMap();
        var activities = MechanicsAssistant.main.activity;
        activities.SetState(activities.FindActivity("offer_first_day")!, ActivityState.Completed);
        Profile.CurrentLevel = level;
    }

    protected static void WinLevels(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Profile.CurrentLevel++;
            EventsAssistant.main.Event.LevelUnlocked.Invoke();
        }
    }
}
