/*
 * Lets a Wanderer do 40 things on the map of each enabled place that has levels, then checks that
 * the map still works. ComeToRest runs before the wandering and after it, so that both start and
 * checks find a quiet map. One Wanderer goes through all these places, and its Story is part of
 * the message when a check fails.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

/// <summary>A child with a mouse and ten fingers on every map.</summary>
public class MapWanderTests : GameTest
{
    /// <summary>Whatever window is open is left.</summary>
    static void ComeToRest()
        => WaitUntil(() =>
        {
            // The condition acts as well as asks: on every twentieth frame, if another page is
            // open and nothing is moving, it calls for the level list, until the map is reached.
            if (Page != PageType.LevelList && CPanel.uiAnimation == 0 && Clock.FrameCount % 20 == 0)
                UIAssistant.main.ShowPage(PageType.LevelList);
            return Page == PageType.LevelList && CPanel.uiAnimation == 0 && !ServiceAssistant.main.IsServiceBusy() && Location.main!.InputEnabled;
        }, "the map is at rest", seconds: 60);

    [Fact]
    public void NothingThatAHandDoesLosesTheMap()
    {
        Preferences.SetInt("TermsOfUse", 1);
        Start();
        Lirra.Tests.Play.Pupil.KnowAll();
        WaitForMap();
        var wanderer = new Wanderer(7);
        foreach (var place in LocationsAssistant.main.locations.Where(static place => place.enabled && place.profiles.Count > 0).ToArray())
        {
            Profile.CurrentLevel = place.profiles[^1].levelNumber;
            Profile["life"] = 0;                                // so that no level begins
            LocationsAssistant.main.LoadLocation(place.locationName);
            WaitUntil(() => Location.main?.Object.Root.Scene?.Name == place.locationName, $"{place.locationName} is there");
            ComeToRest();
            for (var i = 0; i < 40; i++)
            {
                // The page is looked at before each act, since the one before may have opened a
                // window.
                if (UIAssistant.main.IsPageActive(PageType.LevelList))
                    wanderer.ActOnMap();
                else
                    wanderer.Act();
            }
            // Back on the map it moves, and the heroine is found.
            Frames(2);                                          // the finger has left
            ComeToRest();
            PlayerController.main!.FindThePlayer(0.2f);
            Frames(20);
            Assert.True(PlayerVisibility.IsVisible, $"{place.locationName}: {wanderer.Story}");
            Assert.True(Location.main!.InputEnabled, $"{place.locationName}: {wanderer.Story}");
        }
    }
}
