/*
 * Runs page changes on a UIAssistant built by hand and compares the panels in sight, the page
 * history and the count of moving panels in CPanel.uiAnimation. The constructor hangs one panel
 * per page under a shared root. Tests either show pages at once through Show, which leaves no move
 * in the way, or call ShowPage and let Frames run the moves out. With waitAnimations off, a
 * request made during a move is dropped; with it on, the request waits.
 */
namespace Lirra.Tests.UI;

/// <summary>A page manager with pages of its own, each with the panel of its name. Panels A, B and C move for some frames.</summary>
public class PageTests : WorldTest
{
    const PageType A = PageType.Store, B = PageType.SettingsPopup, C = PageType.WarningPopup, Still = PageType.Fade;

    readonly GameObject root;
    readonly UIAssistant pages;

    public PageTests()
    {
        root = new("Panels");
        // The object stays inactive until the constructor's last line, so the module root and all
        // four pages are registered before the assistant wakes.
        pages = new GameObject("Pages") { IsActive = false }.Add<UIAssistant>();
        pages.UImodules.Add(root);
        foreach (var type in new[] { A, B, C })
            AddPage(type, moves: true);
        AddPage(Still, moves: false);
        pages.Object.IsActive = true;
    }

    UIAssistant.Page AddPage(PageType type, bool moves)
    {
        var item = new GameObject(type.ToString(), root) { IsActive = false };
        var panel = item.Add<CPanel>();
        if (moves)
        {
            var player = item.Add<ClipPlayer>();
            player.AddClip(MotionClip.Find("WindowShow"));
            player.AddClip(MotionClip.Find("WindowHide"));
            (panel.show, panel.hide) = ("WindowShow", "WindowHide");
        }
        var page = new UIAssistant.Page { type = type, panels = [panel] };
        pages.pages.Add(page);
        return page;
    }

    UIAssistant.Page Page(PageType type) => pages.pages.Find(page => page.type == type)!;

    /// <summary>
    /// Names come in the order of pages.Panels, not of showing, and are joined without a space,
    /// unlike those of HistoryToString.
    /// </summary>
    string Visible => string.Join(",", pages.Panels.Where(panel => panel.IsVisible()).Select(panel => panel.Object.Name));

    void Show(params PageType[] types)
    {
        foreach (var type in types)
            pages.ShowPage(type, immediate: true);
    }

    [Fact]
    public void APageShowsItsPanelsAndHidesTheRestExceptWhatItLeavesAlone()
    {
        var seen = new List<PageType>();
        void See(PageType type) => seen.Add(type);
        // The event is static, so the handler comes off before the asserts; after a failed one it
        // would otherwise stay attached.
        UIAssistant.onShowPage += See;
        // B takes A's panel away, but C leaves B's panel as it finds it: in sight after A, B, C,
        // and still hidden when C is shown again after HideAll.
        Page(C).ignoring_panels.AddRange(Page(B).panels);
        Show(A, B, C);
        UIAssistant.onShowPage -= See;

        Assert.Equal("SettingsPopup,WarningPopup", Visible);
        Assert.Equal([A, B, C], seen);
        Assert.Equal("Store, SettingsPopup, WarningPopup", pages.HistoryToString());
        Assert.True(pages.IsPageActive(C) && pages.IsPageVisible(B) && !pages.IsPageVisible(A));

        pages.HideAll();
        Frames(20);
        Assert.Equal("", Visible);
        Assert.Equal(C, pages.GetCurrentPage());

        Show(C);        // the current page again: only its panels are put right
        Assert.Equal("WarningPopup", Visible);
        Assert.Equal("Store, SettingsPopup, WarningPopup", pages.HistoryToString());
    }

    [Fact]
    public void RequestsDuringAMoveAreDroppedOrWaitTheirTurn()
    {
        pages.ShowPage(A);
        Assert.Equal(1, CPanel.uiAnimation);
        pages.ShowPage(B);
        Assert.Equal("Store", pages.HistoryToString());

        pages.waitAnimations = true;
        // Three requests wait behind A. The repeated B enters the history once, and C is withdrawn
        // before it has opened, so only B is left to come.
        pages.ShowPage(B);
        pages.ShowPage(B);
        pages.ShowPage(C);
        pages.HidePage(C);      // takes back the request only
        Assert.Equal("Store", pages.HistoryToString());
        Frames(60);
        Assert.Equal("Store, SettingsPopup", pages.HistoryToString());
        Assert.Equal("SettingsPopup", Visible);
        Assert.Equal(0, CPanel.uiAnimation);

        Page(Still).ignore_history = true;
        pages.ShowPage(A);
        pages.ShowPage(Still);  // such a page waits for nobody
        Assert.True(pages.IsPageVisible(Still));
        Assert.Equal("Store", pages.GetCurrentPage().ToString());
    }

    [Fact]
    public void BackLeadsToWhereThePlayerCameFrom()
    {
        Show(A, B, C);
        pages.ShowPreviousPage();
        Frames(20);
        Assert.Equal("Store, SettingsPopup", pages.HistoryToString());
        Assert.Equal("SettingsPopup", Visible);

        // The history is now Store, SettingsPopup, WarningPopup, Store. Three steps back leave
        // only the first entry, and a further step finds nothing behind it.
        Show(C, A);
        pages.ShowPreviousPage(depth: 3);
        Frames(20);
        Assert.Equal("Store", pages.HistoryToString());
        pages.ShowPreviousPage();
        Assert.Equal("Store", pages.HistoryToString());

        // B now stands in the history twice; hiding it takes off the last entry and keeps the
        // earlier one.
        Show(B, C, B);
        pages.HidePage(B, immediate: true);
        Assert.Equal("Store, SettingsPopup, WarningPopup", pages.HistoryToString());
    }

    [Fact]
    public void ABackThatIsDroppedLeavesTheHistoryAsTheScreenShowsIt()
    {
        Show(A);
        // B is already in the history while its panel moves. The step back comes too early and is
        // dropped, so it must not shorten the history either.
        pages.ShowPage(B);
        pages.ShowPreviousPage();
        Assert.Equal("Store, SettingsPopup", pages.HistoryToString());

        pages.waitAnimations = true;
        pages.ShowPage(C);
        pages.ShowPreviousPage();   // takes back the page that waits, nothing else
        Frames(40);
        Assert.Equal("Store, SettingsPopup", pages.HistoryToString());
        Assert.Equal("SettingsPopup", Visible);
    }

    /// <summary>Panels still move, so the page behind comes later; meanwhile only the first one is left, which nobody wants to close.</summary>
    [Fact]
    public void TwoTapsOnTheWayBackLeaveTheFirstPageWhereItIs()
    {
        pages.waitAnimations = true;
        var back = new GameObject("CloseButton", root);
        back.Add<Button>();
        var way = back.Add<PageButton>();
        Show(A, B);
        // C still moves when both taps come. Together they make one step, from C to B; a second
        // step would end on Store.
        pages.ShowPage(C);
        way.Go();
        way.Go();
        Frames(60);
        Assert.Equal("Store, SettingsPopup", pages.HistoryToString());
        Assert.Equal("SettingsPopup", Visible);

        pages.ShowPage(C);
        pages.ShowPreviousPage();
        pages.ShowPreviousPage();
        Frames(60);
        Assert.Equal("Store, SettingsPopup", pages.HistoryToString());
        Assert.Equal("SettingsPopup", Visible);
    }

    [Fact]
    public void AWayBackThatWaitsBehindAnotherPageIsNotCalledOff()
    {
        pages.waitAnimations = true;
        Show(A);
        pages.ShowPage(B);
        pages.ShowPage(C);
        pages.Leave(B);
        // Goes frame by frame to ask for the step back as soon as C is the page; the limit ends
        // the loop if C never comes. Only Store in sight at the end means that B and C are both
        // gone.
        for (var i = 0; i < 30 && !pages.IsPageActive(C); i++)
            Frames(1);
        pages.ShowPreviousPage();
        Frames(60);
        Assert.Equal("Store", Visible);
    }

    [Fact]
    public void TheHistoryKeepsTheLastHundred()
    {
        Show(C);
        // One C and fifty pairs make 101 entries, so the oldest, C, falls out and the first of the
        // hundred is Store.
        for (var i = 0; i < 50; i++)
            Show(A, B);
        var names = pages.HistoryToString().Split(", ");
        Assert.Equal((100, "Store"), (names.Length, names[0]));
    }

    [Fact]
    public void ANewScreenSizeIsToldOnceWhenAllHasItsNewPlace()
    {
        var turning = new GameObject("Bar", root).Add<Box>();
        // x is 1 in portrait and 2 in landscape, so each measured value tells which layout was in
        // force. An event before the move would record 1 first, a repeated one would lengthen the
        // list.
        var layouts = turning.Object.Add<ScreenOrientationUI>();
        (layouts.portrait, layouts.landscape) = (new() { anchoredPosition = new(1, 0) }, new() { anchoredPosition = new(2, 0) });
        layouts.ForceRefresh();

        var places = new List<float>();
        void Measure() => places.Add(turning.AnchoredPosition.X);
        UIAssistant.onScreenResize += Measure;
        Screen.Set(1280, 720);
        Frames(3);
        Screen.Set(720, 1280);
        Frames(3);
        UIAssistant.onScreenResize -= Measure;
        Assert.Equal([2, 1], places);
    }

    [Fact]
    public void APanelThatIsWantedAgainWhileItLeavesStays()
    {
        Show(A);
        pages.HidePage(A);
        Frames(2);
        // The 20 frames after this give the interrupted hide time to finish; it must neither take
        // the panel away nor leave the count above zero.
        pages.ShowPage(A, immediate: true);
        Frames(20);
        Assert.Equal("Store", Visible);
        Assert.Equal(0, CPanel.uiAnimation);
    }

    [Fact]
    public void APanelSwitchedOffFromOutsideKeepsNobodyWaiting()
    {
        pages.ShowPage(A);
        Assert.Equal(1, CPanel.uiAnimation);
        // The parent is switched off, not the panel itself, and no frame passes before the count
        // is read, so the move has to be given up at once.
        root.IsActive = false;
        Assert.Equal(0, CPanel.uiAnimation);
    }

    [Fact]
    public void ATapHurriesAPanel()
    {
        Page(A).panels[0].Object.Add<CPanelSpeedOnTapChanger>().newSpeed = 5;
        pages.ShowPage(A);
        // The move is under way before the click; the new speed has to finish it in the three
        // frames that follow.
        Frames(1);
        Injected.Click(default);
        Frames(3);
        Assert.Equal(0, CPanel.uiAnimation);
    }
}
