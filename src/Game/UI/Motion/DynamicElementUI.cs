namespace Lirra.Game;

/// <summary>A piece of interface that makes room for windows: it slides between its own place and one aside.</summary>
public sealed class DynamicElementUI : Component
{
    public enum Mode
    {
        /// <summary>Follows the windows.</summary>
        Auto = 0,

        /// <summary>Stays at its own place.</summary>
        Initial = 1,

        /// <summary>Stays aside.</summary>
        Offset = 2,
    }

    public void SetMode(Mode mode, bool immediate, float delay) { }
}
