/*
 * Two long runs for a person to look at, which print and save pictures but assert nothing. Play
 * lets a Bot finish a level and reports times, moves and what became of the targets; Pictures
 * records how a level comes into view in a portrait and a landscape window.
 */
namespace Lirra.Tests.Play;

public class Scratch : LevelTest
{
    static void Save(string name) => Offscreen.Save($"/work/pictures/play/{name}.png");

    static int Mean() { var p = Offscreen.Take(); var sum = 0L; for (var x = 0; x < p.Width; x += 10) { var c = p[x, 300]; sum += (int)(c.R * 255); } return (int)sum; }

    /// <summary>
    /// These are bare members without braces, for Draw to put into the level it builds: 30 pieces
    /// to collect in 23 moves.
    /// </summary>
    const string Three = """ "targets": "Chip", "limit": 23, "targetsCount": [ { "name": "SimpleChipRed", "count": 12 }, { "name": "SimpleChipBlue", "count": 9 }, { "name": "SimpleChipPurple", "count": 9 } ] """;

    [Fact, Trait("Length", "Long")]
    public void Play()
    {
        Log.Console = LogLevel.Info;
        Start(Draw(["vvvvvvvvv", ".........", ".........", ".........", ".........", ".........", ".........", ".........", ".........", "........."], Three));
        var bot = new Bot();
        var watch = System.Diagnostics.Stopwatch.StartNew();
        var frames = 0;
        var shot = 0;
        // Waiting for the first interaction keeps the start out of the second measurement, for
        // which the watch is restarted.
        Until(() => Session.State == SessionAssistant.SessionState.Interaction);
        Console.WriteLine($"started in {watch.ElapsedMilliseconds} ms");
        watch.Restart();
        // The loop ends when the session is finished, when the bot reports that it can't go on, or
        // after 9000 frames.
        while (Session.State != SessionAssistant.SessionState.Finished && frames < 9000)
        {
            if (!bot.Act()) break;
            Frames(1);
            frames++;
            if (Environment.GetEnvironmentVariable("HIST") != null && Session.reachedTheTarget && frames < 560) Console.WriteLine($"{frames} {UIAssistant.main.HistoryToString()} anim {CPanel.uiAnimation} complete {UIAssistant.main.IsPageVisible(PageType.LevelComplete)} label {UIAssistant.main.GetPanel(PageType.LevelComplete)!.Get<LevelCompletePopup>()!.banner.IsAnimating}");
            // SHOTS holds a number of frames: with 30, frame 30 becomes play-000 and frame 60
            // play-001.
            if (Environment.GetEnvironmentVariable("SHOTS") is { } every && frames % int.Parse(every) == 0)
                Save($"play-{shot++:D3}");
        }
        Console.WriteLine($"{bot.Moves} moves, {frames} frames, {watch.ElapsedMilliseconds} ms, {Session.State}, reached {Session.reachedTheTarget}, left {Session.MovesCount}, {UIAssistant.main.HistoryToString()}");
        Console.WriteLine(string.Join(", ", Session.countOfEachTargetCount.Select(one => $"{one.Key} {one.Value}")));
    }

    [Fact, Trait("Length", "Long")]
    public void Pictures()
    {
        Directory.CreateDirectory("/work/pictures/play");
        Log.Console = LogLevel.Info;
        foreach (var (w, h) in new[] { (720, 1280), (1280, 720) })
        {
            // The size is set before the level starts, so that the level is laid out for it from
            // the beginning.
            Screen.Set(w, h);
            Start(Draw(["vvvvvvvvv", ".........", ".........", ".........", ".........", ".........", ".........", ".........", ".........", "........."],
                """ "targets": "Chip", "limit": 23, "targetsCount": [ { "name": "SimpleChipRed", "count": 12 }, { "name": "SimpleChipBlue", "count": 9 }, { "name": "SimpleChipPink", "count": 9 } ] """));
            // Twelve pictures, 15 frames apart, cover the first 180 frames.
            for (var i = 0; i < 12; i++)
            {
                Frames(15);
                Save($"{w}-{i:D2}");
            }
            var c = Camera.Main!;
            Console.WriteLine($"{c.Object.Path} {c.Size} {c.Object.Position} area {FieldArea.main.Size} {FieldArea.main.ScreenSize} {FieldArea.main.Position} all {Camera.All.Count} {c.IsActiveAndEnabled}");
            Console.WriteLine($"{Session.State} {UIAssistant.main.HistoryToString()}");
        }
    }
}
