/*
 * Turns a request's path, Authorization header and body into a status code, a content type and
 * protobuf bytes. Answer is the way in: it registers a newcomer, or looks up the call with Find,
 * then the player by the header, and runs the one for the other. The calls change the player and
 * the book in Players, which Answer writes to its file before it replies. The book is shared by
 * requests on several threads, so it is used under the lock on players, and the private methods
 * count on their caller holding it.
 */
using System.Text.Json;
using com.kelvo.gameserver.protobuf;
using Google.Protobuf;

namespace Lirra.Server;

/// <summary>Answers the game's calls. Accounts of other services are taken at their word, which only a server for practice may do.</summary>
public sealed class GameApi
{
    public const string ContentType = "application/protobuf";

    /// <summary>
    /// Put into one reply after another, so nothing may alter it.
    /// </summary>
    static readonly ApiResponseObject ok = new();

    readonly string folder;
    readonly LocalServer server;
    readonly Players players;

    /// <summary>
    /// LocalServer calls this from its own constructor, so the server may be stored here but not
    /// yet used. A damaged players.json makes this throw.
    /// </summary>
    internal GameApi(string folder, LocalServer server)
    {
        (this.folder, this.server) = (folder, server);
        players = new(Path.Combine(folder, "players.json"));
    }

    /// <summary>Days to put on top of those that have passed, to see what the schedule brings later.</summary>
    public int DaysAhead { get; set; }

    /// <summary>
    /// With a first day three days ago and DaysAhead 2, this is day 5.
    /// </summary>
    public int Day => (DateTime.Today - players.All.FirstDay).Days + DaysAhead;

    /// <summary>What is known of all players now, to look at.</summary>
    public List<Player> Players
    {
        get
        {
            // The list is a copy that can be walked without the lock; the players in it are the
            // live ones.
            lock (players)
                return [.. players.All.Players.Values];
        }
    }

    /// <summary>
    /// Lets LocalServer check the caller of an asset download, which doesn't go through Answer.
    /// </summary>
    internal bool Knows(string? authorization)
    {
        lock (players)
            return players.Find(authorization) != null;
    }

    internal (int Code, string Type, byte[] Body) Answer(string path, string? authorization, byte[] body)
    {
        lock (players)
            try
            {
                // Registration comes first because a newcomer has no password yet. An unknown path
                // gives 404 even without a valid header. Find only picks the call; the body is
                // parsed when it runs, so a stranger gets 401 whatever the body holds.
                var (code, reply) = path == "/api/2.0/auth/registration" ? Register(RegistrationRequest.Parser.ParseFrom(body))
                    : Find(path, body) is not { } call ? (404, null)
                    : players.Find(authorization) is not { } player ? (401, null)
                    : (200, call(player));
                if (reply == null)
                    return (code, "", []);
                // Saved before the reply goes out, so a failed write gives 500 instead of a
                // success that the file doesn't hold.
                players.Keep();
                return (code, ContentType, reply.ToByteArray());
            }
            catch (InvalidProtocolBufferException)
            {
                // This exception is an IOException too, so it has to be caught ahead of the next
                // clause, or a malformed body would count as 500.
                return (400, "", []);
            }
            catch (Exception error) when (error is JsonException or ArgumentException or IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine($"{path}: {error.Message}");
                return (500, "", []);
            }
    }

    /// <summary>What a signed-in player can call; null for nothing.</summary>
    Func<Player, IMessage>? Find(string path, byte[] body) => path switch
    {
        "/api/2.0/auth/login" => player => Login(player, LoginRequest.Parser.ParseFrom(body)),
        "/api/2.0/auth/logout" => player => Logout(player, LogoutRequest.Parser.ParseFrom(body)),
        "/api/2.0/player/settags" => player => SetTags(player, PlayerSetTagsRequest.Parser.ParseFrom(body)),
        "/api/2.0/player/removetags" => player => RemoveTags(player, PlayerRemoveTagsRequest.Parser.ParseFrom(body)),
        "/api/2.0/external/set" => player => Connect(player, ExternalAccountSetRequest.Parser.ParseFrom(body)),
        "/api/2.0/external/add" => player => Disconnect(player, ExternalAccountRemoveRequest.Parser.ParseFrom(body)),
        "/api/2.0/storage/get" => player => GetSave(player, StorageGetRequest.Parser.ParseFrom(body)),
        "/api/2.0/abtesting/start" => _ => new ABTestingStartResponse { Response = ok },
        "/api/2.0/articles/list" => _ => new ArticlesListResponse { Response = ok },
        _ => null,
    };

    /// <summary>Only devices get an account, and they say who they are.</summary>
    (int Code, IMessage? Reply) Register(RegistrationRequest request)
    {
        if (request.Identifier == "")
            return (400, null);
        // The book keeps just a digest, so this reply is the one chance to hand over the password.
        var (player, password) = players.Add();
        return (200, new RegistrationResponse { Response = ok, SupportId = player.SupportId, Password = password });
    }

    LoginResponse Login(Player player, LoginRequest request)
    {
        (player.Device, player.Progress) = (request.DeviceId, request.Progress);
        // The device was set above because the filter below compares with it: the newest save from
        // another device is offered, or null if there is none.
        var package = Schedule.Read(folder, Day);
        // Merging protobuf messages appends repeated fields, so merging in a copy doubles each
        // list.
        if (server.Trouble == Trouble.Twice)
            package.MergeFrom(package.Clone());
        return new()
        {
            Response = ok,
            ServerTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
            Components = 2047,
            GenericPackage = package,
            StoragePackage = Pack(SavesOf(player).Where(save => save.Device != player.Device).MaxBy(save => save.Time)),
        };
    }

    /// <summary>
    /// Joins the saves under the player's linked accounts with the player's own; OfType drops the
    /// nulls of accounts without a save.
    /// </summary>
    IEnumerable<Save> SavesOf(Player player)
        => player.Accounts.Select(account => players.All.Accounts.GetValueOrDefault(Name(account.Key, account.Value))).Append(player.Save).OfType<Save>();

    static string Name(string kind, string id) => $"{kind}:{id}";

    /// <summary>
    /// Null stays null, which leaves the field out of the reply. The time goes out as Unix seconds.
    /// </summary>
    static StoragePackage? Pack(Save? save)
        => save == null ? null : new() { Key = save.Key, Timestamp = (ulong)new DateTimeOffset(save.Time).ToUnixTimeSeconds(), Data = ByteString.CopyFrom(save.Data) };

    LogoutResponse Logout(Player player, LogoutRequest request)
    {
        player.Progress = request.Progress;
        // A key sent twice would make ToDictionary throw, so the last value wins: a=1, a=2 becomes
        // a=2.
        player.Progression = request.Progression.GroupBy(entry => entry.Key).ToDictionary(group => group.Key, group => group.Last().Value);
        // Without data the earlier save stays, here and under the accounts.
        if (request.StoragePackage is { Data.IsEmpty: false } package)
        {
            player.Save = new() { Data = package.Data.ToByteArray(), Device = player.Device, Progress = request.Progress, Time = DateTime.UtcNow };
            foreach (var (kind, id) in player.Accounts)
                KeepUnder(Name(kind, id), player.Save);
        }
        return new() { Response = ok };
    }

    /// <summary>A device that has only just joined doesn't write over another one's longer way.</summary>
    void KeepUnder(string account, Save save)
    {
        // If device A's save at progress 12 is kept, B's at 5 leaves it, B's at 12 replaces it,
        // and A's own replaces it even at 5.
        if (players.All.Accounts.GetValueOrDefault(account) is not { } other || other.Device == save.Device || other.Progress <= save.Progress)
            players.All.Accounts[account] = save;
    }

    ExternalAccountSetResponse Connect(Player player, ExternalAccountSetRequest request)
    {
        player.Accounts[request.AccountName] = request.AccountValue;
        var account = Name(request.AccountName, request.AccountValue);
        // Read before KeepUnder, which may replace the entry, so the game still receives what the
        // other device had left there.
        var kept = players.All.Accounts.GetValueOrDefault(account);
        if (player.Save != null)
            KeepUnder(account, player.Save);
        return new() { Response = ok, StoragePackage = kept?.Device == player.Device ? null : Pack(kept) };
    }

    static ExternalAccountRemoveResponse Disconnect(Player player, ExternalAccountRemoveRequest request)
    {
        // Only the link goes; the save under the account stays in the book for whoever connects to
        // it again.
        player.Accounts.Remove(request.AccountName);
        return new() { Response = ok };
    }

    /// <summary>Everybody's own alone.</summary>
    static StorageGetResponse GetSave(Player player, StorageGetRequest request) => request.SupportId == player.SupportId
        ? new() { Response = ok, StoragePackage = Pack(player.Save) ?? new() }
        : new() { Response = new() { StatusCode = StatusCode.LogicError }, StoragePackage = new() };

    static PlayerSetTagsResponse SetTags(Player player, PlayerSetTagsRequest request)
    {
        // Union keeps the order and drops repeats: a, b with b, c becomes a, b, c.
        player.Tags = [.. player.Tags.Union(request.Tags)];
        return new() { Response = ok };
    }

    static PlayerRemoveTagsResponse RemoveTags(Player player, PlayerRemoveTagsRequest request)
    {
        player.Tags = [.. player.Tags.Except(request.Tags)];
        return new() { Response = ok };
    }
}
