namespace Lirra.Runtime;

/// <summary>When a reference value passes against what earlier masks left at a pixel. The numbers are those of "_StencilComp".</summary>
public enum Comparison { Never = 1, Less = 2, Equal = 3, LessOrEqual = 4, Greater = 5, NotEqual = 6, GreaterOrEqual = 7, Always = 8 }

/// <summary>How a material meets the stencil. Both sides go through the read mask before the comparison.</summary>
/// <param name="Reference">the value compared, and left behind by materials that draw a mask</param>
/// <param name="ColorMask">15 draws all channels, 0 none</param>
public readonly record struct Stencil(int Reference, Comparison Comparison, int ReadMask, int ColorMask)
{
    /// <summary>Draws everywhere.</summary>
    public static readonly Stencil None = new(0, Comparison.Always, 255, 15);
}
