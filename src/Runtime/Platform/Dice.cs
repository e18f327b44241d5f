namespace Lirra.Runtime;

/// <summary>The random numbers of the whole program.</summary>
public static class Dice
{
    static Random source = new();

    /// <summary>From now on the same numbers for the same seed.</summary>
    public static void Seed(int seed) => source = new(seed);

    /// <summary>0 to 1, both included.</summary>
    public static float Value => source.Next(1 << 24) / (float)((1 << 24) - 1);

    /// <summary>Both ends included.</summary>
    public static float Range(float min, float max) => min + (max - min) * Value;

    /// <summary>The upper end is excluded; an empty range gives the lower.</summary>
    public static int Range(int min, int max) => max > min ? (int)source.NextInt64(min, max) : min;
}
