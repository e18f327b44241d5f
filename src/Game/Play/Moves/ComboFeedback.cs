namespace Lirra.Game;

/// <summary>Praises a move that made many matches.</summary>
public sealed class ComboFeedback : Component
{
    /// <summary>No praise before the player has reached this level.</summary>
    public int minLevelNumber;

    public static bool IsAnimating { get; private set; }

    protected override void OnDisable() => IsAnimating = false;

    /// <summary>One word of praise and what it takes.</summary>
    public sealed class Feedback
    {
        public LocalizedString text = new();
        public string audioClipName = "";

        /// <summary>Matches of one move.</summary>
        public int combo = 3;
    }
}
