using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using System.Security.Authentication;
using System.Security.Cryptography;

namespace Lirra.Runtime;

/// <summary>
/// A request over HTTP that runs on its own and is looked at once a frame. With a file as its target it writes beside it and puts
/// the file in its place only when it is whole: until then an earlier one stays as it is.
/// </summary>
public sealed class Transfer
{
    /// <summary>No file that a game fetches is longer.</summary>
    const long Longest = 256 << 20;

    static readonly HttpClient client = MakeClient(followsRedirects: true);

    /// <summary>What is sent is meant for this address and no other.</summary>
    static readonly HttpClient strictClient = MakeClient(followsRedirects: false);

    static int underWay;

    readonly CancellationTokenSource stop = new();
    readonly Stopwatch time = Stopwatch.StartNew();
    readonly Task work;
    readonly long longest;
    float progress;

    /// <summary>How many are not answered yet.</summary>
    public static int UnderWay => underWay;

    /// <summary>Seconds without a single byte after which a transfer gives up.</summary>
    public static float Patience { get; set; } = 20;

    /// <summary>Bytes a second. One that is slower on the whole gives up, too.</summary>
    const float Slowest = 4000;

    /// <param name="file">where the answer is to be put; else it is kept in <see cref="Body"/></param>
    public Transfer(string address, string? file = null) : this(address, file, null, null, "", Longest) { }

    /// <param name="method">null for GET</param>
    /// <param name="authorization">the header of that name; empty for none</param>
    /// <param name="longest">bytes; a longer answer fails</param>
    public Transfer(string address, string? file, HttpMethod? method, HttpContent? content, string authorization, long longest)
    {
        Interlocked.Increment(ref underWay);
        this.longest = longest;
        work = Task.Run(() => Run(address, file, method ?? HttpMethod.Get, content, authorization));
    }

    static HttpClient MakeClient(bool followsRedirects)
        => new(new SocketsHttpHandler
        {
            ConnectTimeout = TimeSpan.FromSeconds(10),
            AllowAutoRedirect = followsRedirects,
            MaxAutomaticRedirections = 5,
            UseCookies = false,
            Proxy = new OutwardProxy(),
        })
        {
            Timeout = Timeout.InfiniteTimeSpan,
        };

    /// <summary>The player's proxy, but not for what stays on this machine: it goes unprotected, and elsewhere it would be read.</summary>
    sealed class OutwardProxy : IWebProxy
    {
        public ICredentials? Credentials { get; set; }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }

    public bool IsDone => work.IsCompleted;

    /// <summary>0 to 1. An answer that doesn't tell its length stays at 0 until it is there.</summary>
    public float Progress => Volatile.Read(ref progress);

    public bool Succeeded { get; private set; }

    /// <summary>Of HTTP; 0 when nobody answered.</summary>
    public int Code { get; private set; }

    /// <summary>As the answer's header has it.</summary>
    public string ContentType { get; private set; } = "";

    /// <summary>Why it failed.</summary>
    public string Error { get; private set; } = "";

    public byte[] Body { get; private set; } = [];

    public void Cancel() => stop.Cancel();

    /// <summary>Only to this machine may a transfer go unprotected.</summary>
    public static bool IsAllowed(string address)
        => Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback);

    async Task Run(string address, string? file, HttpMethod method, HttpContent? content, string authorization)
    {
        var aside = file == null ? null : file + "~";
        try
        {
            if (!IsAllowed(address))
                throw new HttpRequestException($"'{address}' is not a protected address");
            WaitOn(0);
            using var request = new HttpRequestMessage(method, address) { Content = content };
            if (authorization != "")
                request.Headers.TryAddWithoutValidation("Authorization", authorization);
            using var answer = await (content == null && authorization == "" ? client : strictClient).SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop.Token);
            Code = (int)answer.StatusCode;
            ContentType = answer.Content.Headers.NonValidated.TryGetValues("Content-Type", out var type) ? type.ToString() : "";
            answer.EnsureSuccessStatusCode();
            if (aside == null)
                Body = await Receive(answer, new MemoryStream()) is MemoryStream body ? body.ToArray() : [];
            else
            {
                Directory.CreateDirectory(Path.GetDirectoryName(aside)!);
                await using (var into = File.Create(aside))
                    await Receive(answer, into);
                File.Move(aside, file!, overwrite: true);
            }
            Volatile.Write(ref progress, 1);
            Succeeded = true;
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException or UnauthorizedAccessException)
        {
            Error = error is OperationCanceledException ? "the answer stopped coming"
                : error.InnerException is AuthenticationException refused ? refused.Message : error.Message;
            if (File.Exists(aside))
                File.Delete(aside);
        }
        finally
        {
            stop.CancelAfter(Timeout.Infinite);
            Interlocked.Decrement(ref underWay);
        }
    }

    void WaitOn(long received)
    {
        var most = Patience + received / Slowest - time.Elapsed.TotalSeconds;
        stop.CancelAfter(TimeSpan.FromSeconds(Math.Clamp(most, 0, Patience)));
    }

    async Task<Stream> Receive(HttpResponseMessage answer, Stream into)
    {
        var length = answer.Content.Headers.ContentLength;
        using var digest = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        await using var from = await answer.Content.ReadAsStreamAsync(stop.Token);
        var buffer = new byte[64 << 10];
        var received = 0L;
        for (int read; (read = await from.ReadAsync(buffer, stop.Token)) > 0;)
        {
            if ((received += read) > longest)
                throw new IOException($"the answer is longer than {longest} bytes");
            WaitOn(received);
            digest.AppendData(buffer, 0, read);
            await into.WriteAsync(buffer.AsMemory(0, read), stop.Token);
            if (length > 0)
                Volatile.Write(ref progress, Math.Min(1, received / (float)length));
        }
        if (length != null && received != length)
            throw new IOException($"{received} of {length} bytes came");
        if (WantedDigest(answer.Headers) is { } wanted && !wanted.SequenceEqual(digest.GetHashAndReset()))
            throw new IOException("the answer is not what the server meant to send");
        return into;
    }

    /// <summary>What the server says of the whole: <c>Repr-Digest: sha-256=:base64:</c></summary>
    static byte[]? WantedDigest(HttpResponseHeaders headers)
    {
        const string kind = "sha-256=:";
        if (!headers.TryGetValues("Repr-Digest", out var values))
            return null;
        foreach (var value in values.SelectMany(value => value.Split(',', StringSplitOptions.TrimEntries)))
            if (value.StartsWith(kind) && value.EndsWith(':'))
                try
                {
                    return Convert.FromBase64String(value[kind.Length..^1]);
                }
                catch (FormatException)
                {
                    return [];
                }
        return null;
    }
}
