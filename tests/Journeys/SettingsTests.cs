/*
 * Walks through the settings with taps, clicks and Escape, and checks the page in front, the texts
 * shown, the sound and the layout. Windows take some frames to open and close, so input is
 * followed by a wait for a page or a number of frames before the next check. A restart within a
 * test shows what has been stored, and Screen.Set changes the window while a page is open.
 */
namespace Lirra.Tests.Journeys;

/// <summary>From the map through the settings, as a player goes.</summary>
public class SettingsTests : GameTest
{
    /// <summary>
    /// Finds only active objects, so a text that is hidden or missing ends the test with an
    /// exception.
    /// </summary>
    static string TextAt(string path) => SceneUtils.FindObject(path, includeInactive: false)!.GetBelow<Label>()!.Text;

    static void PressEscape()
    {
        Injected.Key(Key.Escape);
        Frames(15);
    }

    static void OpenSettings()
    {
        Tap("LevelListUI/Safe/Settings");
        WaitForPage(PageType.SettingsPopup);
    }

    [Fact]
    public void SoundAndLanguageChangeAtOnceAndStay()
    {
        StartOnMap();
        OpenSettings();
        Assert.Equal("Settings", TextAt("SettingsPopup/Frame/Options/Title"));
        var music = AudioAssistant.main.IsMusicMuted();
        Tap("Options/Switches/Sounds");
        // The music is compared with its state before the tap: the switch for sounds must leave it
        // alone.
        Assert.Equal((true, music), (AudioAssistant.main.IsSoundMuted(), AudioAssistant.main.IsMusicMuted()));

        Tap("Options/Cards/Language");
        Frames(2);
        var german = SceneUtils.FindObject("Languages/List", includeInactive: false)!.Children[1];
        // The list entry is tapped by its place on the screen, found from its position in the
        // world.
        Tap(Camera.Main!.ToScreen(german.Position));
        Assert.Equal("Sprache", TextAt("SettingsPopup/Frame/Languages/Title"));
        // This button belongs to the map behind the window: a covered page has to change its
        // language too.
        Assert.StartsWith("Level", TextAt("LevelListUI/Safe/Way/Play"));
        PressEscape();
        Assert.Equal("Töne", TextAt("Options/Switches/Sounds"));

        // The game is closed and opened again.
        StartAnew();
        StartOnMap();
        OpenSettings();
        Assert.Equal("Einstellungen", TextAt("SettingsPopup/Frame/Options/Title"));
        // The switch is on while the sounds are muted, and both have to come back after the
        // restart.
        Assert.True(AudioAssistant.main.IsSoundMuted() && SceneUtils.FindObject("Options/Switches/Sounds", includeInactive: false)!.Get<KelvoToggle>()!.isOn);
    }

    [Fact]
    public void EscapeLeadsBackWindowByWindow()
    {
        StartOnMap();
        OpenSettings();
        Tap("Options/Cards/Language");
        Assert.NotNull(SceneUtils.FindObject("SettingsPopup/Frame/Languages", includeInactive: false));
        PressEscape();
        Assert.NotNull(SceneUtils.FindObject("SettingsPopup/Frame/Options", includeInactive: false));
        Assert.Equal(PageType.SettingsPopup, Page);
        PressEscape();
        Assert.Equal(PageType.LevelList, Page);
        WaitForMap();
        PressEscape();
        Assert.Equal(PageType.Quit, Page);
        PressEscape();
        Assert.Equal(PageType.LevelList, Page);
    }

    [Fact]
    public void ADoubleClickOpensOneWindowAndATapBesideItClosesIt()
    {
        StartOnMap();
        var before = UIAssistant.main.HistoryToString();
        Tap("LevelListUI/Safe/Settings");
        // A second click on the same spot before the window has had its frames to open. The
        // history is compared as a whole, so a page opened twice would show as a second entry.
        Injected.Click(Pointer.Position);
        Frames(40);
        Assert.Equal($"{before}, SettingsPopup", UIAssistant.main.HistoryToString());
        Assert.True(UIAssistant.main.IsPageVisible(PageType.SettingsPopup));

        Tap(new Vector2(20, 20));
        Frames(20);
        Assert.Equal(before, UIAssistant.main.HistoryToString());
        // The frame that fades the map has to go together with the window.
        Assert.False(UIAssistant.main.IsPanelVisible(PageType.SettingsPopup, PageType.FadeOutFrame));
    }

    [Fact]
    public void ALetterToUsTellsWhoWritesFromWhichVersion()
    {
        var opened = new List<string>();
        var before = Device.LinkOpener;
        Device.LinkOpener = address =>
        {
            opened.Add(address);
            return true;
        };
        try
        {
            StartOnMap();
            OpenSettings();
            Tap("Options/Cards/Write");
            Assert.StartsWith("mailto:garden@lirra.example?subject=", Assert.Single(opened));
            var options = SceneUtils.FindObject("SettingsPopup/Frame/Options", includeInactive: false)!.Get<OptionsPanel>()!;
            // The three values reappear in the address. Decoded, the subject reads "1.2(34) ID:
            // 5", with %28 and %29 for the brackets, %20 for the space and %3A for the colon.
            var link = options.SupportLink("1.2", "34", "5");
            Assert.Contains("subject=1.2%2834%29%20ID%3A%205&body=Hello", link);
            Assert.EndsWith("5, 1.2, 34)", Uri.UnescapeDataString(link));
        }
        finally
        {
            // The opener is static, so the former one is put back even if a check fails.
            Device.LinkOpener = before;
        }
    }

    [Fact]
    public void AHalfOpenWindowCantBePressed()
    {
        StartOnMap();
        OpenSettings();
        // Taken while the window stands fully open, since the button may be elsewhere during the
        // opening.
        var close = Camera.Main!.ToScreen(SceneUtils.FindObject("SettingsPopup/Frame/CloseButton", includeInactive: false)!.Position);
        PressEscape();
        WaitForMap();
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        // After two frames the window is still opening, and neither the tap nor Escape may close
        // it. Once the page is there, the same tap does.
        Frames(2);
        Tap(close);
        Injected.Key(Key.Escape);
        WaitForPage(PageType.SettingsPopup);
        Frames(5);
        Assert.Equal(PageType.SettingsPopup, Page);
        Tap(close);
        WaitForPage(PageType.LevelList);
    }

    [Fact]
    public void PullingTheWindowWideRearrangesAnOpenPage()
    {
        StartOnMap();
        OpenSettings();
        var frame = SceneUtils.FindObject("SettingsPopup/Frame", includeInactive: false)!.Box!;
        var high = frame.Size;
        foreach (var (width, height) in new[] { (900, 900), (1280, 720), (1680, 720) })
        {
            Screen.Set(width, height);
            Frames(2);
            TakePicture($"settings-{width}");
            // The frame is measured against its parent's box, which is the room it has at this
            // window size.
            var room = frame.Object.Parent!.Box!.Size;
            Assert.True(frame.Size.X < room.X && frame.Size.Y < room.Y, $"{frame.Size} in {room}");
        }
        // The frame began higher than wide and is wider than high at 1680 by 720, so it has been
        // rearranged and not merely scaled.
        Assert.True(frame.Size.X > frame.Size.Y && high.X < high.Y);
        // Shows that the switch can still be pressed where it now stands.
        Tap("Options/Switches/Music");
        Assert.True(AudioAssistant.main.IsMusicMuted());
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void HowToPlayCanBeReadAfterTheWindowHasTurned(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        OpenSettings();
        Tap("Options/HowToPlay");
        Frames(30);
        Screen.Set(height, width);
        Frames(30);
        var pages = GameObject.Find("SettingsPopup/Frame/HowToPlay/Pages/Row")!.Children;
        // Pairs each page with the next one. Their positions must lie at least a page's width
        // apart, with 1 allowed for rounding: pages 700 wide need 699.
        Assert.All(pages.Zip(pages.Skip(1)), static two => Assert.True(two.Second.LocalPosition.X - two.First.LocalPosition.X >= two.First.Box!.Size.X - 1,
            $"{two.Second.Name} lies over {two.First.Name}"));
        // After the turn the old height is the width, so the middle is height / 2: for 720 by 1280
        // the first page has to stand at 640, give or take 2.
        Assert.InRange(Camera.Main!.ToScreen(pages[0].Position).X, height / 2f - 2, height / 2f + 2);
    }
}
