namespace Lirra.Game;

/// <summary>The player's choice of music and sounds: heard at once and kept for the next start.</summary>
static class Mute
{
    public static void SetMusic(bool muted)
    {
        AudioAssistant.main.MuteMusic(muted);
        Keep("MuteMusic", muted);
    }

    public static void SetSound(bool muted)
    {
        AudioAssistant.main.MuteSound(muted);
        Keep("MuteSound", muted);
    }

    static void Keep(string key, bool muted)
    {
        Preferences.SetInt(key, muted ? 1 : 0);
        Preferences.Save();
    }
}
