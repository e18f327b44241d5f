using com.kelvo.gameserver.protobuf;
using KelvoDeskSDK.Web;

namespace Lirra.Tests.Events;

/// <summary>The features' host with a player's profile, a clock that the test sets and a server that says what the test wants.</summary>
public abstract class EventTest : Lirra.Tests.Profile.ProfileTest
{
    sealed class Silent : HttpWebRequest
    {
        public override void SendWebRequest(RequestMessage requestMessage) { }
    }

    protected static Activity Activities => MechanicsAssistant.main.activity;

    protected EventTest() => StartFeatures();

    static void StartFeatures()
    {
        StartGame();
        new GameObject("Host").Add<MechanicsAssistant>();
    }

    /// <summary>Closes the game and opens it again later.</summary>
    protected void Restart(TimeSpan later)
    {
        ProfileAssistant.main.Save();
        StartAnew();
        (now, uptime) = (now + later, uptime + later);
        new GameObject("Managers").Add<Content>().Object.Add<EventsAssistant>();
        StartFeatures();
    }

    protected static void WinLevel(int number)
    {
        Profile.CurrentLevel = number + 1;
        EventsAssistant.main.Event.LevelUnlocked.Invoke();
    }

    /// <summary>What the server has scheduled from now on.</summary>
    protected static void Schedule(params GameEventPackage[] events)
    {
        if (!KelvoDesk.IsInitialized)
        {
            SdkInitializer.AttachToHost(new GameObject("Client"));
            HttpWebRequest.Current = new Silent();
            KelvoDesk.Initialize("http://127.0.0.1", 1, "game");
        }
        KelvoDesk.GameEvents!.Parse(new() { GameEvents = { events } });
    }
}
