/*
 * Plays random days from a seed and checks that the player's goods agree with what the game
 * reported. In each turn Live picks one happening, the hasty Wanderer acts at random, ComeToRest
 * lets a patient Traveller answer windows until there is a board or the map, and Look compares the
 * books and presses Play. Books stands in for the analytics service and adds up gains and
 * spending. The time on the wall is the field now plus the game's clock, so a restart has to go
 * through Close to keep it steady.
 */
using System.Text.Json;
using Lirra.Server;
using Lirra.Tests.Play;

namespace Lirra.Tests.Journeys;

/// <summary>
/// Days in which everything comes at once: levels begin and end while gifts, scenes, races and lessons want their turn, the clock jumps, the game is
/// closed, its server comes and goes, another device plays on, and a hasty player presses two things at a time. After each turn there is a board
/// or a map that does what it is asked for, and nothing was lost or paid twice.
/// </summary>
public class CrowdedDaysTests : GameTest
{
    const int Turns = 12, MostHearts = 5;

    /// <summary>Frames in which a patient player comes back to a board or the map from wherever the hasty one has led.</summary>
    const int Patience = 30 * 240;

    /// <summary>What the game reports that the player was given, less what was spent.</summary>
    sealed class Books : ReportService
    {
        /// <summary>
        /// Runs on from comparison to comparison and starts from what the player owns; Lines holds
        /// only what came since the last one.
        /// </summary>
        public readonly Dictionary<string, long> Sums = [];
        public readonly List<(string Item, long Amount, string Source)> Lines = [];

        public override void PutRecord(string stream, string partitionKey, byte[] record)
        {
            var data = JsonDocument.Parse(record).RootElement.GetProperty("data");
            if (data.GetProperty("category").GetString() != "resource")
                return;
            var (item, amount) = (data.GetProperty("currency").GetString()!, data.GetProperty("amount").GetInt64());
            // Amounts come without a sign, so spending 50 is entered as -50.
            if (data.GetProperty("flow_type").GetString() == "sink")
                amount = -amount;
            Sums[item] = Sums.GetValueOrDefault(item) + amount;
            Lines.Add((item, amount, data.GetProperty("item_type").GetString()!));
        }

        public override void Track(string eventName, params (string Key, string Value)[] parameters) { }
        public override void RecordException(Exception exception) { }
    }

    static readonly string[] goods = ["gold", "cheshire", "shaker", "bomb", "colorbomb", "doublebird"];

    /// <summary>
    /// Holds the server's files and, below it, the data of the second device.
    /// </summary>
    readonly string served = Directory.CreateTempSubdirectory("lirra-server").FullName;
    /// <summary>
    /// This and the opener are static settings of the game, kept here so that Dispose can put them
    /// back.
    /// </summary>
    readonly float patience = Transfer.Patience;
    readonly Func<string, bool> opener = Device.LinkOpener;
    readonly Books books = new();
    readonly List<string> story = [];

    /// <summary>
    /// The time on the wall at which the game's clock stands at zero; tests move it to let hours
    /// pass without running frames.
    /// </summary>
    DateTime now = new(2026, 5, 4, 10, 0, 0);
    Random random = null!;
    Wanderer hasty = null!;
    Traveller patient = new();
    LocalServer? server;
    string otherDevice = "";

    /// <summary>As they were when the books were last compared; null when hearts were endless since.</summary>
    long? hearts;
    /// <summary>
    /// The daily reward's next time when the books were opened; a different one tells CompareBooks
    /// to start over.
    /// </summary>
    DateTime nextGift;

    static SessionAssistant Session => SessionAssistant.main;
    static bool IsAtRest => Traveller.IsOnMap && !Game.Tutorial.IsActive();

    public CrowdedDaysTests()
    {
        (DeviceClock.Source, DeviceClock.Uptime, Device.LinkOpener) = (() => now + TimeSpan.FromSeconds(Clock.NowExact), () => TimeSpan.Zero, static _ => true);
        Analytics.Service = books;
        HasEvents = true;
    }

    /// <summary>
    /// The folder goes last, after the game and the server that use it have ended.
    /// </summary>
    public override void Dispose()
    {
        (DeviceClock.Source, DeviceClock.Uptime, Device.LinkOpener, Transfer.Patience) = (null, null, opener, patience);
        base.Dispose();
        server?.Dispose();
        Directory.Delete(served, recursive: true);
    }

    [Theory]
    [MemberData(nameof(Seeds), 4)]
    public void NothingIsLostBetweenALevelAndTheMap(int seed)
    {
        (random, hasty) = (new(seed), new(seed));
        // Even seeds play with a server and a second device, odd ones without either.
        if (seed % 2 == 0)
        {
            server = new(served);
            (Transfer.Patience, otherDevice) = (0.3f, Path.Combine(served, "second"));
            KelvoDeskProcessor.OtherServer = ("http://127.0.0.1", server.Port);
        }
        try
        {
            Open();
            // One time in three the level is among the first 30, otherwise anywhere in all the
            // locations.
            Profile.CurrentLevel = 1 + random.Next(random.Next(3) == 0 ? 30 : LocationsAssistant.main.locations.Sum(static place => place.LevelCount));
            Profile["gold"] = random.Next(4000);
            // Starts the game once more, so that the map is built for the level just set and the
            // books open with the gold just given.
            ComeBack(TimeSpan.Zero, crashes: false);
            for (var turn = 0; turn < Turns; turn++)
            {
                Live();
                if (random.Next(3) == 0)
                    hasty.Hurry(random.Next(40));
                for (var i = random.Next(12); i > 0; i--)
                    hasty.Act();
                Screen.Set(720, 1280);
                ComeToRest();
                Look();
            }
        }
        catch (Exception error)
        {
            // Adds what led to the failure, so that a seed can be followed without stepping
            // through it.
            Assert.Fail($"{error.Message}\n{string.Join(", ", story.TakeLast(30))}\n{hasty.Story}\n{patient.Story}\n{string.Join(", ", books.Lines)}");
        }
    }

    void Live()
    {
        if (server != null && random.Next(2) == 0)
            ChangeServer(server);
        // Six of the fifteen numbers have no case of their own and play a level. A case whose
        // condition fails does so too, such as 6 without a server.
        switch (random.Next(15))
        {
            case 0:
                ComeBack(random.Next(3) == 0 ? TimeSpan.FromHours(random.Next(24 * 9)) : TimeSpan.FromMinutes(random.Next(90)), crashes: random.Next(3) == 0);
                break;
            case 1:
                Say("away");
                Frame.IsFocused = false;
                // Up to 50 hours pass while the window has no focus, with at most two frames run
                // in between.
                now += TimeSpan.FromMinutes(random.Next(3000));
                Frames(random.Next(3));
                Frame.IsFocused = true;
                break;
            case 2:
                Say("clock");
                // From 30 hours back to 59 ahead, so the clock may also run backwards.
                now += TimeSpan.FromHours(random.Next(-30, 60));
                break;
            case 3:
                Say("gift");
                ServiceAssistant.main.PushReward(new(Reward.FromKeyValue(goods[random.Next(goods.Length)], 3)), forcePresent: Page == PageType.LevelList && random.Next(2) == 0);
                ServiceAssistant.main.ScheduleService();
                break;
            case 4:
                Say("language");
                LocalizationAssistant.main.LearnLanguage(LocalizationAssistant.main.languages[random.Next(LocalizationAssistant.main.languages.Count)]);
                break;
            case 5:
                ChangePlaces();
                break;
            case 6 when server != null:
                TakeOtherDevice();
                break;
            case 7 when Page == PageType.LevelList && !Session.isPlaying:
                Say("garden");
                GrowableProgressPopup.Show(isSeedFound: false);
                break;
            case 8 when Page == PageType.LevelList && Location.main != null:
                for (var i = random.Next(10); i >= 0; i--)
                    hasty.ActOnMap();
                break;
            default:
                PlayLevel();
                break;
        }
    }

    void PlayLevel()
    {
        if (!Session.isPlaying && Page == PageType.LevelList && GameObject.Find("LevelListUI/Safe/Way/Play") != null)
        {
            Tap("LevelListUI/Safe/Way/Play");
            Wait(40);
        }
        // The wait before may have been too short for the window to open; then nothing is pressed,
        // and the rest of the turn goes on from wherever the game is.
        if (Page == PageType.LevelStartPopup && SceneUtils.FindObject("LevelStartPopup/Frame/Play", includeInactive: false) != null)
        {
            Say("play");
            Tap("LevelStartPopup/Frame/Play");
            hasty.Hurry(random.Next(25));
        }
        Wait(240);
        if (Session is { isPlaying: true, State: SessionAssistant.SessionState.Interaction, reachedTheTarget: false })
        {
            var bot = new Bot();
            // Half the time the product is 0 and the level is ended at once; otherwise the bot
            // plays up to 199 frames.
            for (var frames = random.Next(2) * random.Next(200); frames > 0; frames--, Frames(1))
                bot.Act();
            if (Session is { isPlaying: true, reachedTheTarget: false } && !Game.Tutorial.IsActive())     // nobody wins in the middle of one
                EndLevel();
        }
        for (var i = random.Next(4); i >= 0; i--)
        {
            Wait(200);
            hasty.Hurry(random.Next(12));
        }
    }

    /// <summary>
    /// Of the five numbers, 0 takes away the moves and the time, 1 leaves the level as it is, and 2
    /// to 4 win it.
    /// </summary>
    void EndLevel()
    {
        var end = random.Next(5);
        Say(end == 0 ? "out of moves" : end == 1 ? "plays on" : "wins");
        if (end == 0)
            (Session.MovesCount, Session.timeLeft) = (0, 0);
        else if (end > 1)
            Session.reachedTheTarget = Session.targetRoutineIsOver = true;
    }

    void ChangePlaces()
    {
        Say("places");
        // Only places whose first level the player has reached, as a player could pick no others.
        var open = LocationsAssistant.main.locations.FindAll(static place => place.enabled && place.FirstNumber <= Profile.CurrentLevel);
        // Loading a place may lead away from the map or into a level, so the page is looked at
        // before each change.
        for (var i = random.Next(1, 4); i > 0 && Page == PageType.LevelList && !Session.isPlaying; i--)
        {
            LocationsAssistant.main.LoadLocation(open[random.Next(open.Count)].locationName);
            Wait(60);
        }
    }

    void ChangeServer(LocalServer server)
    {
        Say("server");
        (server.IsThere, server.Delay) = (random.Next(3) > 0, random.Next(3) == 0 ? 0.1f : 0);
        server.Trouble = random.Next(4) == 0 ? (Trouble)random.Next(4) : Trouble.None;
        // Signs in now and then, so that the server also meets a profile tied to an account.
        if (random.Next(3) == 0 && Page == PageType.LevelList)
            MechanicsAssistant.main.kelvoDesk.SetExternalProfile(AccountType.FACEBOOK, "practice");
        LetServerAnswer(random.Next(30));
    }

    /// <summary>
    /// The server answers in real time while frames take next to none, so each frame sleeps a
    /// millisecond to let answers come in between.
    /// </summary>
    static void LetServerAnswer(int frames)
    {
        for (; frames > 0; frames--, Frames(1))
            Thread.Sleep(1);
    }

    void TakeOtherDevice()
    {
        Say("other device");
        Frame.IsFocused = false;
        // Gives the game 30 frames without focus to reach the server before it is closed and the
        // other device takes over.
        LetServerAnswer(30);
        Close(StartAnew);
        (Folders.Data, otherDevice) = (otherDevice, Folders.Data);
        DeviceClock.Device = null;
        Frame.IsFocused = true;
        Open();
    }

    void ComeBack(TimeSpan after, bool crashes)
    {
        Say(crashes ? "crash" : "closed");
        // Taken before closing, because Profile belongs to the running game.
        var old = Profile;
        Close(crashes ? Crash : StartAnew);
        // An orderly end must have written the garden to the device. After a crash the last
        // changes may be missing, so nothing is compared.
        if (!crashes)
            Assert.Equal(old.DescribeGarden(), UserProfileUtils.ReadProfileFromDevice().DescribeGarden());
        now += after;
        Open();
    }

    /// <summary>The game's own clock begins anew, that on the wall goes on.</summary>
    void Close(Action how)
    {
        // With the game's clock at 50 s, now moves on by 50 s; once the clock is back at 0, the
        // second line takes off nothing and the wall shows the same time as before.
        now += TimeSpan.FromSeconds(Clock.NowExact);
        how();
        now -= TimeSpan.FromSeconds(Clock.NowExact);
    }

    void Open()
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        if (random.Next(3) == 0)
            Pupil.KnowAll();
        // Comes after the start, because the sums begin with what the loaded profile holds.
        OpenBooks();
    }

    /// <summary>
    /// The bound is excluded: Wait(40) runs 0 to 39 frames.
    /// </summary>
    void Wait(int most) => Frames(random.Next(most));

    void Say(string what) => story.Add($"{Page}: {what}");

    /// <summary>Answers each window until there is a level to play, or the map.</summary>
    void ComeToRest()
    {
        patient = new();
        // Either end will do: the map without a lesson, or a board on which the bot can make a
        // move. The frames are counted so that a dead end fails with the state of the game instead
        // of hanging.
        for (var frames = 0; !IsAtRest && !Bot.CanAct; frames++, Frames(1))
        {
            Assert.True(frames < Patience, $"nothing to do on page {Page}, {UIAssistant.main.HistoryToString()}, {Session.State}, interaction {Session.interaction}, "
                + $"moves {Session.MovesCount}, panels {CPanel.uiAnimation}, lesson {Game.Tutorial.IsActive()}, scene {PlayableActivator.IsAnyActive}, "
                + $"busy {ServiceAssistant.main.IsBusy}");
            // On the field of a running level the patient player keeps still and the loop waits
            // for the board to settle.
            if (!Session.isPlaying || Page != PageType.Field)
                patient.Act();
            // Without a heart no level can start, so a minute passes with each frame until one has
            // grown back.
            if (Profile["life"] == 0)
                now += TimeSpan.FromMinutes(1);                 // comes back later
        }
        Frames(60);                                             // what was won last still flies
    }

    void Look()
    {
        // In a level nothing is compared; the books stay open and the lines gather until the
        // player is next at rest on the map.
        if (!IsAtRest)
            return;
        // The item stands on both sides of the pair only so that a failure names the counter that
        // is off.
        Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal((counter.itemID, 0), (counter.itemID, counter.GetDiff())));
        CompareBooks();
        PlayerController.main?.FindThePlayer(0.2f);
        Frames(40);
        // Asked again, because the 40 frames may have brought a new window.
        if (!IsAtRest || PlayerController.main == null || RacePopup.SidebarWindow is { IsOpen: true })     // she may be in another place
            return;
        Tap("LevelListUI/Safe/Way/Play");
        // Any change of page within 60 frames counts as an answer.
        for (var left = 60; Page == PageType.LevelList; left--, Frames(1))
            Assert.True(left > 0, "the button to play does nothing");
    }

    /// <summary>
    /// Takes what the player owns now as correct. With hearts at null the next comparison leaves
    /// them out and only notes their number.
    /// </summary>
    void OpenBooks()
    {
        foreach (var item in goods)
            books.Sums[item] = Profile[item];
        books.Lines.Clear();
        (hearts, nextGift) = (null, Profile.NextDailyReward);
    }

    /// <summary>Not all that is given is reported, but all that is spent.</summary>
    void CompareBooks()
    {
        // The daily reward has been taken since, so the sums start anew and the checks below begin
        // from the present state.
        if (nextGift != Profile.NextDailyReward)
            OpenBooks();
        // Checked one way only, as some gains go unreported: with 100 gold, 50 given in silence
        // and 30 spent, 120 are owned against 70 by the books.
        foreach (var item in goods)
            Assert.True(Profile[item] >= books.Sums[item], $"{item}: {Profile[item]} owned, {books.Sums[item]} by the books");

        var isEndless = Profile["unlimited_lifes"] > 0;
        // Hearts are compared only if they were counted last time, are not endless now, and no
        // line tells of endless ones or of a source beginning with "more_".
        if (hearts is { } before && !isEndless && !books.Lines.Exists(static line => line.Item == "unlimited_lifes" || line.Source.StartsWith("more_", StringComparison.Ordinal)))
        {
            var changes = books.Lines.Where(static line => line.Item == "life").Select(static line => line.Amount).ToList();
            // Follows the changes in order and keeps to 0 and 5 after each: from 5, a gain and
            // then a loss end at 4, where a plain sum would give 5.
            var least = changes.Aggregate(before, static (count, change) => Math.Clamp(count + change, 0, MostHearts));
            // A heart that grew back while one was at stake had room for itself.
            Assert.InRange(Profile["life"], least, changes.Exists(static change => change > 0) ? MostHearts : least);
        }
        // The lines are done with, but Sums stays, so the goods are still measured from where the
        // books were opened.
        books.Lines.Clear();
        hearts = isEndless ? null : Profile["life"];
    }
}
