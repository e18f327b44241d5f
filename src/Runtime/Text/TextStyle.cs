namespace Lirra.Runtime;

/// <summary>How letters look.</summary>
public readonly record struct TextStyle(float Size)
{
    /// <summary>Thickness of the lines in thousandths of the size, 90 to 150; 0 chooses by size.</summary>
    public float Weight { get; init; }

    public Color Color { get; init; } = Color.White;

    /// <summary>Colour of the rim around the letters; clear draws none.</summary>
    public Color Outline { get; init; } = Color.Clear;

    /// <summary>Colour of the shadow that falls below the rim; clear draws none.</summary>
    public Color Shadow { get; init; } = Color.Clear;

    /// <summary>From line to line, as a share of the usual distance.</summary>
    public float LineHeight { get; init; } = 1;
}
