/*
 * Holds the server's address and one object for each group of calls. The groups get this factory
 * and their path, and ask Url for the full address at each call. They keep no address of their
 * own.
 */
namespace KelvoDeskSDK.API;

/// <summary>All calls to one server.</summary>
public sealed class KelvoApiFactory
{
    /// <summary>
    /// These paths end without a slash, because the methods add theirs with one in front: "/login"
    /// makes "/api/2.0/auth/login".
    /// </summary>
    public const string API_AUTH = "/api/2.0/auth";
    public const string API_PLAYER = "/api/2.0/player";
    public const string API_ASSETS = "/api/2.0/assets";
    public const string API_STORAGE = "/api/2.0/storage";
    public const string API_EXTERNAL = "/api/2.0/external";
    public const string API_ABTESTING = "/api/2.0/abtesting";
    public const string API_ARTICLES = "/api/2.0/articles";
    public const string API_TOKEN = "/api/2.0/token";

    /// <param name="host">with its scheme: "https://play.example"</param>
    public KelvoApiFactory(string host, int port)
    {
        (Host, Port) = (host, port);
        Auth = new(this, API_AUTH);
        Player = new(this, API_PLAYER);
        Assets = new(this, API_ASSETS);
        Storage = new(this, API_STORAGE);
        External = new(this, API_EXTERNAL);
        ABTesting = new(this, API_ABTESTING);
        Articles = new(this, API_ARTICLES);
    }

    /// <summary>
    /// May be set later: the next call of any group goes to the new host.
    /// </summary>
    public string Host { get; set; }
    public int Port { get; set; }

    public KelvoAuth Auth { get; }
    public KelvoPlayer Player { get; }
    public KelvoAssets Assets { get; }
    public KelvoStorage Storage { get; }
    public KelvoExternal External { get; }
    public KelvoABTesting ABTesting { get; }
    public KelvoArticles Articles { get; }

    /// <summary>
    /// Port is always written out, so Host must come without a port and without a slash at its end.
    /// </summary>
    public string Url(string api) => $"{Host}:{Port}{api}";
}
