using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Lirra.Runtime;

/// <summary>
/// Secrets by name that stay from run to run and are for nobody but this user of the machine: the file is theirs alone, and Windows
/// enciphers it for them.
/// </summary>
public static class Keyring
{
    static string File => Path.Combine(Folders.Data, "keyring.json");

    /// <summary>Empty when there is none of that name.</summary>
    public static string Get(string key) => Read().GetValueOrDefault(key, "");

    /// <summary>Has all of them on the disk when it returns.</summary>
    /// <exception cref="IOException">they can't be kept</exception>
    public static void Set(params ReadOnlySpan<(string Key, string Value)> secrets)
    {
        var all = Read();
        foreach (var (key, value) in secrets)
            all[key] = value;
        var bytes = JsonSerializer.SerializeToUtf8Bytes(all);
        SafeFile.Write(File, OperatingSystem.IsWindows() ? ProtectedData.Protect(bytes, null, DataProtectionScope.CurrentUser) : bytes, File + ".old");
    }

    static Dictionary<string, string> Read() => Read(File) ?? Read(File + ".old") ?? [];

    static Dictionary<string, string>? Read(string file)
    {
        try
        {
            if (SafeFile.Read(file) is not { } bytes)
                return null;
            if (OperatingSystem.IsWindows())
                bytes = ProtectedData.Unprotect(bytes, null, DataProtectionScope.CurrentUser);
            return JsonSerializer.Deserialize<Dictionary<string, string>>(Encoding.UTF8.GetString(bytes));
        }
        catch (Exception error) when (error is JsonException or CryptographicException or InvalidDataException)
        {
            Log.Warning($"{file} is damaged: {error.GetType().Name}");      // the message might quote it
            return null;
        }
    }
}
