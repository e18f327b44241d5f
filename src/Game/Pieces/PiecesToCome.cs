namespace Lirra.Game;

// Kinds of pieces that levels can name but that no template makes yet. The board asks for them by type and finds none.

public abstract class SurpriseHat : Component;
public abstract class CookieChip : Component;
public abstract class WatchChip : Component;

public sealed partial class SessionAssistant
{
    /// <summary>Turns the watches' faces after each move.</summary>
    static IEnumerator WatchChipChangeActiveSide() { yield break; }
}

/// <summary>Lights lanterns.</summary>
public abstract class Spark : Component;

/// <summary>To be brought down to an exit.</summary>
public abstract class SugarChip : Component
{
    public enum SugarType { Sugar = 0, Sugar2 = 1, Sugar3 = 2, Oyster = 3 }

    public SugarType type;

    public abstract FallingPath fallingPath { get; }

    public static bool IsSugarInTarget(LevelProfile level)
        => (level.targets & (FieldTarget.Sugar | FieldTarget.Sugar2 | FieldTarget.Sugar3 | FieldTarget.Oyster)) != 0;

    public static IEnumerator SugarsEffectOnField() { yield break; }
}

public abstract class CoffeeCupChip : Component
{
    public abstract FallingPath fallingPath { get; }
}
