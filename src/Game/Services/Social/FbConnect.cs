namespace Lirra.Game;

/// <summary>Joins the player's progress with a social account.</summary>
public sealed class FbConnect : IMechanic;
