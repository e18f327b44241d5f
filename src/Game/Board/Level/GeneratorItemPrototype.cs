namespace Lirra.Game;

/// <summary>The older form of a generation rule, kept with the level and turned into rules by <see cref="LevelProfile.RefreshLevel"/>.</summary>
public class GeneratorItemPrototype
{
    public string? name;
    public int target;
    public int prob;
    public List<Portion> portions = [];

    public sealed class Portion
    {
        public int min = -1;
        public int max = -1;
        public int prob = 100;
    }
}

public sealed class ChipItem : GeneratorItemPrototype;

public sealed class WearItem : GeneratorItemPrototype;
