namespace Lirra.Game;

/// <summary>
/// Finds the matches on the board, and the moves that would make some. It leaves the board as it was. A slot's match is a line
/// of at least three through it, or one or more squares of four around it.
/// </summary>
public static partial class MatchAnalizator
{
    /// <summary>All matches of the board, seen from each of their slots; which of them count is for others to decide.</summary>
    public static List<Solution> FindSolutions() => FindSolutions(rated: true);

    /// <param name="rated">work out what each match is worth; it takes longer than finding it</param>
    internal static List<Solution> FindSolutions(bool rated)
    {
        var found = new List<Solution>();
        MatchGrid.Forget();
        using var survey = Potential.Survey();
        foreach (var slot in Slot.all.Values)
        {
            var cell = MatchGrid.IndexOf(slot);
            if (Line(cell, rated) is { } line)
                found.Add(line);
            if (Square(cell, rated) is { } square)
                found.Add(square);
        }
        return found;
    }

    /// <summary>The line through a slot, or the special piece in it if it has just been moved or tapped.</summary>
    public static Solution? MatchAnaliz(Slot slot)
    {
        MatchGrid.Forget();
        return Line(MatchGrid.IndexOf(slot), rated: true);
    }

    /// <summary>The squares around a slot, together.</summary>
    public static Solution? MatchSquareAnaliz(Slot slot)
    {
        MatchGrid.Forget();
        return Square(MatchGrid.IndexOf(slot), rated: true);
    }

    static bool IsCentre(in MatchGrid.Cell cell) => cell.Color != MatchGrid.None && cell.Open && !cell.Busy;

    static Solution? Line(int centre, bool rated)
    {
        ref var cell = ref MatchGrid.At(centre);
        if (!IsCentre(cell))
            return null;
        return cell.Color switch
        {
            Chip.universalColorId => BestColor(centre, lines: true, rated),
            Chip.boosterId => Moved(cell.Chip!, rated),
            var color => Line(centre, color, rated),
        };
    }

    static Solution? Line(int centre, int color, bool rated)
    {
        var up = MatchGrid.Up;
        var top = Run(centre, up, color);
        var bottom = Run(centre, -up, color);
        var right = Run(centre, 1, color);
        var left = Run(centre, -1, color);
        return MakeLine(centre, top, bottom, right, left, rated);
    }

    static int Run(int centre, int step, int color)
    {
        var length = 0;
        while (MatchGrid.At(centre + step * (length + 1)).Fits(color))
            length++;
        return length;
    }

    static Solution? MakeLine(int centre, int top, int bottom, int right, int left, bool rated)
    {
        var (h, v) = (right + left >= 2, top + bottom >= 2);
        if (!h && !v)
            return null;
        var found = new Solution { h = h, v = v };
        found.chips.Add(MatchGrid.At(centre).Chip!);
        if (h)
        {
            AddRun(found.chips, centre, 1, right);
            AddRun(found.chips, centre, -1, left);
            found.count_H = right + left + 1;
        }
        if (v)
        {
            AddRun(found.chips, centre, MatchGrid.Up, top);
            AddRun(found.chips, centre, -MatchGrid.Up, bottom);
            found.count_V = top + bottom + 1;
        }
        return Finish(found, rated);
    }

    static void AddRun(List<Chip> chips, int centre, int step, int length)
    {
        for (var i = 1; i <= length; i++)
            chips.Add(MatchGrid.At(centre + step * i).Chip!);
    }

    /// <summary>A special piece counts only in the move that moved or tapped it.</summary>
    static Solution? Moved(Chip chip, bool rated)
    {
        if (chip.swapInfo.swapFrom is not { } from)
            return null;
        var found = new Solution { chips = [chip], jamType = JamOfTurn(from) };
        Place(found, chip);
        if (rated)
            found.potential = Potential.GetFromArea(chip.GetDangeredArea([], CrushingType.Crushing));
        return found;
    }

    /// <summary>The slot's jam if it is that of the side whose turn it is.</summary>
    static string JamOfTurn(Slot slot)
        => slot.jam is { } jam && jam.type == (AiAssistant.main is not { playerTurn: false } ? "Jam A" : "Jam B") ? jam.type : "";

    /// <summary>A piece of all colours takes the one that is worth most.</summary>
    static Solution? BestColor(int centre, bool lines, bool rated)
    {
        Solution? best = null;
        var chip = MatchGrid.At(centre).Chip!;
        for (var color = 0; color < Chip.chipTypes.Length; color++)
        {
            chip.id = MatchGrid.At(centre).Color = color;
            if (lines)
                Take(Line(centre, color, rated));
            Take(Square(centre, color, rated));
        }
        chip.id = MatchGrid.At(centre).Color = Chip.universalColorId;
        return best;

        void Take(Solution? found)
        {
            if (found != null && (best == null || found.potential > best.potential))
                best = found;
        }
    }

    static Solution? Square(int centre, bool rated)
    {
        ref var cell = ref MatchGrid.At(centre);
        if (!IsCentre(cell) || cell.Color == Chip.boosterId)
            return null;
        return cell.Color == Chip.universalColorId ? BestColor(centre, lines: false, rated) : Square(centre, cell.Color, rated);
    }

    static Solution? Square(int centre, int color, bool rated)
    {
        var up = MatchGrid.Up;
        var top = MatchGrid.At(centre + up).Fits(color);
        var bottom = MatchGrid.At(centre - up).Fits(color);
        if (!top && !bottom)
            return null;
        var right = MatchGrid.At(centre + 1).Fits(color);
        var left = MatchGrid.At(centre - 1).Fits(color);
        if (!right && !left)
            return null;
        Solution? found = null;
        if (top && right && MatchGrid.At(centre + up + 1).Fits(color))
            AddSquare(ref found, centre, centre + up, centre + up + 1, centre + 1);
        if (bottom && left && MatchGrid.At(centre - up - 1).Fits(color))
            AddSquare(ref found, centre, centre - up, centre - up - 1, centre - 1);
        if (right && bottom && MatchGrid.At(centre - up + 1).Fits(color))
            AddSquare(ref found, centre, centre + 1, centre - up + 1, centre - up);
        if (left && top && MatchGrid.At(centre + up - 1).Fits(color))
            AddSquare(ref found, centre, centre - 1, centre + up - 1, centre + up);
        return found == null ? null : Finish(Extend(found, color), rated);
    }

    static void AddSquare(ref Solution? found, int centre, int a, int b, int c)
    {
        found ??= new() { q = true, chips = [MatchGrid.At(centre).Chip!] };
        Add(found.chips, a);
        Add(found.chips, b);
        Add(found.chips, c);

        static void Add(List<Chip> chips, int cell)
        {
            if (MatchGrid.At(cell).Chip is { } chip && !chips.Contains(chip))
                chips.Add(chip);
        }
    }

    /// <summary>Pieces of the colour that touch a square burst with it, also where the slot itself lets nothing match.</summary>
    static Solution Extend(Solution square, int color)
    {
        var own = square.chips.Count;
        for (var i = 0; i < own; i++)
        {
            var at = MatchGrid.IndexOf(square.chips[i].slot!);
            foreach (var next in (ReadOnlySpan<int>)[at + MatchGrid.Up, at - MatchGrid.Up, at + 1, at - 1])
            {
                ref var cell = ref MatchGrid.At(next);
                if ((cell.Color == color || cell.Color == Chip.universalColorId) && !cell.Busy && square.chips.IndexOf(cell.Chip!, 0, own) < 0)
                    square.chips.Add(cell.Chip!);
            }
        }
        return square;
    }

    static Solution Finish(Solution found, bool rated)
    {
        Place(found, found.chips[0]);
        if (!rated)
            return found;
        var area = new List<Slot>(found.count * 3);
        foreach (var chip in found.chips)
            area = chip.GetDangeredArea(area, CrushingType.Matching);
        found.potential = Potential.GetFromArea(area) + Potential.GetFromCombination(found.GetCombinations());
        return found;
    }

    static void Place(Solution found, Chip centre)
    {
        found.count = found.chips.Count;
        found.x = centre.slot!.x;
        found.y = centre.slot!.y;
        found.chipColorId = centre.id;
    }
}
