/*
 * Launches the real game as separate processes that share one data folder and checks that one of
 * each pair stays open while the other exits with code 0 and a message. ClickTwice starts two
 * through Start, waits until one has left and hands back the other, which the test then kills,
 * terminates or freezes. Start records each process in a list, so that Dispose can end those that
 * a failed assertion leaves running.
 */
using System.Diagnostics;

namespace Lirra.Tests.Runtime;

public sealed class OnlyWindowTests : WorldTest
{
    readonly List<Process> started = [];

    Process Start()
    {
        var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Lirra"))
        {
            Environment =
            {
                ["XDG_DATA_HOME"] = Folders.Data, ["XDG_CACHE_HOME"] = Folders.Cache, ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy",
                ["DISPLAY"] = null, ["WAYLAND_DISPLAY"] = null,
            },
            RedirectStandardError = true,
        })!;
        started.Add(game);
        return game;
    }

    /// <returns>the one that stays open</returns>
    Process ClickTwice()
    {
        Process[] games = [Start(), Start()];
        WaitFor(() => games.Any(static game => game.HasExited));
        // The two race for the place, so either may be the one sent back.
        var (open, sentBack) = games[0].HasExited ? (games[1], games[0]) : (games[0], games[1]);
        Assert.Equal((0, "Lirra is open already: its window comes forward."), (sentBack.ExitCode, sentBack.StandardError.ReadToEnd().Trim()));
        Assert.False(open.HasExited);
        return open;
    }

    static void WaitFor(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromMinutes(1)));

    static void Send(string signal, Process game) => Process.Start("kill", [$"-{signal}", $"{game.Id}"]).WaitForExit();

    [Fact]
    public void TheGameIsOpenOnce()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "elsewhere nobody can choose its folder");
        ClickTwice().Kill();
        var closed = ClickTwice();
        Send("TERM", closed);                                   // as if its window was closed
        var last = ClickTwice();
        Assert.True(closed.HasExited);
        // STOP freezes the process without ending it: it still holds its place but can't answer
        // the newcomer.
        Send("STOP", last);
        var sentBack = Start();
        WaitFor(() => sentBack.HasExited);
        Assert.Contains("doesn't answer", sentBack.StandardError.ReadToEnd());
    }

    public override void Dispose()
    {
        foreach (var game in started)
        {
            // KILL also ends a process that is frozen by STOP.
            game.Kill();
            game.WaitForExit();
            game.Dispose();
        }
        base.Dispose();
    }
}
