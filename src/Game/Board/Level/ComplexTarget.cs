namespace Lirra.Game;

/// <summary>A target over a group of kinds, such as any five special pieces.</summary>
public sealed class ComplexTarget
{
    public ComplexTargetType type;
    public int count;
}

public enum ComplexTargetType
{
    Boosters = 0,
    Hats = 1,
    MoveChips = 2,
}
