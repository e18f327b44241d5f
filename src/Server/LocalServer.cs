using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Lirra.Server;

/// <summary>What the server can be told to do wrong.</summary>
public enum Trouble
{
    None,

    /// <summary>Takes requests and never answers.</summary>
    Silent,

    /// <summary>Breaks off in the middle of each answer.</summary>
    Half,

    /// <summary>Answers with random bytes.</summary>
    Nonsense,

    /// <summary>Answers with 100 MB.</summary>
    Huge,

    /// <summary>Says everything of a login twice.</summary>
    Twice,

    /// <summary>Knows nobody.</summary>
    Refuses,

    /// <summary>Fails at each request.</summary>
    Fails,
}

/// <summary>
/// Stands in for the game's servers on this machine, to develop and test with. It keeps accounts and saves (<see cref="GameApi"/>)
/// and publishes a folder: GET /bundles/…/NAME.assetbundle packs what lies in its folder NAME, as it is at that moment.
/// </summary>
public sealed class LocalServer : IDisposable
{
    /// <summary>Bytes. The game takes a shorter location for the rest of one.</summary>
    const int LeastScene = 1_000_001;

    const int LongestRequest = 32 << 20;

    /// <summary>How long <see cref="Dispose"/> lets the last answers end.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly string published, address;

    /// <summary>Counts the answers under way, and one more until the end.</summary>
    readonly CountdownEvent answers = new(1);

    readonly ManualResetEventSlim ends = new();
    HttpListener? listener;

    /// <param name="published">the folder with the folders of locations and level packs, with players.json and schedule.json</param>
    /// <param name="port">0 for any that is free</param>
    /// <param name="address">that of this machine to listen at; others than 127.0.0.1 can be reached from outside</param>
    public LocalServer(string published, int port = 0, string address = "127.0.0.1")
    {
        this.published = published;
        this.address = address;
        Port = port > 0 ? port : FindFreePort();
        Api = new(published, this);
        IsThere = true;
    }

    public int Port { get; }

    /// <summary>"http://127.0.0.1:5080/"</summary>
    public string Address => $"http://{address}:{Port}/";

    public GameApi Api { get; }

    /// <summary>False, and nobody listens any more.</summary>
    /// <exception cref="HttpListenerException">another program has taken the port</exception>
    public bool IsThere
    {
        get => listener != null;
        set
        {
            if (value == IsThere)
                return;
            listener?.Close();
            listener = null;
            if (!value)
                return;
            var next = new HttpListener();
            next.Prefixes.Add(address == "0.0.0.0" ? $"http://*:{Port}/" : Address);
            next.Start();
            listener = next;
            _ = Listen(next);
        }
    }

    public Trouble Trouble { get; set; }

    /// <summary>Seconds before each answer.</summary>
    public float Delay { get; set; }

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

    async Task Listen(HttpListener at)
    {
        while (at.IsListening)
            try
            {
                var context = await at.GetContextAsync();
                if (!answers.TryAddCount())
                    return;
                _ = Task.Run(() =>
                {
                    try
                    {
                        Answer(context);
                    }
                    finally
                    {
                        answers.Signal();
                    }
                });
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
            if (ends.Wait(TimeSpan.FromSeconds(Delay)) || Trouble == Trouble.Silent)
                return;                                         // whoever asked has to give up
            var (code, type, body) = Trouble switch
            {
                Trouble.Fails => (500, "text/plain", "It failed, as it was told to"u8.ToArray()),
                Trouble.Refuses => (401, "", []),
                Trouble.Nonsense => (200, GameApi.ContentType, RandomNumberGenerator.GetBytes(3000)),
                Trouble.Huge => (200, GameApi.ContentType, new byte[100 << 20]),
                _ => FindAnswer(context.Request, path),
            };
            answer.StatusCode = code;
            if (type != "")
                answer.ContentType = type;
            answer.ContentLength64 = body.Length;
            if (code == 200 && type == "")
                answer.Headers["Repr-Digest"] = $"sha-256=:{Convert.ToBase64String(SHA256.HashData(body))}:";
            Send(answer, body, Trouble == Trouble.Half ? body.Length / 2 : BreaksAfter);
        }
        catch (Exception error) when (error is HttpListenerException or IOException or InvalidDataException or ObjectDisposedException)
        {
            if (error is IOException or InvalidDataException)   // else one of the two has hung up
                Console.Error.WriteLine(error.Message);
            answer.Abort();
        }
    }

    (int Code, string Type, byte[] Body) FindAnswer(HttpListenerRequest request, string path)
    {
        if (path == "/api/2.0/assets/download")
            return Api.Knows(request.Headers["Authorization"]) ? Publish(request.QueryString["assetId"] ?? "") : (401, "", []);
        if (path.StartsWith("/api/"))
            return Api.Answer(path, request.Headers["Authorization"], ReadBody(request));
        return path.StartsWith("/bundles/") && path.EndsWith(".assetbundle") ? Publish(Uri.UnescapeDataString(Path.GetFileNameWithoutExtension(path))) : (404, "", []);
    }

    static byte[] ReadBody(HttpListenerRequest request)
    {
        using var body = new MemoryStream();
        var part = new byte[64 << 10];
        for (int read; (read = request.InputStream.Read(part)) > 0;)
        {
            if (body.Length + read > LongestRequest)
                throw new InvalidDataException("A request was too long");
            body.Write(part, 0, read);
        }
        return body.ToArray();
    }

    (int, string, byte[]) Publish(string name)
    {
        // The game asks for scenes in lower-case letters.
        if (!Bundle.IsPlain(name) || !Directory.Exists(published)
            || Directory.GetDirectories(published).FirstOrDefault(folder => Path.GetFileName(folder).Equals(name, StringComparison.OrdinalIgnoreCase)) is not { } folder)
            return (404, "", []);
        var bundle = new MemoryStream();
        Bundle.Pack(folder, bundle, Directory.Exists(Path.Combine(folder, "scenes")) ? LeastScene : 0);
        return (200, "", bundle.ToArray());
    }

    void Send(HttpListenerResponse answer, byte[] body, int most)
    {
        var end = most > 0 ? Math.Min(most, body.Length) : body.Length;
        var piece = BytesPerSecond > 0 ? Math.Max(1, BytesPerSecond / 20) : body.Length;
        for (var at = 0; at < end; at += piece)
        {
            answer.OutputStream.Write(body, at, Math.Min(piece, end - at));
            answer.OutputStream.Flush();
            if (BytesPerSecond > 0 && ends.Wait(50))
                return;
        }
        if (end < body.Length)
            answer.Abort();
        else
            answer.Close();
    }

    /// <summary>Whatever is being answered comes to its end first, so that nothing is written any more afterwards.</summary>
    public void Dispose()
    {
        IsThere = false;
        if (!ends.IsSet)
            answers.Signal();
        ends.Set();
        answers.Wait(patience);
    }
}
