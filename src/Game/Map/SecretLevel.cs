namespace Lirra.Game;

/// <summary>The level of a hidden place.</summary>
public static class SecretLevel
{
    /// <summary>What it is called wherever a level's number would stand.</summary>
    public static LocalizedString titleString;
}
