namespace Lirra.Game;

/// <summary>Races through the levels of an episode.</summary>
public sealed class EpisodeRaces : IMechanic, IService
{
    public enum RaceState { Idle = 0, Active = 1, Reward = 2, Finished = 3 }

    public enum ParticipantType { Bot = 0, Player = 1 }

    public IEnumerator ServiceRoutine()
    {
        yield break;
    }
}
