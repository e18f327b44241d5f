/*
 * Checks which tune plays on the map, in a level and while the terms are read, and which clip is
 * bound to the track Field for a level. Heard gives the name of the clip only while the source is
 * playing and null otherwise, so waiting for a name also waits for its start.
 */
namespace Lirra.Tests.Journeys;

public class MusicTests : GameTest
{
    static string? Heard => AudioAssistant.main.GetMusicSource() is { IsPlaying: true } music ? music.Clip!.Name : null;

    [Fact]
    public void MapAndLevelHaveTheirOwnMusicWithAFadeBetween()
    {
        StartOnMap();
        Frames(30);
        Assert.Equal(("Menu", 0), (Heard, Mixer.musicVolume));

        LocationsAssistant.main.LoadLevel(1);
        var softest = 0f;
        // The condition gathers data as well: each time it is asked it keeps the lowest volume so
        // far. Starting from 0, a result of -80 shows that the volume went down before it came
        // back to 0.
        WaitUntil(() =>
        {
            softest = MathF.Min(softest, Mixer.musicVolume);
            return Heard == "Field" && Mixer.musicVolume == 0;
        }, "the level's music is there");
        Assert.Equal(-80, softest);
    }

    [Fact]
    public void TheGardenIsHeardWhileANewPlayerReadsTheTerms()
    {
        Start();
        WaitForPage(PageType.Loading);
        Frames(30);
        Assert.Equal(("Menu", 0), (Heard, Mixer.musicVolume));
    }

    [Fact]
    public void AnotherPlaceHasAnotherTuneForWhoComesBackToItToo()
    {
        StartOnMap();
        Frames(30);
        foreach (var (place, tune) in new[] { ("JamOrchard", "JamOrchard"), ("TeaGarden", "Menu") })
        {
            LocationsAssistant.main.LoadLocation(place);
            WaitUntil(() => Location.main?.Object.Name == place && Page == PageType.LevelList && Heard == tune, $"{place} has its tune");
        }
    }

    [Fact]
    public void TheLevelsOfAPlaceTakeTurnsWithItsTunesAndHardOnesHaveTheirOwn()
    {
        StartOnMap();
        // Levels 1, 2 and 3 give two tunes in turn. Level 4 would be due TeaGardenRomp, but is
        // hard.
        Assert.Equal(["Field", "TeaGardenRomp", "Field", "TeaGardenHard"], new[]
        {
            TuneOf(new() { levelNumber = 1 }), TuneOf(new() { levelNumber = 2 }), TuneOf(new() { levelNumber = 3 }),
            TuneOf(new() { levelNumber = 4, hardLevel = LevelProfile.Difficult.Hard }),
        });

        static string TuneOf(LevelProfile level)
        {
            SoundSource.main!.BindFieldMusic(level);
            // Single fails unless the track holds exactly one clip after binding.
            return AudioAssistant.main.tracks.Find(track => track.name == "Field")!.clips.Single().Name;
        }
    }
}
