namespace Lirra.Game;

public enum SafeType { None = 0, PiggyBank = 1 }

/// <summary>One of the savings.</summary>
public static class Safe
{
    public enum State { Inactive = 0, Active = 1 }
}
