using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Lirra.Runtime;

namespace Lirra.Server;

/// <summary>
/// Stands in for the game's servers on this machine. It publishes a folder: GET /bundles/…/NAME.assetbundle packs what lies in its
/// folder NAME, as it is at that moment.
/// </summary>
public sealed class LocalServer : IDisposable
{
    /// <summary>Bytes. The game takes a shorter location for the rest of one.</summary>
    const int LeastScene = 1_000_001;

    readonly HttpListener listener = new();
    readonly string published;

    /// <param name="published">the folder with the folders of locations and level packs</param>
    /// <param name="port">0 for any that is free</param>
    public LocalServer(string published, int port = 0)
    {
        this.published = published;
        Port = port > 0 ? port : FindFreePort();
        listener.Prefixes.Add(Address);
        listener.Start();
        _ = Listen();
    }

    public int Port { get; }

    /// <summary>"http://127.0.0.1:5080/"</summary>
    public string Address => $"http://127.0.0.1:{Port}/";

    /// <summary>To see how the game takes a slow network; 0 for as fast as it goes.</summary>
    public int BytesPerSecond { get; set; }

    /// <summary>Breaks each answer off after so many bytes; 0 for never.</summary>
    public int BreaksAfter { get; set; }

    /// <summary>The paths asked for, in their order.</summary>
    public List<string> Asked { get; } = [];

    static int FindFreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    async Task Listen()
    {
        while (listener.IsListening)
            try
            {
                var context = await listener.GetContextAsync();
                _ = Task.Run(() => Answer(context));
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
    }

    void Answer(HttpListenerContext context)
    {
        var answer = context.Response;
        try
        {
            var path = context.Request.Url!.AbsolutePath;
            lock (Asked)
                Asked.Add(path);
            if (Find(path) is not { } body)
            {
                answer.StatusCode = (int)HttpStatusCode.NotFound;
                answer.Close();
                return;
            }
            answer.ContentLength64 = body.Length;
            answer.Headers["Repr-Digest"] = $"sha-256=:{Convert.ToBase64String(SHA256.HashData(body))}:";
            Send(answer, body);
        }
        catch (Exception error) when (error is HttpListenerException or IOException or InvalidDataException)
        {
            Console.Error.WriteLine(error.Message);
            answer.Abort();
        }
    }

    /// <summary>Null when nothing of that name is published.</summary>
    byte[]? Find(string path)
    {
        var name = Uri.UnescapeDataString(Path.GetFileNameWithoutExtension(path));
        if (!path.StartsWith("/bundles/") || !path.EndsWith(".assetbundle") || !Bundle.IsPlain(name) || !Directory.Exists(published))
            return null;
        // The game asks for scenes in lower-case letters.
        if (Directory.GetDirectories(published).FirstOrDefault(folder => Path.GetFileName(folder).Equals(name, StringComparison.OrdinalIgnoreCase)) is not { } folder)
            return null;
        var bundle = new MemoryStream();
        Bundle.Pack(folder, bundle, Directory.Exists(Path.Combine(folder, "scenes")) ? LeastScene : 0);
        return bundle.ToArray();
    }

    void Send(HttpListenerResponse answer, byte[] body)
    {
        var end = BreaksAfter > 0 ? Math.Min(BreaksAfter, body.Length) : body.Length;
        var piece = BytesPerSecond > 0 ? Math.Max(1, BytesPerSecond / 20) : body.Length;
        for (var at = 0; at < end; at += piece)
        {
            answer.OutputStream.Write(body, at, Math.Min(piece, end - at));
            answer.OutputStream.Flush();
            if (BytesPerSecond > 0)
                Thread.Sleep(50);
        }
        if (end < body.Length)
            answer.Abort();
        else
            answer.Close();
    }

    public void Dispose() => listener.Close();
}
