namespace Lirra.Game;

/// <summary>A path of the level camera over a field larger than its window: the lower left visible slots, in order.</summary>
public sealed class Anchor
{
    public List<int2> path = [];
}
