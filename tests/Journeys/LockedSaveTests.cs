/*
 * Puts the game in front of saves that are locked, damaged or can't be written, and checks what
 * the player sees and what is kept. The trouble is made in Folders.Data: an exclusive handle on a
 * save, text that is no save, or a directory standing where a file should go. The tests then
 * compare the page in front, the profile in memory, the files on disk and the error lines gathered
 * by ExpectedErrors. Where a later step needs a working save, the obstacle has to be gone before
 * it.
 */
namespace Lirra.Tests.Journeys;

public class LockedSaveTests : GameTest
{
    [Fact]
    public void AGameThatCantBeOpenedAtTheStartIsThereAsSoonAsItCan()
    {
        StartOnMap();
        Profile.CurrentLevel = 12;
        Profile["gold"] = 777;
        StartAnew();

        using var errors = new ExpectedErrors();
        // While this handle is open, FileShare.None makes the game's own attempt to open data.0
        // fail, though the file is there and whole.
        using (new FileStream(Path.Combine(Folders.Data, "data.0"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Start();
            WaitForPage(PageType.WarningPopup);
            TakePicture("save-unread");
            // Level 1 is where a new profile begins: the 12 from the file has not been loaded.
            Assert.Equal(1, Profile.CurrentLevel);
            Tap("WarningPopup/Button");
            WaitForMap();
        }
        // The handle is closed by now and the game has not been restarted, so the running game
        // itself has to fetch level 12.
        WaitUntil(() => Profile.CurrentLevel == 12, "the saved game is there");
        WaitForMap();
        // Another start reads from the disk again, which shows that the time with the empty
        // profile has not replaced 12 and 777.
        StartAnew();
        Start();
        Assert.Equal((12, 777), (Profile.CurrentLevel, Profile["gold"]));
        Assert.StartsWith("The saved game can't be read", errors.Lines[0]);
        // Failed saves may follow the failed read, but need not: Assert.All passes on an empty
        // sequence.
        Assert.All(errors.Lines.Skip(1), static line => Assert.StartsWith("The game could not be saved", line));
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void WhoseSavesAreAllDamagedHearsWhereTheyLieBeforeANewGameBegins(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        ProfileAssistant.main.Save();
        StartAnew();
        foreach (var save in new[] { "data.0", "data.1" })
            File.WriteAllText(Path.Combine(Folders.Data, save), "spilled tea");
        Start();
        WaitForPage(PageType.WarningPopup);
        Frames(30);
        TakePicture("saves-lost");
        Assert.Contains(Folders.Data, SceneUtils.FindObject("WarningPopup/Frame/Message", includeInactive: false)!.Get<Label>()!.Text);
        // One file set aside for each of the two damaged saves. That there is no location yet
        // shows that the game waits for the button.
        Assert.Equal(2, Directory.GetFiles(Folders.Data, "*.unreadable-1").Length);
        Assert.Null(Location.main);
        Tap("WarningPopup/Button");
        WaitUntil(() => Location.main != null, "the new game begins");
        Assert.Equal(1, Profile.CurrentLevel);
    }

    /// <summary>Whatever is pressed at that moment, and however often the player looks away, the new game begins.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 3)]
    public void NobodyIsStuckBeforeTheNewGame(int seed)
    {
        Preferences.SetInt("TermsOfUse", 1);
        Preferences.Save();
        File.WriteAllText(Path.Combine(Folders.Data, "data.0"), "spilled tea");
        Start();
        var player = new Wanderer(seed);
        // Gives up after 150 acts. Then there is still no location, and the assertion below fails
        // with the wanderer's story.
        for (var turn = 0; turn < 150 && Location.main == null; turn++)
            player.Act();
        Assert.True(Location.main != null, $"page {Page}: {player.Story}");
        Assert.Single(Directory.GetFiles(Folders.Data, "*.unreadable-*"));
    }

    [Fact]
    public void ASaveThatFailsIsToldOnce()
    {
        StartOnMap();
        using var errors = new ExpectedErrors();
        // A directory of this name keeps a file data.new from being written, so saving fails while
        // the rest of the folder stays usable.
        var hindrance = Directory.CreateDirectory(Path.Combine(Folders.Data, "data.new"));
        ProfileAssistant.main.Save();
        WaitForPage(PageType.WarningPopup);
        TakePicture("not-saved");
        Tap("WarningPopup/Button");
        WaitForMap();
        ProfileAssistant.main.Save();
        // The second save fails as the first did. Ninety frames give a second warning time to
        // appear if there were one.
        Frames(90);
        Assert.Equal(PageType.LevelList, Page);
        Assert.All(errors.Lines, static line => Assert.StartsWith("The game could not be saved", line));
        hindrance.Delete();
    }

    [Fact]
    public void ASaveThatFailsBeforeTheMapIsInFrontIsMadeUpForThere()
    {
        StartOnMap();
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        WaitForPage(PageType.SettingsPopup);
        using var errors = new ExpectedErrors();
        var hindrance = Directory.CreateDirectory(Path.Combine(Folders.Data, "data.new"));
        Profile["gold"] = 777;
        ProfileAssistant.main.Save();
        Frames(60);
        // Has to go before Escape leads back to the map, so that the save made up for there can
        // succeed.
        hindrance.Delete();
        Injected.Key(Key.Escape);
        WaitForPage(PageType.LevelList);
        Frames(90);
        Assert.Equal(PageType.LevelList, Page);
        // Read from the device, because the profile in memory has held 777 since before the failed
        // save and would prove nothing.
        Assert.Equal(777, UserProfileUtils.ReadProfileFromDevice()["gold"]);
        Assert.Single(errors.Lines);
    }
}
