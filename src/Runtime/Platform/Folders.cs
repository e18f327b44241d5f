using System.Reflection;

namespace Lirra.Runtime;

/// <summary>Where the program keeps the player's files. A test sets folders of its own before anything is read.</summary>
public static class Folders
{
    static string? data, cache;

    /// <summary>Somebody has set <see cref="Data"/>.</summary>
    internal static bool IsDataElsewhere { get; private set; }

    /// <summary>The program's name, as part of both paths.</summary>
    static string Program => Assembly.GetEntryAssembly()?.GetName().Name ?? "Game";

    /// <summary>Also when it doesn't exist yet: without it the cache would lie wherever the program was started.</summary>
    static string Home => Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>What must not be lost: the profile and the preferences.</summary>
    public static string Data
    {
        get => data ??= Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), Program);
        set => (data, IsDataElsewhere) = (value, true);
    }

    /// <summary>What can be made or fetched again; the system may clear it.</summary>
    public static string Cache
    {
        get => cache ??= OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } home ? Path.Combine(home, Program)
            : OperatingSystem.IsLinux() ? Path.Combine(Home, ".cache", Program)
            : OperatingSystem.IsMacOS() ? Path.Combine(Home, "Library", "Caches", Program)
            : Path.Combine(Data, "Cache");
        set => cache = value;
    }
}
