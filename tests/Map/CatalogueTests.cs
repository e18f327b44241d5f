/*
 * Checks how LocationsAssistant numbers levels through its list of locations, reads them from
 * files and answers where the player is. The constructor builds one small catalogue: Garden holds
 * levels 1 to 3, Gap none, the switched-off Pond 4 and 5, and Hill 6. After the list or a profile
 * is changed, InvalidateLevels runs before numbers are asked for again. The player's level is
 * shared state, set through ProfileAssistant.main.
 */
namespace Lirra.Tests.Map;

public class CatalogueTests : WorldTest
{
    readonly LocationsAssistant map;

    public CatalogueTests()
    {
        var managers = new GameObject("Managers");
        managers.Add<Content>();
        managers.Add<ProfileAssistant>();
        map = managers.Add<LocationsAssistant>();
        map.locations = [Location("Garden", true, "a", "b", "c"), Location("Gap", true), Location("Pond", false, "d", "e"), Location("Hill", true, "f")];
        map.InvalidateLevels();
    }

    /// <summary>
    /// The file name differs from the level's id, so a test can tell which of the two is used for
    /// matching.
    /// </summary>
    static LocationsAssistant.LocationItem Location(string name, bool enabled, params string[] levels)
        => new() { locationName = name, enabled = enabled, profiles = [.. levels.Select(id => new LevelProfile { levelID = id, name = $"file-{id}" })] };

    static long Current { set => ProfileAssistant.main.local_profile.CurrentLevel = value; }

    [Fact]
    public void LevelsAreCountedThroughAllLocations()
    {
        // Numbers 0 and 7 lie outside the catalogue and give null, which OfType drops; the levels
        // of the switched-off Pond are counted.
        Assert.Equal("a b c d e f", string.Join(" ", Enumerable.Range(0, 8).Select(number => map.GetLevelByNumber(number)?.levelID).OfType<string>()));
        Assert.Equal((5, 0), (map.GetProfile("e")!.levelNumber, map.GetProfile("x")?.levelNumber ?? 0));
        // After c the search steps over the empty Gap to d; after f there is nothing.
        Assert.Equal(("d", null), (map.FindNextLevel("c")!.levelID, map.FindNextLevel("f")));
        Assert.Equal(("a", "f", "Pond"), (map.GetFirstLevel()!.levelID, map.GetLastLevel()!.levelID, map.FindLocationByLevel(4)!.locationName));
    }

    /// <summary>Most places are far away: until then their files are only counted.</summary>
    [Fact]
    public void APlacesLevelsAreReadWhenSomebodyAsksForOne()
    {
        var folder = Directory.CreateTempSubdirectory("lirra-");
        try
        {
            foreach (var (file, text) in new[] { ("near/1", "{ \"moves\": 2 }"), ("near/2", Level("near")), ("far/1", Level("far")) })
            {
                Directory.CreateDirectory(Path.Combine(folder.FullName, Path.GetDirectoryName(file)!));
                File.WriteAllText(Path.Combine(folder.FullName, $"{file}.json"), text);
            }
            LocationsAssistant.LocationItem near = new() { locationName = "Near", levels = Path.Combine(folder.FullName, "near") };
            LocationsAssistant.LocationItem far = new() { locationName = "Far", levels = Path.Combine(folder.FullName, "far") };
            map.locations = [near, far];
            map.InvalidateLevels();
            // Near has two files, so Far begins at 3, and this is known before a file is read.
            Assert.Equal((2, 3, far), (near.LevelCount, far.FirstNumber, map.FindLocationByLevel(3)));
            Assert.Equal((false, false), (near.IsRead, far.IsRead));
            Assert.Equal(("far", false), (map.GetLevelByNumber(3)!.levelID, near.IsRead));
            using (var errors = new ExpectedErrors())
            {
                Assert.Equal("near", map.GetLevelByNumber(1)!.levelID);         // the damaged one before it is left out
                Assert.Single(errors.Lines);
            }
            // Leaving out the damaged file moves the numbers behind it: far was 3 and is now 2,
            // and 3 is empty.
            Assert.Equal(("far", 2, null), (map.GetLevelByNumber(2)!.levelID, far.profiles[0].levelNumber, map.GetLevelByNumber(3)));
        }
        finally
        {
            folder.Delete(recursive: true);
        }

        static string Level(string id) => $$"""{ "levelID": "{{id}}", "targets": "Endless", "fields": [ { "plan": [ "..." ] } ] }""";
    }

    /// <summary>
    /// From level 4 on GetLastLocationInfo gives null, yet GetLastScene still names Hill, so there
    /// is a scene to show. Waiting is true for a level in a disabled location and for 7, one past
    /// the last.
    /// </summary>
    [Theory]
    [InlineData(1, "Garden", "Garden", false)]
    [InlineData(4, null, "Hill", true)]                         // its location is switched off; the empty one ends the count
    [InlineData(6, null, "Hill", false)]
    [InlineData(7, null, "Hill", true)]
    public void ThePlayersLocationIsFound(int level, string? last, string scene, bool isWaiting)
    {
        Current = level;
        Assert.Equal((last, scene, isWaiting), (map.GetLastLocationInfo()?.locationName, map.GetLastScene(), map.IsWaitForUpdates()));
    }

    [Fact]
    public void AFirstOpeningIsToldOnce()
    {
        var told = new List<string>();
        map.OnLocationOpened += told.Add;
        Assert.True(map.IsLocationOpened("Garden"));
        Assert.False(map.IsLocationOpened("Hill"));
        map.MarkLocationOpened("Hill");
        map.MarkLocationOpened("Hill");
        Assert.Equal(["Hill"], told);
        Assert.True(map.IsLocationOpened("Hill"));
    }

    [Fact]
    public void APackReplacesLevelsOfTheSameFileAndAddsNone()
    {
        // Matching goes by name: file-b is level 2 and gets the id "new", while file-z matches
        // nothing, so the last number stays 6.
        map.ReplaceProfile(new() { levelID = "new", name = "file-b" });
        map.ReplaceProfile(new() { levelID = "stray", name = "file-z" });
        map.InvalidateLevels();
        Assert.Equal(("new", 6), (map.GetLevelByNumber(2)!.levelID, map.GetLastLevel()!.levelNumber));
    }
}
