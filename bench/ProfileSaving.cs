/*
 * Times writing and reading a profile with many played levels. Prepare points Folders.Data to a
 * fresh temporary folder, fills the profile and saves it once; Clean deletes that folder with all
 * in it. The player's own data folder is left alone this way.
 */
using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>A save of the player's profile, as it happens between two frames: it has 20 ms with 5,000 levels.</summary>
public class ProfileSaving
{
    readonly UserProfile profile = UserProfileUtils.GetDefaultProfile();

    [Params(100, 5000)]
    public int Levels;

    [GlobalSetup]
    public void Prepare()
    {
        Folders.Data = Directory.CreateTempSubdirectory("lirra-").FullName;
        // The same seed gives the same level names and numbers in each run.
        var random = new Random(1);
        for (var number = 1; number <= Levels; number++)
        {
            var level = profile.GetLevel($"level-{number:D4}-{random.Next():x}");
            (level.score, level.wins, level.timeSpentAll) = (random.Next(1_000_000), random.Next(5), random.Next(5000));
        }
        // Read may run without the Save benchmark before it, and needs something to read.
        Save();
    }

    [GlobalCleanup]
    public void Clean() => Directory.Delete(Folders.Data, recursive: true);

    [Benchmark]
    public void Save() => UserProfileUtils.WriteProfileOnDevice(profile);

    [Benchmark]
    public UserProfile Read() => UserProfileUtils.ReadProfileFromDevice();
}
