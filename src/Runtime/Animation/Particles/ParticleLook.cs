namespace Lirra.Runtime;

/// <summary>How a particle turns and changes while it flies.</summary>
public enum ParticleMotion
{
    /// <summary>Turns as it was thrown.</summary>
    Tumble,

    /// <summary>Keeps the way its picture stands.</summary>
    Upright,

    /// <summary>Turns clockwise, half round a second.</summary>
    Whirl,

    /// <summary>The picture's lower end points where it flies.</summary>
    Lead,

    /// <summary>Swings by 15° to both sides.</summary>
    Sway,

    /// <summary>Shows its front and back in turn.</summary>
    Flutter,

    /// <summary>The picture's right end points where its thrower flies.</summary>
    Follow,
}

/// <summary>A kind of particle: its pictures and its nature.</summary>
/// <param name="Sprites">one, or several thrown mixed</param>
/// <param name="IsLight">adds to what lies behind and fades from the start; matter covers it and fades in its last third</param>
/// <param name="IsBehind">lies below the pieces</param>
/// <param name="Colors">taken in turn by parts that name no colour; empty: as the pictures are</param>
/// <param name="Shrinks">goes by growing smaller, not by fading</param>
public sealed record ParticleLook(string Name, Sprite[] Sprites, Color[] Colors, ParticleMotion Motion, bool IsLight, bool IsBehind, bool Shrinks);
