namespace Lirra.Tests.Journeys;

/// <summary>
/// The whole game without a window, touched only as a player touches it. With the environment variable PICTURES set to a folder
/// it saves a picture of every station there.
/// </summary>
public abstract class GameTest : WorldTest
{
    static readonly string platform = Device.Platform;

    static string? Folder => Environment.GetEnvironmentVariable("PICTURES");

    protected static bool TakesPictures => Folder != null;

    protected static UserProfile Profile => ProfileAssistant.main.local_profile;
    protected static PageType Page => UIAssistant.main.GetCurrentPage();

    /// <summary>Whether gifts, races, quests and the like come as well. Most journeys are about something else.</summary>
    protected static bool HasEvents { get; set; }

    /// <summary>Opens the game on the player's files.</summary>
    protected static void Start()
    {
        StartProgram();
        Frames(1);
    }

    /// <summary>Before the first frame.</summary>
    protected static void StartProgram()
    {
        Program.Start();
        Profile.GetABTestingData().Clear();                     // the same game for every journey
        if (HasEvents)
            HaveAppStore();
        else
            CallOffEvents();
    }

    /// <summary>As on a device that can lead to where the game is updated and rated.</summary>
    protected static void HaveAppStore() => (Device.Platform, ServiceAssistant.main.iosStoreApp) = ("ios", "https://lirra.example/app/");

    static void CallOffEvents()
    {
        var features = MechanicsAssistant.main;
        var never = new Condition { not = true };
        features.dailyReward.minLevel = int.MaxValue;
        features.spinWheel.condition = features.tvBonus.startCondition = features.mood.activityParameters.startCondition = never;
        foreach (var offer in features.offers.offers)
            if (offer.type != OfferParameters.Type.FirstDayOffer)
                offer.activityParameters.startCondition = never;
        features.gameEvents.events.ForEach(one => one.activityParameters.startCondition = never);
        features.episodeRaces.episodes.Clear();
        features.episodeRaces.Reload();
        features.returnBonuses.returnBonuses.Clear();
        foreach (var location in LocationsAssistant.main.locations)
            location.quests.Clear();
    }

    /// <summary>Opens it for somebody who has accepted the terms, and waits for the map.</summary>
    /// <param name="needsLessons">this player has yet to learn everything</param>
    protected static void StartOnMap(bool needsLessons = false)
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        if (!needsLessons)
            Lirra.Tests.Play.Pupil.KnowAll();
        WaitForMap();
    }

    /// <summary>The map's page is in front, no pass of its windows runs, and the heroine has arrived.</summary>
    protected static void WaitForMap(float seconds = 30)
        => WaitUntil(() => CPanel.uiAnimation == 0 && !ServiceAssistant.main.IsServiceBusy() && Location.main!.InputEnabled, "the map is at rest", seconds);

    /// <summary>Whoever waits for something else taps scenes of the story away.</summary>
    protected static void WaitUntil(Func<bool> condition, string what, float seconds = 30)
    {
        for (var left = seconds * 30; !condition(); left--)
        {
            Assert.True(left > 0, $"waited {seconds} s until {what}: page {Page}, history {UIAssistant.main.HistoryToString()}, {CPanel.uiAnimation} panels move");
            if (PlayableActivator.IsAnyActive && Clock.FrameCount % 6 == 0)
                Injected.Click(new Vector2(Screen.Width, Screen.Height) / 2);
            Frames(1);
        }
    }

    protected static void WaitForPage(PageType page) => WaitUntil(() => Page == page && CPanel.uiAnimation == 0, $"page {page} is open");

    /// <summary>Taps the middle of an interface object, given by its name or the end of its path.</summary>
    protected static void Tap(string name)
    {
        var target = SceneUtils.FindObject(name, includeInactive: false);
        Assert.True(target != null, $"there is no '{name}' to tap on page {Page}");
        Canvas.UpdateAll();
        Span<Vector3> corners = stackalloc Vector3[4];
        target.Box!.WorldCorners(corners);
        Tap(Camera.Main!.ToScreen((corners[0] + corners[2]) / 2));
    }

    /// <summary>Taps what takes something for good, no sooner than anybody has read it.</summary>
    protected static void Decide(string name)
    {
        Frames(20);
        Tap(name);
    }

    protected static void Tap(Vector2 pixel)
    {
        Injected.Click(pixel);
        Frames(3);
    }

    /// <summary>Taps something that stands on the map.</summary>
    protected static void TapOnMap(GameObject target) => Tap(Location.main!.mainCamera.ToScreen(target.Position));

    protected static void TakePicture(string name)
    {
        if (Folder != null)
            Offscreen.Save(Path.Combine(Folder, $"{name}-{(Screen.IsPortrait ? "high" : "wide")}.png"));
    }

    /// <summary>What happens from now on, side by side.</summary>
    /// <param name="apart">frames from one picture to the next</param>
    protected static void TakeStrip(string name, int count = 8, int apart = 4)
    {
        var pictures = new List<Picture>();
        for (var i = 0; i < count; i++)
        {
            Frames(apart);
            if (Folder != null)
                pictures.Add(Offscreen.Take());
        }
        if (Folder != null)
            Picture.SaveStrip(pictures, Screen.IsPortrait ? count : (count + 1) / 2, Screen.IsPortrait ? 360 : 640,
                Path.Combine(Folder, $"{name}-{(Screen.IsPortrait ? "high" : "wide")}.jpg"));
    }

    /// <summary>No farewell and no last save: the files are as they were.</summary>
    protected static void Crash()
    {
        var files = Directory.Exists(Folders.Data) ? Directory.GetFiles(Folders.Data).ToDictionary(path => path, File.ReadAllBytes) : [];
        StartAnew();
        foreach (var path in Directory.GetFiles(Folders.Data))
            File.Delete(path);
        foreach (var (path, bytes) in files)
            File.WriteAllBytes(path, bytes);
    }

    public override void Dispose()
    {
        HasEvents = false;
        Device.Platform = platform;
        Screen.Set(720, 1280);
        base.Dispose();
        Board.BoardTest.ForgetBoard();
    }
}
