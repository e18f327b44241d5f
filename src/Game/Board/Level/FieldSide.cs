namespace Lirra.Game;

/// <summary>A side of the screen or of a field: where fields slide in from, and where a large field is first seen.</summary>
public enum FieldSide
{
    None = 0,
    Center = 1,
    Top = 2,
    Bottom = 3,
    Right = 4,
    Left = 5,
    TopRight = 6,
    TopLeft = 7,
    BottomRight = 8,
    BottomLeft = 9,
}
