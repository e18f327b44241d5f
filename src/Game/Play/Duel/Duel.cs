namespace Lirra.Game;

/// <summary>Lets the two sides of a duel take turns: after each move of the player the opponent makes one.</summary>
sealed class Duel(SessionAssistant session)
{
    /// <summary>Seconds for which the board rests before the turn passes.</summary>
    const float Stillness = .5f;

    /// <summary>Seconds of that after which the heads show whose turn comes.</summary>
    const float HerHead = .1f, PlayersHead = .43f;

    /// <summary>Seconds that she waits for a bomb to turn. A finger on it can hold it for ever.</summary>
    const float Patience = 5;

    /// <summary>Seconds in which a praise that the player has earned begins.</summary>
    const float Courtesy = .1f;

    static AiAssistant Opponent => AiAssistant.main;

    /// <summary>Whom the duel's bar shows as the one on turn: a little ahead, as a person looks up before acting.</summary>
    public static bool IsPlayerShown { get; private set; } = true;

    /// <summary>Why the last level was lost, as a text key; empty if no duel decided it.</summary>
    public static string Verdict { get; private set; } = "";

    /// <summary>Nobody plays against the player until a duel begins.</summary>
    public static void Reset()
    {
        Verdict = "";
        IsPlayerShown = true;
        if (Opponent.Exists())
            (Opponent.playerTurn, Opponent.jamAcount, Opponent.jamBcount) = (true, 0, 0);
    }

    bool IsOver => session.targetRoutineIsOver;

    public IEnumerator TurnsRoutine()
    {
        CountJam();
        for (var last_swap = session.swapEvent; !IsOver; last_swap = session.swapEvent)
        {
            while (session.swapEvent <= last_swap && !IsOver)
                yield return null;
            session.Hold(SessionAssistant.Holder.Opponent);
            yield return Rest(HerHead, showPlayer: false);
            if (IsOver)
                break;
            Opponent.playerTurn = false;
            yield return Wait.Seconds(Courtesy);
            while (ComboFeedback.IsAnimating)
                yield return null;
            if (Opponent.FindSmartMove(session._profile!.ai_difficult) is { } move)
                yield return Play(move);
            else
                IsPlayerShown = true;       // she has none, and passes
            Opponent.playerTurn = true;
            session.Release(SessionAssistant.Holder.Opponent);
        }
        Log.Info("AI Complete");
    }

    IEnumerator Play(Move move)
    {
        if (move.crossBomb is { rotation: true } bomb)
        {
            for (var waited = 0f; bomb.Exists() && bomb.rotationState != move.crossBombDirection && !IsOver && waited < Patience; waited += Clock.Delta)
                yield return null;
            bomb.OrNone()?.StopRotation();
        }
        session.MoveByPlayer(move, onlyForMatching: false, byAI: true);
        while (session.swaping)
            yield return null;
        yield return Rest(PlayersHead, showPlayer: true);
    }

    /// <summary>Until the board has been still for long enough.</summary>
    IEnumerator Rest(float headAt, bool showPlayer)
    {
        for (var held = 0f; held <= Stillness;)
        {
            held = session.CanIWait() || IsOver ? held + Clock.Delta : 0;
            if (held > headAt)
                IsPlayerShown = showPlayer || session.reachedTheTarget;
            yield return null;
        }
    }

    /// <summary>Slots that the match itself would win for the player; less than 0 when it spreads no jam of the player's.</summary>
    public static int CountGain(Move move)
    {
        move.AnalizSwap();
        var solution = move.solution!;
        var gain = solution.FindJam() switch
        {
            Jam.Player => solution.chips.Count(static chip => Jam.GetType(chip.slot) != Jam.Player),
            Jam.Opponent => -2,
            _ => -1,
        };
        move.UnAnalizSwap();
        return gain;
    }

    /// <summary>A duel is about the slots in jam: enough of them and more than the other side. Who has none left loses all.</summary>
    public static bool IsWon()
    {
        var (player, opponent) = (Opponent.jamAcount, Opponent.jamBcount);
        if (opponent == 0)
            Jam.JamAll(Jam.Player);
        else if (player == 0)
            Jam.JamAll(Jam.Opponent);
        var session = SessionAssistant.main;
        return session.CanIWait() && (opponent == 0 || opponent < player && player >= session._profile!.duelWinJamsCount);
    }

    public static bool IsLost()
    {
        var session = SessionAssistant.main;
        return session.CanIWait() && (session.MovesCount == 0 ? Opponent.jamAcount < Opponent.jamBcount : HasSheEnough);
    }

    static bool HasSheEnough => Opponent.jamAcount == 0 || Opponent.jamBcount >= SessionAssistant.main._profile!.duelWinJamsCount;

    /// <summary>The level is lost; its board is still there.</summary>
    public static void Judge()
    {
        if (SessionAssistant.main.IsTargetActive(FieldTarget.Duel))
            Verdict = HasSheEnough ? "level_lost_duel" : Opponent.jamAcount < Opponent.jamBcount && SessionAssistant.main.MovesCount == 0 ? "level_lost_duel_moves" : "";
    }

    static void CountJam()
    {
        var tiles = Slot.fields.SelectMany(static slots => slots.Values).Select(static slot => slot.OrNone()?.jam?.type).ToList();
        Opponent.jamAcount = tiles.Count(static type => type == Jam.Player);
        Opponent.jamBcount = tiles.Count(static type => type == Jam.Opponent);
    }
}
