namespace Lirra.Game;

/// <summary>What ends a level that is not won.</summary>
public enum Limitation
{
    Moves = 0,
    Time = 1,
}
