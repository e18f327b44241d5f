/*
 * Lists taps and swaps that lead to a match, with what each is worth. FindMoves goes through the
 * slots and hands each candidate to CalculateSolution, which exchanges the two pieces, asks Line
 * and Square about both cells, and puts the pieces back. Pairs of special pieces go to
 * CalculateCombo first, which rates them without exchanging anything. The searches share the
 * static grid and one static trial move, so one must end before another starts.
 */
namespace Lirra.Game;

// The moves that the player could make now. Each is tried on the board itself and taken back at once.
public static partial class MatchAnalizator
{
    /// <summary>
    /// Right and top are enough to meet each pair of neighbours once; the left and bottom ones are
    /// met from the other slot.
    /// </summary>
    static readonly Side[] halfOfSides = [Side.Right, Side.Top];

    /// <param name="onlyFirst">stop as soon as there is one</param>
    /// <param name="allChipsStates">note cross bombs, and try those that turn both ways</param>
    public static List<Move> FindMoves(bool onlyFirst, bool allChipsStates) => FindMoves(onlyFirst, allChipsStates, rated: true);

    /// <summary>Whether the player can do anything at all.</summary>
    internal static bool IsThereAnyMove() => FindMoves(onlyFirst: true, allChipsStates: false, rated: false).Count > 0;

    /// <summary>
    /// With onlyFirst the list can still hold several moves: a pair of special pieces adds both
    /// directions, and the count is looked at only after a Try.
    /// </summary>
    static List<Move> FindMoves(bool onlyFirst, bool allChipsStates, bool rated)
    {
        var moves = new List<Move>();
        MatchGrid.Forget();
        using var survey = Potential.Survey();
        foreach (var slot in Slot.all.Values)
        {
            if (!CanMove(slot))
                continue;
            if (slot.chip is { } tapped && tapped.IsBooster())
            {
                Try(slot, slot, tapped.logic as CrossBomb);
                if (onlyFirst && moves.Count > 0)
                    return moves;
            }
            foreach (var side in halfOfSides)
            {
                if (slot[side] is not { } next || !CanMove(next) || slot.partitions.HasPartition(side, withDestroying: false))
                    continue;
                var (a, b) = (slot.chip, next.chip);
                if (a == null && b == null)
                    continue;
                if (a != null && b != null)
                {
                    // Swapping two pieces of the same colour would change nothing, so there is no
                    // need to try it.
                    if (a.IsColored() && a.id == b.id || IsBlackMix(a.chipType, b.chipType))
                        continue;
                    if (a.IsBooster() && b.IsBooster())
                    {
                        // The direction matters, since the area is worked out from one slot to the
                        // other. If neither direction is worth anything, the pair is still tried
                        // below as an ordinary swap.
                        var there = CalculateCombo(slot, next);
                        var back = CalculateCombo(next, slot);
                        if (there != null)
                            moves.Add(there);
                        if (back != null)
                            moves.Add(back);
                        if (there != null || back != null)
                            continue;
                    }
                }
                // The move starts at a slot that has a piece; the other may be empty.
                var (from, to) = a != null ? (slot, next) : (next, slot);
                Try(from, to, a?.logic as CrossBomb ?? b?.logic as CrossBomb);
                if (onlyFirst && moves.Count > 0)
                    return moves;
            }
        }
        return moves;

        void Try(Slot from, Slot to, CrossBomb? bomb)
        {
            if (!allChipsStates)
                bomb = null;
            Add(from, to, bomb, bomb?.rotationState ?? false);
            if (bomb is not { rotation: true } || onlyFirst && moves.Count > 0)
                return;
            // The bomb is turned for a second trial and then turned back, so that the board stays
            // as it was.
            bomb.rotationState = !bomb.rotationState;
            Add(from, to, bomb, bomb.rotationState);
            bomb.rotationState = !bomb.rotationState;
        }

        void Add(Slot from, Slot to, CrossBomb? bomb, bool direction)
        {
            trial.from = from.coord;
            trial.to = to.coord;
            (trial.solution, trial.potencial) = (null, 0);
            if (!CalculateSolution(trial, from, to, rated))
                return;
            trial.crossBomb = bomb;
            trial.crossBombDirection = bomb != null && direction;
            moves.Add(trial);
            // The list now owns the trial, so the next one needs a new object. A failed trial is
            // used again.
            trial = new();
        }
    }

    static Move trial = new();

    /// <summary>
    /// An empty slot passes too: its missing piece gives null, which is not false.
    /// </summary>
    static bool CanMove(Slot slot) => slot.visible && !slot.holder.IsBlocked(withDestroying: false) && slot.chip?.logic.IsSwappable() != false;

    static bool IsBlackMix(string a, string b)
    {
        foreach (var mix in SessionAssistant.main.blackMixes)
            if (mix.Compare(a, b))
                return true;
        return false;
    }

    /// <summary>Finds the best match that the move makes, and what all its matches are worth together.</summary>
    public static bool CalculateSolution(Move move)
    {
        // Both coordinates must be set, or Value throws; a coordinate without a slot gives false.
        // For a swap, potencial should start at 0, because the matches are added to it.
        MatchGrid.Forget();
        return Slot.GetSlot(move.from!.Value) is { } from && Slot.GetSlot(move.to!.Value) is { } to && CalculateSolution(move, from, to, rated: true);
    }

    static bool CalculateSolution(Move move, Slot from, Slot to, bool rated)
    {
        var (a, b) = (MatchGrid.IndexOf(from), MatchGrid.IndexOf(to));
        move.AnalizSwap(from, to);
        // Only these two cells changed, so only they are read again, here and after the trial is
        // taken back. The rest of the grid stays valid from one trial to the next.
        MatchGrid.Forget(a);
        MatchGrid.Forget(b);
        if (from == to)
        {
            // For a tap, AnalizSwap has marked the piece as moved, without which Line would find
            // nothing for a special piece.
            move.solution = Line(a, rated);
            if (move.solution != null)
                move.potencial = move.solution.potential;
        }
        else
        {
            move.solution = null;
            // All matches add to potencial, but only the best becomes the solution: 300 and 500
            // give 800 and the match of 500. On a tie the first one stays.
            Take(Line(a, rated));
            Take(Square(a, rated));
            Take(Line(b, rated));
            Take(Square(b, rated));
        }
        move.UnAnalizSwap(from, to);
        MatchGrid.Forget(a);
        MatchGrid.Forget(b);
        return move.solution != null;

        void Take(Solution? found)
        {
            if (found == null)
                return;
            move.potencial += found.potential;
            if (move.solution == null || found.potential > move.solution.potential)
                move.solution = found;
        }
    }

    /// <summary>What it is worth to swap one special piece onto another; null for nothing.</summary>
    public static Move? CalculateCombo(Slot from, Slot to)
    {
        if (from.chip is not { } a || to.chip is not { } b)
            return null;
        var move = new Move { from = from.coord, to = to.coord };
        // Pairs with a colour bomb get fixed ranks at the top of int, the others the worth of
        // their area or a formula: 2 replicates would make two ladybirds worth 2 * 400 + 600 =
        // 1400. A pair that is not listed gets -1.
        move.potencial = (a.logic, b.logic) switch
        {
            (ColorBomb, ColorBomb) => int.MaxValue,
            (ColorBomb, Ladybird) or (Ladybird, ColorBomb) => int.MaxValue - 1,
            (ColorBomb, SimpleBomb) or (SimpleBomb, ColorBomb) => int.MaxValue - 2,
            (ColorBomb, CrossBomb) or (CrossBomb, ColorBomb) => int.MaxValue - 3,
            (SimpleBomb, SimpleBomb) => Potential.GetFromArea(SimpleBomb.GetDangeredChipsWithSimpleBomb(from, to)),
            (CrossBomb, CrossBomb) => Potential.GetFromArea(CrossBomb.GetDangeredWithCrossBomb(from, to)),
            (CrossBomb, SimpleBomb) or (SimpleBomb, CrossBomb) => Potential.GetFromArea(CrossBomb.GetDangeredChipsWithSimpleBomb(from, to)),
            (Ladybird, Ladybird) => Ladybird.ladyReplicates * 400 + 600,
            (Ladybird, SimpleBomb) or (SimpleBomb, Ladybird) => Potential.GetFromArea(Ladybird.GetDangeredChipsWithSimpleBomb(from, to)),
            (Ladybird lady, CrossBomb bomb) => RateCarriedBomb(move, lady, bomb, from, to),
            (CrossBomb bomb, Ladybird lady) => RateCarriedBomb(move, lady, bomb, from, to),
            _ => -1,
        };
        // Drops unlisted pairs and also those whose area is worth 0.
        if (move.potencial < 1)
            return null;
        // No match was searched for, so the solution is put together by hand, with its centre
        // where the move ends.
        move.solution = new() { chips = [a, b], count = 2, x = to.x, y = to.y, chipColorId = a.id, jamType = JamOfTurn(from) };
        return move;
    }

    /// <summary>A ladybird that carries a cross bomb: the better way for the bomb to lie.</summary>
    static int RateCarriedBomb(Move move, Ladybird lady, CrossBomb bomb, Slot from, Slot to)
    {
        move.crossBomb = bomb;
        move.crossBombDirection = bomb.rotationState;
        var value = Rate();
        if (bomb.rotation)
        {
            bomb.rotationState = !bomb.rotationState;
            // Only a strictly better value changes the direction: 900 as it lies and 1200 turned
            // gives 1200 and the turned state, while equal values keep the present one.
            if (Rate() is var turned && turned > value)
                (value, move.crossBombDirection) = (turned, bomb.rotationState);
            bomb.rotationState = !bomb.rotationState;
        }
        (lady.seed, lady.seedValue) = ("", 0);
        return value;

        // Writes the bomb's present direction into the ladybird's seed before asking for the area,
        // so it must be called again after each turn. The caller clears the seed at the end.
        int Rate()
        {
            (lady.seed, lady.seedValue) = ("CrossBomb", bomb.rotationState ? 1 : 0);
            return Potential.GetFromArea(Ladybird.GetDangeredChipsWithCrossBomb(from, to));
        }
    }
}
