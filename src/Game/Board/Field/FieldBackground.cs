namespace Lirra.Game;

/// <summary>The picture behind the board, which covers the screen whatever its shape.</summary>
public sealed class FieldBackground : Component
{
    /// <summary>Set before a level starts.</summary>
    public static Sprite? background { get; set; }
}
