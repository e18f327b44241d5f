namespace Lirra.Runtime;

/// <summary>Where a glyph's picture lies in the letter sheet.</summary>
/// <param name="Low">the picture's lower left corner from the glyph's left end on the baseline, in font units, y upwards</param>
sealed record LetterPicture(Vector2 Low, Vector2 Size, Vector2 UvLow, Vector2 UvHigh);
