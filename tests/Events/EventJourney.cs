using Lirra.Tests.Journeys;

namespace Lirra.Tests.Events;

/// <summary>A journey on which only the event has something to say that the test is about.</summary>
public abstract class EventJourney : GameTest
{
    protected EventJourney() => HasEvents = true;

    /// <summary>The map for a player who may play this level next; flower, offers and today's gifts are over.</summary>
    protected static void StartAtLevel(int level)
    {
        Start();
        var activities = MechanicsAssistant.main.activity;
        foreach (var other in activities.All.Where(static activity => activity is not GameEventBase))
            activities.SetState(other, ActivityState.Completed);
        Profile.NextDailyReward = ProfileAssistant.SyncTime.AddHours(20);
        Profile.NextTvBonus = Profile.NextDailyReward;
        Profile.SpinWheel.nextSpin = Profile.NextDailyReward.Ticks;
        foreach (var quest in LocationsAssistant.main.locations.SelectMany(static location => location.quests))
            Profile.GetQuestData(quest.guid).progress = 5;      // what was found earlier is no news
        Profile.CurrentLevel = level;
        ProfileAssistant.main.Save();
        StartAnew();                                            // the heroine stands at her level
        StartOnMap();
    }

    /// <summary>Their lists open by themselves.</summary>
    protected static void ForbidRaces()
    {
        MechanicsAssistant.main.episodeRaces.episodes.Clear();
        MechanicsAssistant.main.episodeRaces.Reload();
    }

    protected static void WinLevels(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Profile.CurrentLevel++;
            EventsAssistant.main.Event.LevelUnlocked.Invoke();
        }
    }

    /// <summary>High and wide: the player turns the device twice.</summary>
    protected static void TakePictures(string name)
    {
        foreach (var (width, height) in new[] { (1280, 720), (720, 1280) })
        {
            Screen.Set(width, height);
            Frames(3);
            TakePicture(name);
        }
    }
}
