namespace Lirra.Game;

/// <summary>A match on the board, or a special piece that goes off by itself.</summary>
public sealed class Solution
{
    /// <summary>All pieces of the match, and those of its two lines; 0 where there is no line.</summary>
    public int count, count_H, count_V;

    /// <summary>What clearing the match is worth.</summary>
    public int potential;

    public int chipColorId;

    /// <summary>The piece at the centre comes first.</summary>
    public List<Chip> chips = [];

    /// <summary>The centre's slot.</summary>
    public int x, y;

    /// <summary>The match has a vertical line, a horizontal line, a square.</summary>
    public bool v, h, q;

    /// <summary>The jam that it spreads, where that was decided when it was found.</summary>
    public string jamType = "";

    /// <summary>
    /// The last number given to a match in this run of the game. Pieces remember the numbers that hit them; a new piece
    /// remembers the last one before its birth and is spared by all up to it.
    /// </summary>
    public static int MaxId { get; private set; }

    public static int NextId() => ++MaxId;

    /// <summary>Whether the match has the shape that earns this special piece.</summary>
    public bool IsCombination(SessionAssistant.Combinations combination)
    {
        if (combination.square && q || combination.horizontal && h && count_H >= combination.minCount)
            return true;
        return combination.vertical
            && (v && count_V >= combination.minCount || combination.horizontal && h && v && count >= combination.minCount);
    }

    /// <summary>The special piece that the match earns, or null.</summary>
    public SessionAssistant.Combinations? GetCombinations()
    {
        foreach (var combination in SessionAssistant.main.combinations)
            if (IsCombination(combination))
                return combination;
        return null;
    }

    /// <summary>The jam that it spreads over what it clears; empty for none.</summary>
    public string FindJam() => jamType != "" ? jamType : Jam.FindSpread(chips.Select(static chip => chip.slot));

    /// <summary>A copy that shares the list of pieces.</summary>
    public Solution GetClone() => (Solution)MemberwiseClone();
}
