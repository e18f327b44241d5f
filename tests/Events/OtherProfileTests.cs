namespace Lirra.Tests.Events;

public class OtherProfileTests : EventJourney
{
    /// <summary>The player takes over the game of another device, where today's gift is taken and a prize of the wheel waits.</summary>
    [Fact]
    public void TheMapTellsOfThatProfileAlone()
    {
        StartAtLevel(30);
        ForbidRaces();
        var gifts = LevelListUI.main!.freeLotIconHolder!;
        Assert.Single(gifts.Children);
        var wheel = MechanicsAssistant.main.spinWheel;
        wheel.GenerateSectors(seed: 5);
        var prize = wheel.GetSector(2);
        wheel.GenerateSectors(seed: 6);
        Assert.NotSame(prize, wheel.GetSector(2));

        var other = UserProfileUtils.ReadProfileFromDevice();
        other.NextFreeLot = ProfileAssistant.SyncTime.AddHours(20);
        (other.SpinWheel.seed, other.SpinWheel.collectIdx) = (5, 3);
        other["unlimited_bomb"] = 1;
        other["unlimited_bomb"] = 0;                            // long ago
        ProfileAssistant.main.ContinueWith(other);
        WaitForPage(PageType.Loading);
        WaitForMap();                                           // no window opens
        Assert.Empty(gifts.Children);
        Assert.All(LevelListUI.main.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
        Assert.Same(prize, wheel.GetSector(wheel.GetTargetReward()));
    }

    /// <summary>The wheel of that game is turned here, and the game is closed before its prize is taken.</summary>
    [Fact]
    public void WhatItsWheelBringsStaysTheSame()
    {
        StartAtLevel(30);
        ForbidRaces();
        var other = UserProfileUtils.ReadProfileFromDevice();
        (other.SpinWheel.seed, other.SpinWheel.collectIdx) = (other.SpinWheel.seed / 2 + 1, 0);
        ProfileAssistant.main.ContinueWith(other);
        WaitForPage(PageType.Loading);
        WaitForMap();
        var prizes = Prizes();
        MechanicsAssistant.main.spinWheel.Spin();
        ProfileAssistant.main.Save();
        StartAnew();
        Start();
        Assert.Equal(prizes, Prizes());

        static string Prizes()
            => string.Join(' ', Enumerable.Range(0, SpinWheel.SECTORS_COUNT).Select(static i => MechanicsAssistant.main.spinWheel.GetSector(i).reward[0].itemId));
    }

    /// <summary>A gift was given in the old game, and its window was still to come.</summary>
    [Fact]
    public void NobodySeesAGiftThatIsNotThere()
    {
        StartAtLevel(30);
        ForbidRaces();
        var other = UserProfileUtils.ReadProfileFromDevice();
        ServiceAssistant.main.PushReward(new(Reward.FromKeyValue("gold", 100)), forcePresent: false);
        ProfileAssistant.main.ContinueWith(other);
        WaitForPage(PageType.Loading);
        WaitForMap();
        Assert.All(LevelListUI.main!.Object.GetAllBelow<InventoryItemCounter>(), counter => Assert.Equal(0, counter.GetDiff()));
    }

    /// <summary>Tirelle points at a booster that only the old game has.</summary>
    [Fact]
    public void ALessonEndsWithTheGameThatItWasFor()
    {
        StartAtLevel(9);
        var other = UserProfileUtils.ReadProfileFromDevice();
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
        MechanicsAssistant.main.tutorial.StartTutorial("UseBomb", new Game.TutorialItem.UseBomb());
        WaitUntil(() => UIAssistant.main.IsPanelVisible(PageType.TutorialPopup) && CPanel.uiAnimation == 0, "the lesson has begun");
        ProfileAssistant.main.ContinueWith(other);
        WaitForPage(PageType.Loading);
        WaitForMap();
    }

    /// <summary>The loading page has to wait for a window that is just opening, and the player takes that back.</summary>
    [Fact]
    public void AWindowClosedInHasteDoesntStopTheWayToTheMap()
    {
        StartAtLevel(30);
        ForbidRaces();
        UIAssistant.main.ShowPage(PageType.SideBarWindow);
        Frames(2);
        LocationsAssistant.main.LoadLastScene(force: true);
        Frames(1);
        GameObject.Find("SideBarWindow")!.Get<MapPanel>()!.Close();
        WaitForPage(PageType.Loading);
        WaitForMap();
    }

    /// <summary>A window that was still asked for opens over the loading page, and the map arrives just then.</summary>
    [Fact]
    public void NobodyGoesBackToTheLoadingPage()
    {
        StartAtLevel(30);
        ForbidRaces();
        LocationsAssistant.main.LoadLastScene(force: true);
        Frames(1);
        UIAssistant.main.ShowPage(PageType.FbConnectPopup);
        WaitUntil(() => Page == PageType.FbConnectPopup, "the window opens");
        for (var i = 0; i < 20; i++, Frames(1))
            UIAssistant.main.ShowPreviousPage();
        WaitForMap();
        Assert.Equal(PageType.LevelList, Page);
    }
}
