namespace Lirra.Game;

/// <summary>What the characters of the map say to each other.</summary>
public sealed class Dialogues : IMechanic;
