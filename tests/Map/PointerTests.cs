/*
 * Checks the arrow that ServiceAssistant lets point at things, in its two kinds. A standing hint
 * is added under an id and comes and goes on its page until it is removed by that id; ShowTarget
 * shows something of the map a single time. The tests only ask whether an arrow is there, through
 * Arrow, after letting time pass.
 */
namespace Lirra.Tests.Map;

/// <summary>Arrows that point at what is new.</summary>
public class PointerTests : Journeys.GameTest
{
    /// <summary>
    /// Null while no arrow is active, so a wait can ask for its coming as well as its going.
    /// </summary>
    static HintArrow? Arrow => SceneUtils.FindObject("Interface/HintArrow", includeInactive: false)?.Get<HintArrow>();

    [Fact]
    public void AStandingHintComesAndGoesUntilItIsFollowed()
    {
        StartOnMap();
        var button = SceneUtils.FindObject("LevelListUI/Play", includeInactive: false)!;
        var services = ServiceAssistant.main;
        services.AddActiveHint(new() { id = "new", targetTransform = button, direction = Side.Top, isWindowOnTop = true, pageType = PageType.LevelList });
        Assert.Null(Arrow);
        WaitUntil(() => Arrow != null, "the arrow comes", seconds: 1);
        Frames(20);
        TakePicture("hint");
        Assert.Same(button, Arrow!.target);
        WaitUntil(() => Arrow == null, "it goes", seconds: 5.5f);
        Frames(120);
        Assert.Null(Arrow);
        WaitUntil(() => Arrow != null, "it comes again", seconds: 2);

        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        WaitUntil(() => Arrow == null, "it goes with its page", seconds: 1);
        // The hint is still registered but bound to the level list, so however long another page
        // is open it has to stay away.
        Frames(300);
        Assert.Null(Arrow);
        UIAssistant.main.ShowPreviousPage();
        WaitUntil(() => Arrow != null, "it is back", seconds: 3);

        services.RemoveActiveHint("new");
        Frames(3);
        Assert.Null(Arrow);
        Frames(400);
        Assert.Null(Arrow);
    }

    [Fact]
    public void SomethingOfTheMapIsShownOnceAndWhatIsNotThereIsNot()
    {
        StartOnMap();
        // An unknown name is passed over without an arrow or an error.
        ServiceAssistant.main.ShowTarget(new() { objectName = "Nothing" });
        Assert.Null(Arrow);
        var target = Location.main!.Object.GetAllBelow<Collider>().Last().Object;
        ServiceAssistant.main.ShowTarget(new() { objectName = target.Name, direction = Side.Top, pageType = PageType.LevelList });
        Frames(45);
        var first = Arrow;
        Assert.NotNull(first);
        // Asked for again while it stands, the arrow has to be the same object and not a second
        // one.
        ServiceAssistant.main.ShowTarget(new() { objectName = target.Name, pageType = PageType.LevelList });
        Frames(60);
        Assert.Same(first, Arrow);
        Frames(60);
        Assert.Null(Arrow);
    }

    /// <summary>Led to the far end of the map, the player comes back to the heroine; but not out of their own hands.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoWasLedSomewhereComesBack(bool hasTouchedTheMap)
    {
        StartOnMap();
        ServiceAssistant.main.ShowTarget(new() { objectName = "Level20", direction = Side.Top, pageType = PageType.LevelList });
        Frames(45);
        // Without this the last check would prove nothing, as she would have been in view
        // throughout.
        Assert.False(PlayerVisibility.IsVisible);
        if (hasTouchedTheMap)
            Tap(new Vector2(360, 1000));
        Frames(100);
        Assert.Equal(!hasTouchedTheMap, PlayerVisibility.IsVisible);
    }
}
