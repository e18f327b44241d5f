namespace Lirra.Game;

/// <summary>Tells what a new version of the game brings.</summary>
public sealed class AppUpdates : IMechanic;
