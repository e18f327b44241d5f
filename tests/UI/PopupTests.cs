/*
 * Opens and closes windows in the running game, by tap, by Escape or by direct call, and checks
 * which page is left, which callbacks have run and what is heard. Windows move in and out, so the
 * tests wait for a page, a condition or some frames before they go on; without that an input could
 * meet a window still on its way.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.UI;

public class PopupTests : GameTest
{
    static string Text(string path) => SceneUtils.FindObject(path, includeInactive: false)!.GetBelow<Label>()!.Text;

    [Fact]
    public void AWarningTellsWhenItClosesEvenIfTheNextTryFailsAtOnce()
    {
        StartOnMap();
        var tries = 0;
        void Retry()
        {
            // Runs when a warning is closed. The first two calls open the next warning from inside
            // the callback and the third opens none, so it takes three taps to get back to the
            // map.
            if (++tries < 3)
                WarningPopup.Show(WarningPopup.Message.NoServerConnection, Retry);
        }
        WarningPopup.Show(WarningPopup.Message.NoInternetConnection, Retry);
        WaitForPage(PageType.WarningPopup);
        Assert.Equal("Try again", Text("WarningPopup/Frame/Button"));
        for (var i = 1; i <= 3; i++)
        {
            Tap("WarningPopup/Frame/Button");
            // Both conditions count: the callback may have run while the next warning is still
            // moving in, and the next tap needs it at rest.
            WaitUntil(() => tries == i && CPanel.uiAnimation == 0, $"try {i}");
        }
        Assert.Equal(PageType.LevelList, Page);

        WarningPopup.Show(WarningPopup.Message.NoDiskSpace, null);
        WaitForPage(PageType.WarningPopup);
        Assert.Equal("Close", Text("WarningPopup/Frame/Button"));
        Injected.Key(Key.Escape);
        WaitForPage(PageType.LevelList);
        Assert.Equal(3, tries);
        WarningPopup.Show(WarningPopup.Message.Unknown, null);
        Frames(2);
        Assert.Equal(PageType.LevelList, Page);
    }

    [Fact]
    public void TheFrameBehindAWindowClosesItOnlyWhereThatIsAllowed()
    {
        StartOnMap();
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        WaitForPage(PageType.SettingsPopup);
        // The switch is static, so it holds until it is reset below. In between, a tap in the
        // corner beside the window must do nothing, and 20 frames give a wrong close time to show.
        FadeOutFrame.IgnorePreviousPageFlag();
        Tap(new Vector2(10, 10));
        Frames(20);
        Assert.Equal(PageType.SettingsPopup, Page);
        FadeOutFrame.ResetShowPreviousPageFlag();
        Tap(new Vector2(10, 10));
        WaitForPage(PageType.LevelList);
    }

    [Fact]
    public void ADoubleClickBesideAWindowClosesThatWindowOnly()
    {
        StartOnMap();
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        WaitForPage(PageType.SettingsPopup);
        // The first tap closes the settings; the other three must not count as further steps back.
        for (var click = 0; click < 4; click++)
            Tap(new Vector2(10, 10));
        WaitForMap();
        UIAssistant.main.ShowPreviousPage();        // there is nothing behind the map
        Frames(20);
        Assert.Equal(PageType.LevelList, Page);
    }

    [Fact]
    public void AWindowWaitsForTheOneOfItsPageAndOpensOnTopOfOthers()
    {
        StartOnMap();
        var closed = new List<string>();
        // Both windows use the same page, so "b" waits until "a" has closed. A window of another
        // page does not wait and opens over "a".
        foreach (var name in new[] { "a", "b" })
            Windows.Show(PageType.SettingsPopup, name, () => closed.Add(name));
        WaitForPage(PageType.SettingsPopup);
        Windows.Show(PageType.WarningPopup, "on top", () => closed.Add("on top"));
        WaitForPage(PageType.WarningPopup);
        Assert.Equal("a", Windows.Arguments<string>(PageType.SettingsPopup));
        Injected.Key(Key.Escape);
        WaitUntil(() => closed.Count == 1, "the one on top has closed");
        WaitForPage(PageType.SettingsPopup);
        Injected.Key(Key.Escape);
        // The page type is the same for "a" and "b", so WaitForPage alone could be satisfied by
        // "a" on its way out; the argument tells them apart.
        WaitUntil(() => Windows.Arguments<string>(PageType.SettingsPopup) == "b", "the second has its turn");
        WaitForPage(PageType.SettingsPopup);
        Injected.Key(Key.Escape);
        WaitForMap();
        Assert.Equal(["on top", "a", "b"], closed);
    }

    [Fact]
    public void OneWindowForAnotherIsOneSound()
    {
        StartOnMap();
        Assert.Equal("WindowOpen", HeardAfter(static () => Tap("LevelListUI/Safe/Lives")));
        Assert.Equal("WindowOpen", HeardAfter(static () => UIAssistant.main.ShowPage(PageType.SettingsPopup)));
        // Closing the settings brings back the NotEnoughLifes window, which sounds as an opening.
        // The next close has only the map behind it and sounds as WindowClose.
        Assert.Equal("WindowOpen", HeardAfter(static () => Tap("SettingsPopup/Frame/CloseButton")));
        Assert.Equal("WindowClose", HeardAfter(static () => Tap("NotEnoughLifes/Frame/CloseButton")));
        Assert.Equal("WindowOpen", HeardAfter(static () => Tap("LevelListUI/Safe/Gold")));
        Assert.Equal("WindowOpen", HeardAfter(static () => Tap("Store/Safe/High/Content/Items/SimpleLot/Buy")));

        static string HeardAfter(Action press)
        {
            SoundOutput.Mix(new float[2 * Ceiling.Block]);      // somebody listens
            var before = SoundOutput.Voices.ToArray();
            press();
            // The query is lazy and is run by the Join, after the wait. ButtonClick passes the
            // filter too, so a click heard along with a window would spoil the single name
            // expected.
            var heard = SoundOutput.Voices.Except(before).Select(static voice => voice.Clip.Name.Split('/')[0])
                .Where(static name => name is "ButtonClick" or "WindowOpen" or "WindowClose");
            WaitUntil(static () => CPanel.uiAnimation == 0, "all has come to rest");
            return string.Join(", ", heard);
        }
    }

    /// <summary>What a finger can't reach the key doesn't reach either.</summary>
    [Theory]
    [InlineData("the waiting frame")]
    [InlineData("a lock")]
    [InlineData("a cover over the map")]
    [InlineData("a tooltip")]
    public void EscapeGoesNoFurtherThanAFinger(string what)
    {
        StartOnMap();
        // The frame and the lock are tried over an open window, the cover and the tooltip over the
        // bare map, where an Escape that got through would lead to Quit.
        if (what is "the waiting frame" or "a lock")
        {
            UIAssistant.main.ShowPage(PageType.SettingsPopup);
            WaitForPage(PageType.SettingsPopup);
        }
        if (what == "the waiting frame")
            UIAssistant.main.ShowPage(PageType.WaitingFrame);
        if (what == "a lock")
            ServiceAssistant.main.SetSharedUIInputState(false, what);
        if (what == "a cover over the map")
            UIAssistant.main.ShowPage(PageType.Fade);
        if (what == "a tooltip")
            HintUI.ShowHint(new(SceneUtils.FindObject("LevelListUI/Safe/Lives", false), "Hearts", HintUI.Side.Auto));
        Frames(20);
        // Read only now, since what has just been opened may itself have become the page.
        var page = Page;
        Injected.Key(Key.Escape);
        Frames(20);
        Assert.Equal(page, Page);
        if (what != "a tooltip")
            return;
        Injected.Key(Key.Escape);       // the first has closed it
        WaitForPage(PageType.Quit);
    }

    [Fact]
    public void ABubbleShowsTheLatestLine()
    {
        StartOnMap();
        BubblePopup.ShowMessage("First");
        Frames(3);
        // Comes three frames after the first message and must replace its text. The bubble does
        // not become the current page.
        BubblePopup.ShowMessage("Second");
        Frames(20);
        Assert.Equal("Second", Text("BubblePopup"));
        Assert.Equal(PageType.LevelList, Page);
        BubblePopup.Hide(immediate: false);
        Frames(20);
        Assert.False(UIAssistant.main.IsPageVisible(PageType.BubblePopup));
    }

    [Fact]
    public void ADropdownChangesTheLanguageOnly()
    {
        Start();
        var menu = Assets.Copy("Dropdown", ServiceAssistant.main.uiOverlayCanvas.Object);
        menu.MoveToFront();
        menu.Add<LanguagesDropdownMenu>();
        Frames(2);
        Assert.Equal("English", menu.GetBelow<Label>()!.Text);
        Tap("Dropdown");
        var german = menu.Child("List")!.Children[1];
        Tap(Camera.Main!.ToScreen(german.Position));
        // Choosing an entry sets the language, changes the label and closes the list. The later
        // tap at (5, 5) lands outside the list and only has to close it.
        Assert.Equal((Language.German, "German", false), (LocalizationAssistant.main.current_language, menu.GetBelow<Label>()!.Text, menu.Child("List")!.IsActive));
        Tap("Dropdown");
        Tap(new Vector2(5, 5));
        Assert.False(menu.Child("List")!.IsActive);
    }
}
