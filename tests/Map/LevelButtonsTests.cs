/*
 * Checks a map whose number of levels may differ from the number of buttons drawn for it.
 * StartWith boots the program with only the first location and exactly the wanted number of
 * levels, puts the player on the last one and waits for the map. The tests then look at the
 * buttons and at what PlayNext opens.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

/// <summary>A place's levels and the places drawn for them come from different hands, and need not be as many.</summary>
public class LevelButtonsTests : GameTest
{
    static void StartWith(int levels)
    {
        Preferences.SetInt("TermsOfUse", 1);
        StartProgram();
        Lirra.Tests.Play.Pupil.KnowAll();
        var assistant = LocationsAssistant.main;
        assistant.locations.RemoveRange(1, assistant.locations.Count - 1);
        var profiles = assistant.locations[0].profiles;
        while (profiles.Count > levels)
            profiles.RemoveAt(profiles.Count - 1);
        while (profiles.Count < levels)
            profiles.Add(new() { levelID = $"garden-{profiles.Count + 1}", hardLevel = LevelProfile.Difficult.Hard });
        // The list has been altered in place, so the numbering is renewed before the player's
        // level is set and the map shown.
        assistant.InvalidateLevels();
        Profile.CurrentLevel = levels;
        WaitForMap();
    }

    [Theory]
    [InlineData(12, 12)]
    [InlineData(22, 20)]
    public void ThePlayerGetsToTheLastLevel(int levels, int buttons)
    {
        StartWith(levels);
        var map = Location.main!;
        var signs = map.Object.GetAllBelow<LevelButton2D>().ToArray();
        Assert.Equal(Enumerable.Range(1, buttons), signs.Select(sign => sign.LevelNumber));
        Assert.Equal(signs.Select(sign => $"Level{sign.LevelNumber}"), signs.Select(sign => sign.Object.Name));
        // With 22 levels only 20 buttons exist: the player stands at the twentieth, while PlayNext
        // still opens level 22.
        Assert.True(PlayerController.main!.IsAtWaypoint(signs[^1].waypoint));
        map.PlayNext();
        WaitForPage(PageType.LevelStartPopup);
        Assert.Equal(levels, LevelProfileUtils.Current!.levelNumber);
    }

    [Fact]
    public void BehindTheLastLevelThePlayerWaits()
    {
        StartWith(12);
        UIAssistant.main.ShowPage(PageType.Field);
        // Level 13 of 12 is set while the map is away, so the returning page has to show it.
        Profile.CurrentLevel = 13;
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForMap();
        Assert.Equal("All done!", SceneUtils.FindObject("LevelListUI/Safe/Way/Play/Text", includeInactive: true)!.Get<Label>()!.Text);
        Location.main!.PlayNext();
        WaitForPage(PageType.WaitForUpdatesPopup);
    }
}
