namespace Lirra.Game;

// Boosters are not on sale yet: what the level asks of them answers that there is none.

/// <summary>A booster chosen before the level.</summary>
public abstract class SUBoosterBase : Component
{
    /// <summary>Chosen for the level that starts next.</summary>
    public static readonly List<string> bag = [];

    public abstract void Activate(GameObject parent);

    public static void ClearBag() { }
    public static void ClearUsedBoosters() { }
    public static void EquipMissingBoosters() { }
    public static void Generate(GameObject folder) { }
}

/// <summary>A booster being used in the level.</summary>
public abstract class IBoosterLogic : Component
{
    public static IBoosterLogic? current => null;
}

/// <summary>The cat who sweeps a slot.</summary>
public static class MUBoosterCheshire
{
    public static string NextMask { get; set; } = "";
}
