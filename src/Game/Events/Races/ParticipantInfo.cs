namespace Lirra.Game;

/// <summary>Somebody in a race.</summary>
public sealed class ParticipantInfo(string id, EpisodeRaces.ParticipantType participantType)
{
    public readonly string id = id;
    public readonly EpisodeRaces.ParticipantType participantType = participantType;

    /// <summary>Ticks for each level, in the order of the levels.</summary>
    public List<long> levelsTime = [];

    public GameObject? avatarPrefab;

    public bool IsCurrentPlayer => id == EpisodeRaces.PLAYER_ID;

    /// <summary>A copy: the list given stays the profile's.</summary>
    public void LoadTimeData(List<long> times) => levelsTime = [.. times];
}
