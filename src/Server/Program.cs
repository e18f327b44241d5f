/*
 * Runs the practice server from the command line. The arguments give folder, port and address, and
 * building the LocalServer already starts it listening. From then on the main thread reads orders
 * from the console and Obey applies each to the running server, while requests are answered on
 * other threads. It exits with 0 after help, 1 if the server can't start and 2 for arguments it
 * doesn't understand.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Lirra.Server;

const string usage = """
    Stands in for the game's server while you develop. It is made for practice, not for the internet.

    Lirra.Server [FOLDER] [--port 5080] [--address 127.0.0.1]
      FOLDER      published locations, players.json and, if you like, a schedule.json of your own; "published" if not given
      --address   where to listen; 0.0.0.0 can be reached from other machines (the game talks to those only over https)
    """;
const string orders = """
    While it runs, tell it how to be (and press Enter):
      well                       answers as it should
      slow 20000                 bytes a second
      late 3                     seconds before each answer
      silent, half, nonsense, huge, twice, refuses, fails
      gone                       nobody listens until it is well again
      day 18                     that day of the schedule
      players                    who is known, and how far they are
    """;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(usage);
    return 0;
}
var folder = "published";
var (port, address) = (5080, "127.0.0.1");
// An option counts only with a valid value after it, and i then skips that value. A folder is
// taken only as the first argument; whatever else is left over ends in the usage text.
for (var i = 0; i < args.Length; i++)
    if (args[i] == "--port" && i + 1 < args.Length && int.TryParse(args[i + 1], out port))
        i++;
    else if (args[i] == "--address" && i + 1 < args.Length && IPAddress.TryParse(args[i + 1], out var given) && given.AddressFamily == AddressFamily.InterNetwork)
        address = args[++i];
    else if (i == 0 && !args[i].StartsWith('-'))
        folder = args[i];
    else
    {
        Console.Error.WriteLine(usage);
        return 2;
    }

LocalServer server;
try
{
    server = new(folder, port, address);
}
catch (Exception error) when (error is HttpListenerException or IOException or UnauthorizedAccessException or System.Text.Json.JsonException)
{
    Console.Error.WriteLine($"The server can't start at {address}:{port} with '{folder}': {error.Message}");
    return 1;
}
Console.WriteLine($"Listens at {server.Address}, keeps everything in {Path.GetFullPath(folder)} (Ctrl+C ends)");
Console.WriteLine(orders);
// ReadLine gives null once the input is closed; the sleep after the loop then keeps the process,
// and so the server, alive.
while (Console.ReadLine() is { } line)
    try
    {
        Console.WriteLine(Obey(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)));
    }
    catch (HttpListenerException error)
    {
        // Comes from "well" after "gone", if the port was taken meanwhile; the loop goes on, so it
        // can be tried again.
        Console.WriteLine($"It can't listen again: {error.Message}");
    }
Thread.Sleep(Timeout.Infinite);
return 0;

string Obey(string[] words)
{
    // A missing or unreadable number counts as 0, so "slow" alone lifts the limit and "late" alone
    // the delay. The decimal sign is a point on every machine.
    var number = words.Length > 1 && float.TryParse(words[1], CultureInfo.InvariantCulture, out var given) ? given : 0;
    switch (words.FirstOrDefault())
    {
        case "well":
            (server.IsThere, server.Trouble, server.BytesPerSecond, server.Delay) = (true, Trouble.None, 0, 0);
            break;
        case "slow":
            server.BytesPerSecond = (int)number;
            break;
        case "late":
            server.Delay = number;
            break;
        case "gone":
            server.IsThere = false;
            break;
        case "day":
            // Day already includes DaysAhead, so only the difference is added: on day 5 with 2
            // ahead, "day 18" adds 13, which makes 15 ahead.
            server.Api.DaysAhead += (int)number - server.Api.Day;
            break;
        case "players":
            return server.Api.Players.Count == 0 ? "Nobody yet."
                : string.Join('\n', server.Api.Players.Select(static player
                    => $"{player.SupportId}: level {player.Progress}, {(player.Save == null ? "no save" : $"save of {player.Save.Time:g}")}"));
        // Takes the names straight from Trouble, so a new member is understood without a case
        // here. It doesn't bring back a server that is gone.
        case { } word when Enum.TryParse<Trouble>(word, ignoreCase: true, out var trouble):
            server.Trouble = trouble;
            break;
        default:
            return orders;
    }
    return "As you say.";
}
