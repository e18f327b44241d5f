/*
 * Opens the list of places over a map that is already up and works it as a player would, by taps,
 * page turns and strokes of the wheel. Every test begins with Open, which cuts the game's places
 * down to three known ones before the window is shown. Cards and Card then look the live list up
 * afresh at each use, so they only serve while that window is open.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

/// <summary>The list of places, over three of them: the second is there but not reached, the third isn't published.</summary>
public class PlaceListTests : GameTest
{
    static ScrollCarousel Cards => SceneUtils.FindObject("SideBarWindow/Places", includeInactive: false)!.Get<ScrollCarousel>()!;

    static MapPanelItem Card(int index) => Cards.content!.Object.Children[index].Get<MapPanelItem>()!;

    static void Open()
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        Lirra.Tests.Play.Pupil.KnowAll();
        var places = LocationsAssistant.main;
        // The order makes the card numbers: 0 is TeaGarden, 1 the place not reached, 2 the one not
        // published. It has to stand before the window opens.
        places.locations.RemoveAll(static place => place.locationName != "TeaGarden");
        places.locations.Add(new() { locationName = "Second", displayName = "location_tall_stand" });
        places.locations.Add(new() { locationName = "Third", enabled = false });
        WaitForMap();
        Tap("Safe/Places");
        WaitForPage(PageType.SideBarWindow);
        Frames(40);
    }

    static void TapOn(MapPanelItem card)
    {
        // The card is tapped where the main camera shows it now, so it has to be in view first.
        Tap(Camera.Main!.ToScreen(card.Object.Position));
        Frames(40);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheLoadedPlaceIsInTheMiddleAndClosesTheList(int width, int height)
    {
        Screen.Set(width, height);
        Open();
        Assert.Equal((3, 0), (Cards.content!.Object.Children.Count, Cards.GetPageNumber()));
        Assert.Equal((true, false), (Card(0).effects.IsActive, Card(1).effects.IsActive));
        Screen.Set(height, width);
        Frames(40);
        // The screen has been turned by now: a test that began at 1280 × 720 is at 720 × 1280
        // here, so the wide beginning expects the direction of the upright screen.
        Assert.Equal(width > height ? ScrollCarousel.Direction.Horizontal : ScrollCarousel.Direction.Vertical, Cards.direction);
        Assert.True(Vector2.Distance(new Vector2(height, width) / 2, Camera.Main!.ToScreen(Card(0).Object.Position)) < 1);
        Assert.Equal((true, false), (Card(0).effects.IsActive, Card(1).effects.IsActive));
        TapOn(Card(0));
        Assert.Equal(PageType.LevelList, Page);
        WaitForMap();
    }

    [Fact]
    public void OnlyReachedPlacesCanBeVisited()
    {
        Open();
        Cards.SetPageNumber(1);
        Frames(40);
        TapOn(Card(1));
        Assert.Equal((PageType.SideBarWindow, true), (Page, Card(1).padlockImage.Object.IsActive));
        // No frame passes before the next check, so the open window has to hear of this at once.
        LocationsAssistant.main.MarkLocationOpened("Second");
        Assert.Equal((false, true), (Card(1).padlockImage.Object.IsActive, Card(1).levelsImage.Object.IsActive));
        Cards.SetPageNumber(2);
        Frames(40);
        Assert.False(Card(1).effects.IsActive);
    }

    /// <summary>A touchpad tells of one stroke in many parts, down or to the right.</summary>
    [Theory]
    [InlineData(0, -1, 2, 2)]
    [InlineData(0, -1.7f, 9, 1)]
    [InlineData(0.1f, -0.02f, 3, 1)]
    public void TheWheelTurnsTheCardsOneByOne(float x, float y, int parts, int card)
    {
        Open();
        // Nine parts of 1.7 make one stroke and turn one card, while two parts of 1 turn two.
        for (; parts > 0; parts--)
        {
            Injected.Wheel(new(x, y));
            Frames(1);
        }
        Frames(40);
        Assert.Equal(card, Cards.GetPageNumber());
    }

    /// <summary>Some systems let the wheel run on for a second after the fingers have left the touchpad.</summary>
    [Fact]
    public void AStrokeTurnsACardWhileTheLastOneGlidesOut()
    {
        Open();
        for (var stroke = 1; stroke <= 2; stroke++)
        {
            // The strength climbs to 6.1 and fades to 2.1; the second stroke then starts at 0.3
            // without a pause, and its card has to be turned by its last part.
            foreach (var part in (float[])[.3f, 2.2f, 6.1f, 5.6f, 5.1f, 4.6f, 4.2f, 3.8f, 3.4f, 3.1f, 2.8f, 2.5f, 2.3f, 2.1f])
            {
                Injected.Wheel(new(0, -part));
                Frames(1);
            }
            Assert.Equal(stroke, Cards.GetPageNumber());
        }
    }

    [Fact]
    public void ATapBesideTheListClosesItOnce()
    {
        Open();
        // The later taps come while the list may still be closing and must not lead to another
        // page.
        for (var i = 0; i < 3; i++)
            Tap(new Vector2(360, 40));
        Frames(40);
        Assert.Equal(PageType.LevelList, Page);
        Tap("Safe/Places");
        WaitForPage(PageType.SideBarWindow);
        Tap("SideBarWindow/Close");
        Frames(40);
        Assert.Equal(PageType.LevelList, Page);
    }
}
