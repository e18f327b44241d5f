/*
 * Publishes a copy of the TeaGarden scene as Pier on a local server and checks that the game
 * fetches it, keeps it for a start without a network, and lets the player try again or turn back
 * when the transfer breaks. The constructor writes the scene before a test starts the game. Open
 * then points the loader at the server and leaves Pier as the only location, and Until runs frames
 * in step with real time.
 */
using Lirra.Server;

namespace Lirra.Tests.Journeys;

/// <summary>The player has come to a location that was published after the build.</summary>
public class FarLocationTests : GameTest
{
    readonly string published = Directory.CreateTempSubdirectory("lirra-published").FullName;
    readonly LocalServer server;

    public FarLocationTests()
    {
        server = new(published);
        var scene = Path.Combine(published, "Pier", "scenes", "Pier.xml");
        Directory.CreateDirectory(Path.GetDirectoryName(scene)!);
        // The name inside the scene is changed along with the path, so that both say Pier.
        File.WriteAllText(scene, File.ReadAllText(Path.Combine(Assets.Root, "scenes", "TeaGarden.xml")).Replace("name=\"TeaGarden\"", "name=\"Pier\""));
    }

    void Open()
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        // Has to follow StartProgram, which creates the loader, and come before the next frame, so
        // that the game goes on with this address and this list.
        MechanicsAssistant.main.asyncLoader.amazonS3Uri = server.Address + "bundles/";
        LocationsAssistant.main.locations.Clear();
        LocationsAssistant.main.locations.Add(new() { locationName = "Pier", displayName = "location_tea_garden" });
        Frames(1);
    }

    static bool IsThere => LocationsAssistant.main.GetCurrentLocationName() == "Pier" && Page == PageType.LevelList && CPanel.uiAnimation == 0;

    static void Until(Func<bool> condition)
    {
        // At least five seconds of real time in all, as each turn sleeps a millisecond for the
        // server's sake. The condition runs once a frame, so it may also gather samples.
        for (var left = 5000; !condition(); left--)
        {
            Assert.True(left > 0, $"page {Page}, history {UIAssistant.main.HistoryToString()}");
            Frames(1);
            Thread.Sleep(1);
        }
    }

    [Fact]
    public void ItComesBehindTheLoadingPageAndIsThereWithoutANetworkTheNextTime()
    {
        // Slows the transfer down so that it spans several frames and the bar can be seen on its
        // way.
        server.BytesPerSecond = 2_000_000;
        Open();
        var bar = new HashSet<float>();
        Until(() =>
        {
            if (Page == PageType.Loading)
                bar.Add(GameLoader.main!.slider!.Value);
            return IsThere;
        });
        // The set keeps different values only, so the bar must have stood at four or more places
        // between the ends.
        Assert.True(bar.Count(value => value is > 0.1f and < 0.9f) > 3, string.Join(", ", bar));

        // With the server gone, the second start can only use what the first one stored. Dispose
        // calls this once more at the end, so it has to bear a second call.
        server.Dispose();
        StartAnew();
        Open();
        Until(() => IsThere);
    }

    [Fact]
    public void WithoutANetworkThePlayerIsToldAndTriesAgain()
    {
        // Cuts the transfer off after 1000 bytes; 0 below lifts the limit, and the second try gets
        // through.
        server.BreaksAfter = 1000;
        Open();
        WaitForPageSlowly(PageType.WarningPopup);
        TakePicture("no-network");
        server.BreaksAfter = 0;
        Tap("WarningPopup/Button");
        Until(() => IsThere);
    }

    /// <summary>The garden behind it is part of the build: the player stays or comes back there.</summary>
    [Fact]
    public void WhoCantGetThereIsNotTrapped()
    {
        server.BreaksAfter = 1000;
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        MechanicsAssistant.main.asyncLoader.amazonS3Uri = server.Address + "bundles/";
        var locations = LocationsAssistant.main;
        // Keeps the first location, the garden, and puts Pier behind it as the one that can't be
        // reached.
        locations.locations.RemoveRange(1, locations.locations.Count - 1);
        locations.locations.Add(new() { locationName = "Pier", displayName = "location_tea_garden", profiles = { new() { levelID = "pier" } } });
        // The list was changed by hand, so the levels are counted anew before the last one, which
        // is Pier's, is asked for.
        locations.InvalidateLevels();
        Profile.CurrentLevel = locations.GetLastLevel()!.levelNumber;
        Profile.GetLocation("TeaGarden").playables.Add("EnterTeaGarden");       // long ago
        Frames(1);
        WaitForPageSlowly(PageType.WarningPopup);
        Assert.Equal("TeaGarden", locations.GetCurrentLocationName());
        Tap("WarningPopup/Frame/CloseButton");
        Until(() => Page == PageType.LevelList && CPanel.uiAnimation == 0);

        // Now the other way: the player stands in the garden, asks for Pier, is warned again, and
        // gets there once the server sends everything.
        locations.LoadLocation("Pier");
        WaitForPageSlowly(PageType.WarningPopup);
        server.BreaksAfter = 0;
        Tap("WarningPopup/Button");
        Until(() => IsThere);
    }

    static void WaitForPageSlowly(PageType page) => Until(() => Page == page && CPanel.uiAnimation == 0);

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
        // Comes after the server has ended, because it serves this folder.
        Directory.Delete(published, recursive: true);
    }
}
