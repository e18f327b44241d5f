using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Lirra.Server;

/// <summary>A save that the server keeps.</summary>
public sealed class Save
{
    public byte[] Data { get; set; } = [];

    /// <summary>The device that it came from. It never gets it back.</summary>
    public string Device { get; set; } = "";

    public int Progress { get; set; }
    public DateTime Time { get; set; }

    /// <summary>By which the game tells one save from another.</summary>
    public string Key => Convert.ToHexStringLower(SHA256.HashData(Data))[..12];
}

public sealed class Player
{
    public string SupportId { get; set; } = "";

    /// <summary>The password itself is nowhere but on the player's device.</summary>
    public string PasswordDigest { get; set; } = "";

    /// <summary>Which signed in last.</summary>
    public string Device { get; set; } = "";

    public int Progress { get; set; }
    public Dictionary<string, string> Progression { get; set; } = [];
    public List<string> Tags { get; set; } = [];

    /// <summary>Accounts of other services, by their kind.</summary>
    public Dictionary<string, string> Accounts { get; set; } = [];

    public Save? Save { get; set; }
}

/// <summary>All players, in a file.</summary>
public sealed class Players
{
    public sealed class Book
    {
        /// <summary>The schedule's day 0.</summary>
        public DateTime FirstDay { get; set; } = DateTime.Today;

        public Dictionary<string, Player> Players { get; set; } = [];

        /// <summary>What is kept under the account of another service: "facebook:ID".</summary>
        public Dictionary<string, Save> Accounts { get; set; } = [];
    }

    static readonly JsonSerializerOptions format = new() { WriteIndented = true };

    readonly string file;

    /// <exception cref="JsonException">the file is damaged</exception>
    public Players(string file)
    {
        this.file = file;
        All = SafeFile.Read(file) is { } bytes ? JsonSerializer.Deserialize<Book>(bytes) ?? new() : new();
    }

    public Book All { get; }

    public void Keep() => SafeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(All, format), file + ".old");

    public (Player Player, string Password) Add()
    {
        var password = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        string id;
        do
            id = RandomNumberGenerator.GetInt32(10_000_000, 100_000_000).ToString();
        while (All.Players.ContainsKey(id));
        var player = new Player { SupportId = id, PasswordDigest = Digest(password) };
        All.Players.Add(id, player);
        return (player, password);
    }

    /// <param name="authorization">"Basic …"; null when the request had none</param>
    public Player? Find(string? authorization)
    {
        if (authorization?.StartsWith("Basic ") != true)
            return null;
        var bytes = new byte[authorization.Length];
        if (!Convert.TryFromBase64String(authorization[6..], bytes, out var length) || Encoding.UTF8.GetString(bytes, 0, length).Split(':', 2) is not [var id, var password])
            return null;
        return All.Players.GetValueOrDefault(id) is { } player
            && CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(player.PasswordDigest), Encoding.ASCII.GetBytes(Digest(password))) ? player : null;
    }

    public static string Digest(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
