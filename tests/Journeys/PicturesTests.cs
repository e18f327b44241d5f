using Lirra.Tests.Runtime;

namespace Lirra.Tests.Journeys;

/// <summary>Whatever happens in the game, pictures in which only the changes were drawn are the same as pictures drawn as a whole.</summary>
public class PicturesTests : GameTest
{
    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 12)]
    public void NothingOldStaysOnTheScreen(int seed, int level)
    {
        const int acts = 30;

        Screen.Set(640, 360);
        StartOnMap();
        if (level > 0)
        {
            Profile.CurrentLevel = level;
            LocationsAssistant.main.LoadLevel(0);
            WaitForPage(PageType.Field);
        }
        var wanderer = new Wanderer(seed);
        for (var act = 0; act < acts; act++)
        {
            wanderer.Act();
            ChangesTests.AssertSameAsWhole(wanderer.Story);
        }
        Screen.Set(720, 1280);
    }
}
