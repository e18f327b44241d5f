/*
 * Checks that a save survives the killing of the process at any moment. The test starts copies of
 * its own program with a folder in an environment variable; the module initializer sees it there,
 * saves without pause and reports each finished save through standard output. The test then kills
 * the copy and compares the file with the last number reported.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Lirra.Tests.Profile;

public class KilledWhileSaving : ProfileTest
{
    const string FolderVariable = "LIRRA_TEST_SAVES_IN";

    /// <summary>
    /// A second process of this program, started with the variable, saves and saves and tells each save that is done. It ends by itself
    /// when nobody has killed it.
    /// </summary>
    [ModuleInitializer]
    internal static void SaveUntilKilled()
    {
        // Without the variable, as in the test run itself, nothing happens here.
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder)
            return;
        Folders.Data = folder;
        using var done = Console.OpenStandardOutput();
        var profile = UserProfileUtils.GetDefaultProfile();
        for (var level = 1; level <= 300; level++)
            profile.GetLevel($"level-{level}").score = level * 7919;
        var end = Environment.TickCount64 + 60_000;
        for (var save = 1L; Environment.TickCount64 < end; save++)
        {
            profile["gold"] = save;
            UserProfileUtils.WriteProfileOnDevice(profile);
            // The number goes out after the write has returned, so a kill in between leaves the
            // file one save ahead.
            done.Write(BitConverter.GetBytes(save));
        }
        Environment.Exit(0);
    }

    [Fact, Trait("Length", "Long")]
    public void TheLastSaveIsThereHoweverTheGameEnds()
    {
        const int together = 8;
        var random = new Random(5);
        // Kept now, because Folders.Data is changed below for reading, and Start needs the common
        // root in every round.
        var root = Folders.Data;
        var saves = 0L;
        for (var round = 0; round < 26; round++)
        {
            // ToList starts all eight at once; a lazy sequence would run them one after another.
            var games = Enumerable.Range(0, together).Select(Start).ToList();
            foreach (var (folder, game, done) in games)
            {
                var told = new byte[8];
                done.ReadExactly(told);                         // it has begun
                Thread.Sleep(TimeSpan.FromMilliseconds(random.NextDouble() * 12));
                game.Kill();
                var last = BitConverter.ToInt64(told);
                // What was written before the kill can still be read from the pipe; fewer than
                // eight bytes mean its end.
                while (done.ReadAtLeast(told, 8, throwOnEndOfStream: false) == 8)
                    last = BitConverter.ToInt64(told);
                game.WaitForExit();
                game.Dispose();

                Folders.Data = folder;
                var profile = UserProfileUtils.ReadProfileFromDevice();
                Assert.InRange(profile["gold"], last, last + 1);
                Assert.Equal(300 * 7919, profile.GetLevel("level-300").score);
                Assert.Empty(Directory.GetFiles(folder, "*.unreadable*"));
                saves += last;
            }
        }
        // 208 games must average more than two saves.
        Assert.True(saves > 26 * together * 2, $"only {saves} saves in all: the kills came too early to mean anything");

        (string, Process, Stream) Start(int number)
        {
            var folder = Directory.CreateDirectory(Path.Combine(root, $"{number}")).FullName;
            var game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [typeof(KilledWhileSaving).Assembly.Location])
            {
                Environment = { [FolderVariable] = folder },
                RedirectStandardOutput = true,
            })!;
            return (folder, game, game.StandardOutput.BaseStream);
        }
    }
}
