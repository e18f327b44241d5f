namespace Lirra.Game;

/// <summary>What bombs and ladybirds have in common: others tell them from plain pieces by it.</summary>
public abstract class IBomb : Component;
