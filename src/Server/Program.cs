using Lirra.Server;

// LirraServer [FOLDER [PORT [BYTES-PER-SECOND]]]
var folder = args.Length > 0 ? args[0] : "published";
using var server = new LocalServer(folder, args.Length > 1 ? int.Parse(args[1]) : 5080) { BytesPerSecond = args.Length > 2 ? int.Parse(args[2]) : 0 };
Console.WriteLine($"Publishes {Path.GetFullPath(folder)} at {server.Address}bundles/ (Ctrl+C ends)");
Thread.Sleep(Timeout.Infinite);
