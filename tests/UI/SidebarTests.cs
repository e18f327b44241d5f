/*
 * Checks a side window that is worked by its own tabs: a tap on a tab slides the body in, a tap on
 * the other changes the content in place, and a tap on the lit one slides the body out. The
 * constructor wires the tabs under an inactive parent and then moves the popup to the canvas, so
 * it wakes complete. Shown gathers the flags of the popup and both tab panels for the tests to
 * compare.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.UI;

/// <summary>A side window with two tabs over the map.</summary>
public class SidebarTests : GameTest
{
    readonly SidebarPopup popup;
    readonly SidebarSwitcher[] tabs;
    readonly GameObject body;

    public SidebarTests()
    {
        StartOnMap();
        var off = new GameObject("Off", ServiceAssistant.main.uiCanvas.Object) { IsActive = false };
        popup = Assets.Copy<SidebarPopup>("SideBar", off);
        body = popup.body!.Object;
        tabs = [.. new[] { "glyphs/info", "glyphs/settings" }.Select(AddTab)];
        popup.Object.SetParent(off.Parent, keepWorld: false);
        Frames(2);
    }

    SidebarSwitcher AddTab(string sign)
    {
        var tab = Assets.Copy<SidebarSwitcher>("SideTab", body.Child("Tabs"));
        tab.Get<KelvoToggle>()!.group = popup.toggleGroup;
        foreach (var picture in new[] { "Sign", "SignOn" })
            tab.Object.Child(picture)!.Get<Image>()!.Sprite = Assets.Sprite("interface/" + sign);
        var page = new GameObject("Page", body.Child("Pages"));
        page.Add<Box>().Stretch();
        (tab.panel, tab.sidebarPopup) = (page.Box, popup);
        return tab;
    }

    void Tap(int tab) => Tap(Camera.Main!.ToScreen(tabs[tab].Object.Position));

    (bool, bool, bool) Shown => (popup.IsVisible, tabs[0].panel!.Object.IsActive, tabs[1].panel!.Object.IsActive);

    [Fact]
    public void ComesWithItsFirstTabAndLeavesWithTheLast()
    {
        Assert.Equal((false, false, false), Shown);
        Tap(0);
        Frames(12);
        TakePicture("sidebar");
        Assert.Equal((true, true, false), Shown);
        Assert.Equal(632, body.Box!.AnchoredPosition.Y, 1f);
        // No frame passes after this tap: the content changes at once and the body does not move.
        Tap(1);
        Assert.Equal((true, false, true), Shown);
        Assert.False(popup.IsAnimating);
        Tap(1);
        Assert.Equal((false, false, true), Shown);      // its content leaves with it
        Frames(12);
        Assert.Equal((false, false, false), Shown);
        Assert.Equal(0, body.Box!.AnchoredPosition.Y, 1f);
    }

    [Fact]
    public void TurningTheScreenCarriesItOver()
    {
        Tap(0);
        Frames(12);
        // Upright, the body travels along y (to 632); on its side, along x (to -574). Turning has
        // to carry an open body from one axis to the other.
        Screen.Set(1280, 720);
        Frames(15);
        TakePicture("sidebar");
        Assert.Equal(new Vector2(-574, 0), body.Box!.AnchoredPosition);
        Tap(0);
        // The screen turns while the body is leaving; the move goes on and must still end hidden,
        // at zero on both axes.
        Screen.Set(720, 1280);
        Frames(1);
        Assert.True(popup.IsAnimating);
        Frames(12);
        Assert.Equal((false, false, false), Shown);
        Assert.Equal(Vector2.Zero, body.Box!.AnchoredPosition);
    }

    [Fact]
    public void HiddenItForgetsItsTabs()
    {
        Tap(0);
        Frames(12);
        // Off and on with no frame between, so the reset can't come from a slide that has run out.
        popup.Object.IsActive = false;
        popup.Object.IsActive = true;
        Frames(2);
        Assert.Equal((false, false, false), Shown);
        Assert.Equal(Vector2.Zero, body.Box!.AnchoredPosition);
    }
}
