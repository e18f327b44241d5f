using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Lirra.Runtime;

/// <summary>
/// Secrets by name that stay from run to run and are for nobody but this user of the machine. The system enciphers them where it can;
/// else they lie in a file that is the user's alone.
/// </summary>
public static class Keyring
{
    static readonly Vault? system = OperatingSystem.IsLinux() ? new SecretService() : OperatingSystem.IsMacOS() ? new Keychain() : null;

    static string File => Path.Combine(Folders.Data, "keyring.json");

    /// <summary>Who keeps the files elsewhere is a test or a guest, and leaves nothing behind in the system. Tests bring their own.</summary>
    static Vault? Vault => OtherVault ?? (Folders.IsDataElsewhere ? null : system);

    internal static Vault? OtherVault { get; set; }

    /// <summary>Empty when there is none of that name.</summary>
    /// <exception cref="IOException">they are there, but closed now</exception>
    public static string Get(string key) => Read().GetValueOrDefault(key, "");

    /// <summary>Has all of them on the disk when it returns.</summary>
    /// <exception cref="IOException">they can't be kept</exception>
    public static void Set(params ReadOnlySpan<(string Key, string Value)> secrets)
    {
        var all = Read();
        foreach (var (key, value) in secrets)
            all[key] = value;
        if (TryPutAway(all))
            return;
        var bytes = JsonSerializer.SerializeToUtf8Bytes(all);
        SafeFile.Write(File, OperatingSystem.IsWindows() ? ProtectedData.Protect(bytes, null, DataProtectionScope.CurrentUser) : bytes, File + ".old");
    }

    /// <summary>What the file holds is the newest. An empty list in it says that the system has them.</summary>
    static Dictionary<string, string> Read()
    {
        if ((Read(File) ?? Read(File + ".old")) is not { } all)
            return [];
        if (all.Count == 0)
            return Vault?.Read() is { } text ? Parse(text, "What the system keeps") ?? [] : [];
        TryPutAway(all);
        return all;
    }

    static bool TryPutAway(Dictionary<string, string> all)
    {
        if (Vault?.TryWrite(JsonSerializer.Serialize(all)) != true)
            return false;
        try
        {
            Directory.CreateDirectory(Folders.Data);
            SafeFile.Place(File, "{}"u8.ToArray());
            System.IO.File.Delete(File + ".old");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    static Dictionary<string, string>? Read(string file)
    {
        try
        {
            if (SafeFile.Read(file) is not { } bytes)
                return null;
            if (OperatingSystem.IsWindows())
                bytes = ProtectedData.Unprotect(bytes, null, DataProtectionScope.CurrentUser);
            return Parse(Encoding.UTF8.GetString(bytes), file);
        }
        catch (Exception error) when (error is CryptographicException or InvalidDataException)
        {
            Log.Warning($"{file} is damaged: {error.GetType().Name}");
            return null;
        }
    }

    static Dictionary<string, string>? Parse(string text, string source)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(text);
        }
        catch (JsonException)
        {
            Log.Warning($"{source} is damaged");                // the error's message might quote it
            return null;
        }
    }
}

/// <summary>Where the system keeps a program's secrets, enciphered for this user: one text for each program.</summary>
abstract class Vault
{
    /// <summary>Whoever looks into the system's list of secrets finds the text under this name.</summary>
    protected static string Name => System.Reflection.Assembly.GetEntryAssembly()?.GetName().Name ?? "Game";

    /// <summary>Null when there is none, or nobody who would know.</summary>
    /// <exception cref="ClosedException">it may be there, but the user has to open it first, or the system is not ready</exception>
    public abstract string? Read();

    /// <returns>whether it is kept there now</returns>
    public abstract bool TryWrite(string text);
}

sealed class ClosedException(string why = "the system's keyring is locked") : IOException(why);
