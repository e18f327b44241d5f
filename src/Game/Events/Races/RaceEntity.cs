namespace Lirra.Game;

/// <summary>
/// A race and its standings. The rivals are as far as they would have come in the time that the player has spent on the race's levels:
/// who plays quickly is ahead, who rests loses nothing.
/// </summary>
public sealed class RaceEntity(RaceSettings settings)
{
    /// <param name="place">the first is 1</param>
    /// <param name="progress">levels done</param>
    public record struct PlacementData(int place, int progress);

    public readonly RaceSettings settings = settings;

    readonly List<ParticipantInfo> _participantsSettings = [];
    readonly OrderedDictionary<ParticipantInfo, PlacementData> _placements = [];
    RaceFinish? _finishSign;

    /// <summary>The player first.</summary>
    public IReadOnlyList<ParticipantInfo> ParticipantsData => _participantsSettings;

    public ParticipantInfo PlayerInfo => _participantsSettings[0];
    public IReadOnlyDictionary<ParticipantInfo, PlacementData> Placements => _placements;
    public PlacementData PlayerPlacements => _placements.GetAt(0).Value;

    public UserProfile.EpisodeRaceData RaceProfile => ProfileAssistant.main.local_profile.GetEpisodeRaceData(settings.Guid);

    public EpisodeRaces.RaceState State
    {
        get => RaceProfile.state;
        set => RaceProfile.state = value;
    }

    /// <summary>Levels of the race that the player has won.</summary>
    public int Progress => (int)ProfileAssistant.main.local_profile.CurrentLevel - settings.startLevel;

    public void AddParticipant(ParticipantInfo participant) => _participantsSettings.Add(participant);

    public void RecordLevelTime(long timeSpent)
    {
        PlayerInfo.levelsTime.Add(timeSpent);
        RaceProfile.PlayerData.timeData.Add(timeSpent);
    }

    public void Refresh()
    {
        _placements.Clear();
        var spent = TimeOfPlayersLevels(PlayerInfo);
        foreach (var participant in _participantsSettings)
            _placements.Add(participant, new(0, LevelsWithin(spent, participant.levelsTime)));
        var place = 0;
        foreach (var participant in _participantsSettings.OrderByDescending(one => _placements[one].progress).ThenBy(TimeOfPlayersLevels).ToArray())
            _placements[participant] = _placements[participant] with { place = ++place };
    }

    /// <summary>For as many levels as the player has won.</summary>
    long TimeOfPlayersLevels(ParticipantInfo participant) => participant.levelsTime.Take(Progress).Sum();

    static int LevelsWithin(long time, List<long> levels)
    {
        var count = 0;
        while (count < levels.Count && (time -= levels[count]) >= 0)
            count++;
        return count;
    }

    /// <summary>The player is there, or there are no cakes left for the first three.</summary>
    public bool CanBeFinished()
        => Progress >= settings.Duration || _placements.Count(one => one.Key != PlayerInfo && one.Value.progress == settings.Duration) > 2;

    ParticipantInfo? Find(string participantId) => _participantsSettings.Find(one => one.id == participantId);

    public int GetPlace(string participantId) => Find(participantId) is { } one ? _placements[one].place : 0;

    /// <summary>1 at the finish.</summary>
    public float GetProgress(string participantId) => Find(participantId) is { } one ? _placements[one].progress / (float)settings.Duration : 0;

    public ParticipantInfo? GetParticipantByPlace(int place) => _participantsSettings.Find(one => _placements[one].place == place);

    /// <summary>For the player's place.</summary>
    public RaceReward? GetReward() => settings.GetReward(_placements[PlayerInfo].place);

    // The finish on the map

    public void SpawnFinishSign(GameObject parent)
    {
        if (_finishSign.Exists() || MechanicsAssistant.main.episodeRaces.finishSign is not { } template)
            return;
        var sign = template.Copy(parent);
        sign.LocalPosition = new(settings.finishSignOffset, 0);
        _finishSign = sign.Get<RaceFinish>();
    }

    public void DestroyFinishSign() => _finishSign.OrNone()?.DestroySign();
}
