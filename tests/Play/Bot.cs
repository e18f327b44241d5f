namespace Lirra.Tests.Play;

/// <summary>
/// A player with one finger: looks at the board, presses, swipes and lets go. It never calls the game to act, so that whatever
/// stops a person stops it too.
/// </summary>
/// <param name="care">share of its moves that are the best one; the others are any that it sees</param>
/// <param name="lookTime">frames that it looks at a board at rest before it acts; a level moves on to its next part in such moments</param>
public sealed class Bot(float care = 1, int lookTime = 6)
{
    readonly Hand hand = new();
    readonly Pupil pupil = new();

    /// <summary>Frames for which the level has not let it act, or has.</summary>
    int waiting, looking;

    public int Moves { get; private set; }

    static SessionAssistant Session => SessionAssistant.main;

    public static bool CanAct => Session is { State: SessionAssistant.SessionState.Interaction, interaction: true, MovesCount: > 0, reachedTheTarget: false, needNextField: false }
        && Session.CanIWait() && CPanel.uiAnimation == 0;

    /// <summary>Does its part of one frame.</summary>
    /// <returns>false when the board has given it nothing to do for too long</returns>
    public bool Act()
    {
        if (Game.Tutorial.IsActive())
        {
            pupil.Act();
            return ++waiting < 60 * 30;
        }
        if (hand.GoOn())
            return true;
        looking = CanAct ? looking + 1 : 0;
        if (looking < lookTime)
            return ++waiting < 60 * 30;
        if (GameObject.Find("HintUI") != null)          // it may lie over the board, and stays until a tap beside it
        {
            hand.Tap(Vector2.Zero);
            return ++waiting < 60 * 30;
        }
        if (ChooseMove() is not { } move)
            return ++waiting < 60 * 30;
        waiting = looking = 0;
        Moves++;
        var from = Hand.PixelOf(Slot.GetSlot(move.from!.Value)!);
        if (move.InSinglePlace)
        {
            hand.Tap(from);
            hand.Tap(from);
        }
        else
            hand.Swipe(from, Hand.PixelOf(Slot.GetSlot(move.to!.Value)!));
        return true;
    }

    Move? ChooseMove() => care == 1 || Dice.Range(0f, 1f) < care
        ? LevelProfileUtils.Current!.HasTarget(FieldTarget.Duel) ? FindBestSpread() : FindStepToExit() ?? Session.GetBestMove()
        : Collections.GetRandom(MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: false));

    /// <summary>Sugar that no fall leads to an exit is swapped towards one.</summary>
    static Move? FindStepToExit()
    {
        Chip[] stranded = [.. Slot.all.Values.Select(static slot => slot.chip).OfType<Chip>()
            .Where(static chip => chip.logic is SugarChip sugar && chip.slot is { visible: true } slot && !LeadsOut(sugar, slot))];
        return stranded.Length == 0 ? null : MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: false)
            .Where(static move => !move.InSinglePlace)
            .Select(move => (move, gain: stranded.Max(chip => Gain(chip, move))))
            .Where(static step => step.gain > 0).OrderByDescending(static step => step.gain).ThenByDescending(static step => step.move.potencial)
            .Select(static step => step.move).FirstOrDefault();

        static bool LeadsOut(SugarChip sugar, Slot slot)
        {
            sugar.fallingPath.GetGravitySlots(slot, out var found);
            return found;
        }

        static int Gain(Chip chip, Move move)
        {
            var to = chip.slot!.coord == move.from ? move.to : chip.slot.coord == move.to ? move.from : null;
            if (to == null || Slot.GetSlot(to.Value) is not { } next)
                return 0;
            var sugar = (SugarChip)chip.logic;
            return LeadsOut(sugar, next) ? 100 : Distance(sugar, chip.slot) - Distance(sugar, next);
        }

        static int Distance(SugarChip sugar, Slot slot)
            => Slot.all.Values.Where(exit => exit.dropSlot?.CanDropType(sugar.type.ToString()) == true).Select(exit => Math.Abs(exit.x - slot.x)).DefaultIfEmpty(0).Min();
    }

    /// <summary>In a duel the largest patch of new jam counts, and hers is worth double.</summary>
    static Move? FindBestSpread()
    {
        return MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: false).OrderByDescending(Spread).ThenByDescending(static move => move.potencial).FirstOrDefault();

        static int Spread(Move move)
        {
            move.AnalizSwap();
            var area = new List<Slot>();
            foreach (var chip in move.solution!.chips)
                area = chip.GetDangeredArea(area, CrushingType.Crushing);
            move.UnAnalizSwap();
            var (own, hers) = (area.Count(static slot => slot.jam?.type == "Jam A"), area.Count(static slot => slot.jam?.type == "Jam B"));
            return own > 0 ? area.Count - own + hers : -hers;
        }
    }
}
