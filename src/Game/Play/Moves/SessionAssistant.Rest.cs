namespace Lirra.Game;

// Whether the board is at rest: the one test on which nearly every routine of a level waits.
public sealed partial class SessionAssistant
{
    const WaitCondition AllConditions = (WaitCondition)1023;

    /// <summary>A level is being played and its board is at rest.</summary>
    public bool CanIWait() => CanIWaitExclude(WaitCondition.None);

    /// <summary>The same, with some conditions left out.</summary>
    public bool CanIWaitExclude(WaitCondition excludingConditionsFlags)
    {
        if (!isPlaying)
            return false;
        var asked = excludingConditionsFlags ^ AllConditions;
        if (Asks(WaitCondition.ChipBusyListCount) && Chip.busyList.Count != 0
            || Asks(WaitCondition.ObjectFlyingCount) && objectFlyingCount != 0
            || Asks(WaitCondition.GameCameraNotAnimating) && GameCamera.main is { IsAnimating: true }
            || Asks(WaitCondition.NotSwaping) && swaping)
            return false;
        foreach (var mechanic in BoardMechanics.All)
            if (mechanic.IsBusy is { } isBusy && (mechanic.BusyAs == WaitCondition.None || Asks(mechanic.BusyAs)) && isBusy())
                return false;
        return true;

        bool Asks(WaitCondition condition) => (asked & condition) != 0;
    }

    /// <summary>For whoever is about to move pieces: the player may have begun a move in the last frame of the wait.</summary>
    /// <param name="delay">seconds for which the board has rested</param>
    public IEnumerator WaitForRest(float delay)
    {
        do
            yield return Utils.WaitFor(CanPiecesMove, delay);
        while (!CanPiecesMove());
    }

    /// <summary>At rest, and nothing goes away from under the cat while he strikes.</summary>
    internal bool CanPiecesMove() => CanPiecesMoveExclude(WaitCondition.None);

    /// <summary>The same, with some conditions left out.</summary>
    internal bool CanPiecesMoveExclude(WaitCondition conditions) => CanIWaitExclude(conditions) && !MUBoosterCheshire.IsStriking;
}
