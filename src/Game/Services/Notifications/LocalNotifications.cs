namespace Lirra.Game;

/// <summary>Messages that the device shows while the game is closed.</summary>
public static class LocalNotifications
{
    const string Key = "NotificationsDisabled";

    /// <summary>The player's choice.</summary>
    public static bool IsEnabled
    {
        get => Preferences.GetInt(Key) == 0;
        set => Preferences.SetInt(Key, value ? 0 : 1);
    }
}
