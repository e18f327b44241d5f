namespace Lirra.Game;

// Moves on the board, whoever makes them. How a swap goes says Swaps.
public sealed partial class SessionAssistant
{
    /// <summary>Plays a move that code has chosen.</summary>
    public void MoveByPlayer(Move move, bool onlyForMatching, bool byAI)
    {
        Hint.ResetHint();
        if (move.from is not { } from || Slot.GetSlot(from) is not { } slot)
            return;
        if (move.to is not { } to || to == from)
            TouchByPlayer(slot.chip, byAI);
        else if (Utils.DirectionToSide(to - from) is var side and not Side.Null)
            SwipeByPlayer(slot, side, onlyForMatching, byAI);
    }

    /// <summary>Exchanges two pieces at once; they stay where they are drawn.</summary>
    public void Swap(Chip? a, Chip? b)
    {
        Hint.ResetHint();
        if (!a.Exists() || !b.Exists() || a == b || a.slot is not { } slotA || b.slot is not { } slotB
            || slotA.holder.IsBlocked(withDestroying: false) || slotB.holder.IsBlocked(withDestroying: false))
            return;
        Stamp(a, b);
        slotB.chip = a;
        slotA.chip = b;
    }

    /// <summary>Notes that both have moved now.</summary>
    internal void Stamp(Chip a, Chip b)
    {
        a.movementID = GetMovementID();
        b.movementID = GetMovementID();
    }

    /// <summary>Lets two special pieces that have changed places do together what their mix says.</summary>
    public void MixChips(Chip a, Chip b)
    {
        if (Mix.FindMix(a.chipType, b.chipType) is not { } mix)
            return;
        if (a.chipType != mix.pair.a && b.chipType != mix.pair.a)
        {
            Log.Error("It can't be mixed, because there is no target chip");
            return;
        }
        var (target, partner) = a.chipType == mix.pair.a ? (a, b) : (b, a);
        a.belongsToSolutionId = b.belongsToSolutionId = Solution.NextId();
        EventCounter();
        partner.CrushAllWear();
        target.CrushAllWear();
        target.jamType = Jam.GetType(target.slot, partner.slot);
        if (!target.Object.Send(mix.function, partner))
            Log.Error($"{target}: there is no mix '{mix.function}'");
        CountMix(target.chipType, partner.chipType);
    }

    void CountMix(string target, string partner)
    {
        if (LevelRecord is not { } record)
            return;
        switch (target, partner)
        {
            case ("SimpleBomb", "SimpleBomb"): record.combo_bomb++; break;
            case ("CrossBomb", "CrossBomb"): record.combo_crossbomb++; break;
            case ("ColorBomb", "ColorBomb"): record.combo_colorbomb++; break;
            case ("Ladybird", "Ladybird"): record.combo_petard++; break;
            case ("ColorBomb", "CrossBomb"): record.combo_colorbomb_crossbomb++; break;
            case ("ColorBomb", "SimpleBomb"): record.combo_colorbomb_bomb++; break;
            case ("ColorBomb", "Ladybird"): record.combo_colorbomb_petard++; break;
            case ("CrossBomb", "SimpleBomb"): record.combo_crossbomb_bomb++; break;
            case ("Ladybird", "CrossBomb"): record.combo_petard_crossbomb++; break;
            case ("Ladybird", "SimpleBomb"): record.combo_petard_bomb++; break;
        }
    }

    /// <summary>After each move that took effect, once all has come to rest, the mechanics answer it: foams and fogs grow.</summary>
    public IEnumerator AfterSwapRoutine()
    {
        var last = swapEvent;
        yield return Wait.Seconds(1);
        while (true)
        {
            yield return Utils.WaitFor(() => swapEvent > last, .1f);
            yield return Utils.WaitForAndReturnImmediately(CanPiecesMove, .1f);
            last = swapEvent;
            foreach (var mechanic in BoardMechanics.All)
                mechanic.AfterSwap?.Invoke(swapEvent);
        }
    }
}
