namespace Lirra.Game;

/// <summary>Races through the levels of an episode.</summary>
public sealed class EpisodeRaces : IMechanic;
