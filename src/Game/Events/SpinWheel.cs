namespace Lirra.Game;

/// <summary>The wheel of gifts.</summary>
public sealed class SpinWheel : IMechanic;
