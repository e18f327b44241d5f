/*
 * Lists the participants of a race, one row each, from the standings that RaceEntity has worked
 * out. SetLeaderboard is the way in and chooses between three paths: a final list ordered by
 * place, a fresh live list, or an update of the rows already there. The remembered race id decides
 * between the last two, and the remembered progress decides whether an update makes a sound.
 * RaceEntity.Refresh must have run after the participants were added, because places and progress
 * are looked up in its placements.
 */
namespace Lirra.Game;

/// <summary>The list of a race. While it runs everybody keeps the row and the medals change; at its end the rows stand by places.</summary>
public sealed class RaceLeaderboard : Component
{
    public GameObject recordPrefab = null!;

    /// <summary>Behind the rows, by turns.</summary>
    public GameObject? bgLightPrefab, bgDarkPrefab, bgGroup;

    /// <summary>Seconds until the player sees what has changed.</summary>
    public float updateDelay = 1;

    public string updateSound = "";

    LeaderboardRecord[] _records = [];
    string _raceId = "";
    /// <summary>
    /// The player's progress when the live list was last filled or updated; only growth beyond it
    /// is worth a sound.
    /// </summary>
    int _progress;

    public void SetLeaderboard(RaceEntity race)
    {
        if (race.State is EpisodeRaces.RaceState.Reward or EpisodeRaces.RaceState.Finished)
            ShowResult(race);
        else if (race.settings.Guid != _raceId)
            ShowNew(race);
        else
        {
            Update(race, updateDelay);
            // Compared before the field is overwritten below. The sound waits for updateDelay, the
            // same time that Update normally gives the rows before they move.
            if (_progress < race.Progress)
                StartRoutine(SoundRoutine());
            _progress = race.Progress;
        }
    }

    void ShowResult(RaceEntity race)
    {
        MakeRows(race);
        // Row 0 takes place 1, row 1 place 2 and so on. A place that nobody holds leaves its row
        // as the prefab made it.
        for (var i = 0; i < _records.Length; i++)
            if (race.GetParticipantByPlace(i + 1) is { } participant)
            {
                Fill(_records[i], participant, i + 1, race.settings, isLive: false);
                _records[i].SetNormalizedProgress(race.GetProgress(participant.id), immediate: true, 0);
            }
        StartRoutine(ShowRoutine());
    }

    void ShowNew(RaceEntity race)
    {
        MakeRows(race);
        // Rows are counted from the settings and participants from the race, so the shorter of the
        // two sets the limit. Live rows keep the participants' order, with the player on top.
        for (var i = 0; i < Math.Min(_records.Length, race.ParticipantsData.Count); i++)
            Fill(_records[i], race.ParticipantsData[i], i + 1, race.settings, isLive: true);
        Update(race, 0);
        AudioAssistant.main.Shot(updateSound);
        _progress = race.Progress;
    }

    void MakeRows(RaceEntity race)
    {
        // The rows may have been destroyed elsewhere, hence OrNone before touching the old object.
        foreach (var old in _records)
            old.OrNone()?.Object.DestroyNow();
        _raceId = race.settings.Guid;
        _records = [.. Enumerable.Range(0, race.settings.participantsCount).Select(_ => recordPrefab.Copy(Object).Get<LeaderboardRecord>()!)];
        bgGroup?.DestroyChilds();
        // Stripes start dark: rows 0, 2 and 4 are dark, 1 and 3 light. A missing prefab just skips
        // its stripes.
        for (var i = 0; i < _records.Length; i++)
            (i % 2 == 1 ? bgLightPrefab : bgDarkPrefab)?.Copy(bgGroup);
    }

    static void Fill(LeaderboardRecord row, ParticipantInfo participant, int place, RaceSettings settings, bool isLive)
    {
        // The trail and the avatar's effects mark the player in a live list only; in the final
        // list nobody has them.
        var isRacing = isLive && participant.IsCurrentPlayer;
        row.SetTrailActive(isRacing);
        row.SetAvatar(participant.avatarPrefab, enableEffects: isRacing);
        row.SetMedal(place);
        row.SetReward(settings.GetReward(place));
    }

    /// <summary>After the first level only the player has moved: places come with the second.</summary>
    void Update(RaceEntity race, float delay)
    {
        // At progress 1 the medals follow the row order, the rivals' bars are left alone and the
        // player's bar moves without delay.
        var hasJustBegun = race.Progress == 1;
        for (var i = 0; i < Math.Min(_records.Length, race.ParticipantsData.Count); i++)
        {
            var (row, participant) = (_records[i], race.ParticipantsData[i]);
            var place = hasJustBegun ? i + 1 : race.GetPlace(participant.id);
            row.SetTrailActive(participant.IsCurrentPlayer);
            row.SetMedal(place);
            row.SetReward(race.settings.GetReward(place));
            if (!hasJustBegun || participant.IsCurrentPlayer)
                row.SetNormalizedProgress(race.GetProgress(participant.id), immediate: false, hasJustBegun ? 0 : delay);
        }
    }

    IEnumerator SoundRoutine()
    {
        yield return Wait.Seconds(updateDelay);
        AudioAssistant.main.Shot(updateSound);
    }

    IEnumerator ShowRoutine()
    {
        // All rows are hidden before the first fades in, otherwise the later ones would be visible
        // while they wait. With five rows the last starts about 0.4 s after the first.
        foreach (var row in _records)
            row.Hide();
        foreach (var row in _records)
        {
            row.FadeIn();
            yield return Wait.Seconds(0.1f);
        }
    }
}
