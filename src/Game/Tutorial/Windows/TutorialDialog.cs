namespace Lirra.Game;

/// <summary>A sentence of a lesson and its place over the board.</summary>
/// <param name="text">its key</param>
/// <param name="offset">in units of the interface, or in slots</param>
/// <param name="hasButton">it waits to be answered and keeps the pointer from what lies behind</param>
public sealed record TutorialDialog(string text, TutorialDialog.Align align, Vector2 offset, bool offsetBySlots, bool hasButton)
{
    public enum Align
    {
        Center = 0,
        Top = 1,
        Bottom = 2,
        Right = 3,
        Left = 4,
        TopRight = 5,
        TopLeft = 6,
        BottomRight = 7,
        BottomLeft = 8,
    }
}
