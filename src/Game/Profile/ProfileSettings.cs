namespace Lirra.Game;

/// <summary>What assets/settings/profile.xml says about saving.</summary>
static class ProfileSettings
{
    static Markup? settings;

    static Markup Settings => settings ??= Markup.Load(Path.Combine(Assets.Root, "settings", "profile.xml"), "assets/settings/profile.xml");

    /// <summary>Enciphers files and cloud saves: who changes it can't read the old ones.</summary>
    public static string Password => Settings["password"] ?? throw new AssetException(Settings, "the profile needs a password");
}
