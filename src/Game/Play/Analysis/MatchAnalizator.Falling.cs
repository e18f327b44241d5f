/*
 * Looks for the lines and squares around a slot whose piece has landed, without counting pieces
 * that still move. The public methods make MatchGrid read the board anew and pass a cell index to
 * FallLine or FallSquare, which build their results with the helpers that the ordinary search
 * uses. A null result has two meanings, told apart by waiting: no match, or not yet.
 */
namespace Lirra.Game;

// Matches that a piece completes when it lands. While one of their pieces still moves, the answer is to ask again later.
public static partial class MatchAnalizator
{
    /// <param name="waiting">a piece that belongs to a match is still moving: ask again later</param>
    public static List<Solution> FindFallSolutions(Slot slot, out bool waiting)
    {
        var found = new List<Solution>();
        MatchGrid.Forget();
        var cell = MatchGrid.IndexOf(slot);
        if (FallLine(cell, out waiting) is { } line)
        {
            found.Add(line);
            // The line's other pieces are asked too, as another match may cross it there. They
            // also find the line itself again: a row of three at rest is listed three times.
            // Whether they wait is ignored.
            foreach (var chip in line.chips)
                if (chip.slot is { } other && other != slot)
                {
                    var at = MatchGrid.IndexOf(other);
                    if (FallLine(at, out _) is { } crossing)
                        found.Add(crossing);
                    if (FallSquare(at, out _) is { } beside)
                        found.Add(beside);
                }
        }
        // A line that must wait leaves waiting true; otherwise FallSquare sets it anew.
        if (!waiting && FallSquare(cell, out waiting) is { } square)
            found.Add(square);
        return found;
    }

    public static Solution? FallAnaliz(Slot slot, out bool waiting)
    {
        MatchGrid.Forget();
        return FallLine(MatchGrid.IndexOf(slot), out waiting);
    }

    public static Solution? FallSquareAnaliz(Slot slot, out bool waiting)
    {
        MatchGrid.Forget();
        return FallSquare(MatchGrid.IndexOf(slot), out waiting);
    }

    static Solution? FallLine(int centre, out bool waiting)
    {
        waiting = false;
        ref var cell = ref MatchGrid.At(centre);
        if (!IsCentre(cell) || cell.Color == Chip.boosterId)
            return null;
        var (color, up) = (cell.Color, MatchGrid.Up);
        // After a run of -1 the later ones are skipped and pass it on, so left alone tells whether
        // to wait.
        var top = FallRun(centre, up, color);
        var bottom = top < 0 ? -1 : FallRun(centre, -up, color);
        var right = bottom < 0 ? -1 : FallRun(centre, 1, color);
        var left = right < 0 ? -1 : FallRun(centre, -1, color);
        waiting = left < 0;
        return waiting ? null : MakeLine(centre, top, bottom, right, left, rated: true);
    }

    /// <returns>-1 when a piece of the run still moves</returns>
    static int FallRun(int centre, int step, int color)
    {
        for (var length = 0; ; length++)
        {
            ref var cell = ref MatchGrid.At(centre + step * (length + 1));
            if (!cell.Open || cell.Color != color && cell.Color != Chip.universalColorId)
                return length;
            // Colour was tested first, so a moving piece of another colour merely ends the run.
            if (cell.Busy)
                return -1;
        }
    }

    static Solution? FallSquare(int centre, out bool waiting)
    {
        waiting = false;
        ref var cell = ref MatchGrid.At(centre);
        if (!IsCentre(cell) || cell.Color == Chip.boosterId)
            return null;
        var (color, up) = (cell.Color, MatchGrid.Up);
        Solution? found = null;
        // Steps to the other three cells of each square. If Up is 11, the first is 11, 12, 1: top,
        // top right, right.
        foreach (var (a, b, c) in (ReadOnlySpan<(int, int, int)>)[(up, up + 1, 1), (-up, -up - 1, -1), (1, 1 - up, -up), (-1, up - 1, up)])
        {
            if (!Fits(a, ref waiting) || !Fits(b, ref waiting) || !Fits(c, ref waiting))
            {
                // One fitting piece that moves makes the whole search wait, even if another square
                // was already found.
                if (waiting)
                    return null;
                continue;
            }
            AddSquare(ref found, centre, centre + a, centre + b, centre + c);
        }
        return found == null ? null : Finish(Extend(found, color), rated: true);

        bool Fits(int step, ref bool moving)
        {
            ref var near = ref MatchGrid.At(centre + step);
            if (!near.Open || near.Color != color && near.Color != Chip.universalColorId)
                return false;
            moving = near.Busy;
            return !moving;
        }
    }
}
