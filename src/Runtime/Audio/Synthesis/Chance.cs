namespace Lirra.Runtime.Synthesis;

/// <summary>Random numbers that are the same in every render.</summary>
struct Chance(uint seed)
{
    uint state = (seed + 1) * 2654435769u | 1;

    /// <summary>Evenly between -1 and 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }

    /// <summary>Evenly between 0 and 1.</summary>
    public double Share() => 0.5 + 0.5 * Next();
}
