namespace Lirra.Game;

/// <summary>Things to collect for the characters of the map.</summary>
public sealed class Quests : IMechanic;
