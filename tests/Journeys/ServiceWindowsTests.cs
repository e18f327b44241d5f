/*
 * Lets a random player wander through the windows for connecting, rating, lives and notifications,
 * and checks that no source pays more often than it may. Ledger stands in for the reporting
 * service and counts gifts from the records the game sends, whichever window gave them. The seed
 * decides the way taken, and a failure carries the wanderer's story.
 */
using System.Text.Json;

namespace Lirra.Tests.Journeys;

/// <summary>A player who doesn't read, in the windows that talk to somebody outside.</summary>
public class ServiceWindowsTests : GameTest
{
    /// <summary>Counts what the player was given, by where it came from.</summary>
    sealed class Ledger : ReportService
    {
        public readonly Dictionary<string, int> Gifts = [];

        /// <summary>
        /// Only resources that flow to the player count, not those spent. Each record counts once
        /// whatever its amount, so a gift of 10 gold adds 1.
        /// </summary>
        public override void PutRecord(string stream, string partitionKey, byte[] record)
        {
            var data = JsonDocument.Parse(record).RootElement.GetProperty("data");
            if (data.GetProperty("category").GetString() == "resource" && data.GetProperty("flow_type").GetString() == "source")
                Gifts[data.GetProperty("item_type").GetString()!] = Gifts.GetValueOrDefault(data.GetProperty("item_type").GetString()!) + 1;
        }

        public override void Track(string eventName, params (string Key, string Value)[] parameters) { }
        public override void RecordException(Exception exception) { }
    }

    [Theory]
    [MemberData(nameof(Seeds), 3)]
    public void NoWayThroughThemPaysTwiceOrEndsNowhere(int seed)
    {
        var ledger = new Ledger();
        Analytics.Service = ledger;
        var opener = Device.LinkOpener;
        // Answers that the link was opened, so the game goes on without anything being started
        // outside it.
        Device.LinkOpener = static _ => true;
        StartOnMap();
        HaveAppStore();
        var player = new Wanderer(seed);
        MechanicsAssistant.main.rateTheGame.showAfterLevel = 1;
        Profile.CurrentLevel = 2;
        foreach (var letter in new[] { "a", "b", "c" })
            Profile.Messages.Add(new() { id = letter, message = letter, inventory = { new() { name = "gold", value = 10 } } });
        // Includes the buttons of closed pages, and lowers their level so that a player at level 2
        // meets them.
        foreach (var button in UIAssistant.main.Panels.SelectMany(panel => panel.Object.GetAllBelow<TeleButton>(inactive: true)))
            button.minLevel = 1;
        PageType[] pages = [PageType.FbConnectPopup, PageType.RateTheGamePopup, PageType.NotEnoughLifes, PageType.NotificationsPopup];
        try
        {
            for (var turn = 0; turn < 200 && Page != PageType.Field; turn++)
            {
                // Holds at turns 24, 49, 74 and 99, where turn / 25 is 0, 1, 2 and 3: the four
                // pages come in their order, and at 124 the first again. If another page is in
                // front or a service is busy, that turn's page is left out.
                if (turn % 25 == 24 && Page == PageType.LevelList && !ServiceAssistant.main.IsServiceBusy())
                    UIAssistant.main.ShowPage(pages[turn / 25 % pages.Length]);
                player.Act();
            }
            // The sound is compared with the player's own setting only when no video is left, so a
            // mute that outlasts the video would show.
            WaitUntil(() => SceneUtils.FindObject("PracticeVideo", includeInactive: true) == null, "the video ends");
            Frames(3);
            Assert.Equal(Preferences.GetInt("MuteSound") == 1, AudioAssistant.main.IsSoundMuted());
            // Upper bounds only: the wanderer may miss a source altogether. Support may pay three
            // times, once for each message added above.
            foreach (var (source, most) in new[] { ("support", 3), ("rate", 1), ("fb", 1), ("more_lifes", 2) })
                Assert.InRange(ledger.Gifts.GetValueOrDefault(source), 0, most);
        }
        catch (Exception error)
        {
            Assert.Fail($"{error.Message}\n{player.Story}");
        }
        finally
        {
            Device.LinkOpener = opener;
        }
    }
}
