namespace Lirra.Game;

/// <summary>The cup in which things float down the river.</summary>
public sealed class RiverCup : Component;
