/*
 * Scrambles a level's treasures before they are hidden: it draws some of the stored places, marks
 * them on the board inherited from TreasureArea, then moves them about round by round. Treasures
 * of two slots go through MixSmallTreasure, which tracks the owner of each slot and swings or
 * turns the halves. Larger ones go through MoveOne and MovePair, which search for free rectangles.
 * Treasures hold field coordinates while the board counts from startPosition, so each access
 * converts. A move must leave marks and treasures in step, because the next one finds its room by
 * the marks.
 */
namespace Lirra.Game;

public static partial class Treasures
{
    /// <summary>Moves treasures about under their slots; they never overlap and never leave them.</summary>
    internal sealed class TreasureMixer : TreasureArea
    {
        /// <summary>
        /// Origin is the lowest covered slot in board coordinates; orientation 0 lies and 1 stands.
        /// FindRoomAround relies on comparison by value, which a record gives.
        /// </summary>
        readonly record struct Placement(int2 Origin, int Orientation);

        TreasureMixer(int2[] slots, int longSide) : base(slots, int2.zero, longSide, longSide / 2) { }

        /// <summary>
        /// LongSide gives 0 for an unknown kind; the result is then null and Generate places
        /// nothing.
        /// </summary>
        public static TreasureMixer? Create(Kind kind, int2[] slots) => LongSide(kind) is var side && side > 0 ? new(slots, side) : null;

        /// <summary>
        /// The marks stay on the board when the mix ends, so a mixer serves a single call, as in
        /// Generate. With countMix 0 the drawn places come back unmoved.
        /// </summary>
        public TreasurePosition[] MixTreasure(int countTreasure, List<TreasurePosition> maxTreashures, int countMix, float maxTime)
        {
            if (maxDimension == 2)
                return MixSmallTreasure(countTreasure, maxTreashures, countMix, maxTime);
            var start = Now;
            var treasures = Draw(countTreasure, maxTreashures);
            foreach (var treasure in treasures)
                Mark(treasure, Covered);
            for (var step = 0; step < countMix; step++)
            {
                MoveOne(treasures);
                if (treasures.Length >= 2)
                    MovePair(treasures);
                // The clock is read after a round, so one round is made even if maxTime is 0.
                if (IsLate(start, maxTime, step))
                    break;
            }
            return treasures;
        }

        /// <summary>So many of the stored places, chosen by chance.</summary>
        static TreasurePosition[] Draw(int count, List<TreasurePosition> places)
        {
            // Clones, because mixing changes positions in place and the list belongs to the
            // level's group.
            List<TreasurePosition> drawn = [.. places.Select(static place => place.GetClone())];
            // With 5 places and a count of 3, two are taken out; with a count of 5 or more all
            // stay.
            while (drawn.Count > count)
                drawn.RemoveAt(Dice.Range(0, drawn.Count));
            return [.. drawn];
        }

        static bool IsLate(double start, float maxTime, int step)
        {
            if (Now - start <= maxTime)
                return false;
            Log.Info(FormattableString.Invariant($"break by time: {Now} - {start} - {maxTime} - {step}"));
            return true;
        }

        void Mark(TreasurePosition treasure, int value) => Fill(treasure.p0 - startPosition, treasure.p1 - startPosition, value);

        void Place(TreasurePosition treasure, Placement placement)
        {
            var origin = placement.Origin + startPosition;
            // Both corners are covered, hence the - 1: a lying 4 × 2 treasure with its origin at
            // (3, 1) ends at (6, 2).
            treasure.SetNewPosition(origin, origin + new int2(Width(placement.Orientation) - 1, Height(placement.Orientation) - 1));
        }

        /// <summary>Shifts or turns the first treasure, in a random order, that has room to.</summary>
        void MoveOne(TreasurePosition[] treasures)
        {
            List<TreasurePosition> order = [.. treasures];
            Shuffle(order);
            foreach (var treasure in order)
            {
                // Lifted first, so that its own slots count as free and it can shift by less than
                // its own size.
                Mark(treasure, Free);
                var candidates = FindRoomAround(treasure);
                if (candidates.Count > 0)
                    Place(treasure, Any(candidates));
                // Marked at the new place or, without candidates, at the old one, before another
                // treasure looks for room.
                Mark(treasure, Covered);
                if (candidates.Count > 0)
                    return;
            }
        }

        List<Placement> FindRoomAround(TreasurePosition treasure)
        {
            var (c, d) = (treasure.p0 - startPosition, treasure.p1 - startPosition);
            // While the treasure is lifted its present place fits too, and choosing it would be a
            // move that changes nothing.
            var own = new Placement(c, treasure.horizontal ? 0 : 1);
            var found = new List<Placement>();
            for (var e = 0; e < 2; e++)
            {
                var (w, h) = (Width(e), Height(e));
                // The lowest origin lets the rectangle's last column still reach c.x: with c.x 5
                // and w 4 it is 2, covering 2 to 5. The clamps to 0 and size.x - w + 1 keep the
                // rectangle on the board.
                for (var x = Math.Max(0, c.x - w + 1); x < Math.Min(d.x, size.x - w + 1); x++)
                    for (var y = Math.Max(0, c.y - h + 1); y < Math.Min(d.y, size.y - h + 1); y++)
                        if (new Placement(new(x, y), e) is var placement && placement != own && Fits(x, y, e, onlyFree: true))
                            found.Add(placement);
            }
            return found;
        }

        /// <summary>Lays two treasures that face each other anew, so that both touch where they met.</summary>
        void MovePair(TreasurePosition[] treasures)
        {
            var pairs = new List<(TreasurePosition A, TreasurePosition B)>();
            for (var i = 0; i < treasures.Length; i++)
                for (var j = i + 1; j < treasures.Length; j++)
                    if (Faces(treasures[i], treasures[j]))
                        pairs.Add((treasures[i], treasures[j]));
            Shuffle(pairs);
            foreach (var (a, b) in pairs)
            {
                Mark(a, Free);
                Mark(b, Free);
                var rooms = FindRoomBetween(a, b);
                // Fits sees only the marks, where both are lifted, so the two new placements are
                // checked against each other here. Each couple enters in both orders, so either
                // treasure may get either place.
                var joint = new List<(Placement, Placement)>();
                foreach (var one in rooms)
                    foreach (var other in rooms)
                        if (!Overlap(one, other))
                            joint.Add((one, other));
                if (joint.Count > 0)
                {
                    var (first, second) = Any(joint);
                    Place(a, first);
                    Place(b, second);
                }
                Mark(a, Covered);
                Mark(b, Covered);
                if (joint.Count > 0)
                    return;
            }
        }

        /// <summary>Whether two share at least two columns or rows, with less than a treasure's length between them.</summary>
        bool Faces(TreasurePosition a, TreasurePosition b)
        {
            // Columns and rows that they share beyond the first; where they share none it is the distance, below 0.
            var columns = Math.Min(a.p1.x, b.p1.x) - Math.Max(a.p0.x, b.p0.x);
            var rows = Math.Min(a.p1.y, b.p1.y) - Math.Max(a.p0.y, b.p0.y);
            // Two shared columns or rows are the least that will do: both new placements bridge
            // the gap and touch the shared range, so in a single one they would overlap.
            return columns >= 1 && IsNear(-rows) || rows >= 1 && IsNear(-columns);

            // Distance 1 means that they touch. Bridging takes distance + 1 slots, so a length of
            // 4 manages a distance of 3 but not 4.
            bool IsNear(int distance) => distance >= 1 && distance < maxDimension;
        }

        /// <summary>Placements that touch both facing edges, and what the two share between them.</summary>
        List<Placement> FindRoomBetween(TreasurePosition a, TreasurePosition b)
        {
            // Along the shared axis, high to low is the common range. Across the gap high is the
            // greater, and the two are the facing edges: for rows 0 to 1 and 2 to 3, low.y is 1
            // and high.y is 2.
            var high = new int2(Math.Max(a.p0.x, b.p0.x), Math.Max(a.p0.y, b.p0.y)) - startPosition;
            var low = new int2(Math.Min(a.p1.x, b.p1.x), Math.Min(a.p1.y, b.p1.y)) - startPosition;
            var found = new List<Placement>();
            for (var e = 0; e < 2; e++)
            {
                var (w, h) = (Width(e), Height(e));
                // Starting at low or before and ending at high or after makes a rectangle bridge
                // the gap. For the rows above, a height of 2 allows only y = 1, a height of 4
                // allows 0 and 1. The present places don't bridge it, so whatever is found is a
                // real move.
                for (var x = Math.Max(0, high.x - w + 1); x <= Math.Min(low.x, size.x - w); x++)
                    for (var y = Math.Max(0, high.y - h + 1); y <= Math.Min(low.y, size.y - h); y++)
                        if (Fits(x, y, e, onlyFree: true))
                            found.Add(new(new(x, y), e));
            }
            return found;
        }

        /// <summary>
        /// Ends are exclusive, so neighbours don't overlap: widths of 4 at x 0 and x 4 fail on 4
        /// &lt; 4.
        /// </summary>
        bool Overlap(Placement a, Placement b)
            => a.Origin.x < b.Origin.x + Width(b.Orientation) && b.Origin.x < a.Origin.x + Width(a.Orientation)
               && a.Origin.y < b.Origin.y + Height(b.Orientation) && b.Origin.y < a.Origin.y + Height(a.Orientation);

        // Treasures of two slots

        public TreasurePosition[] MixSmallTreasure(int countTreasure, List<TreasurePosition> maxTreashures, int countMix, float maxTime)
        {
            var start = Now;
            var treasures = Draw(countTreasure, maxTreashures);
            // Kept in step with fieldArea: a slot marked Covered has its owner here, which Slide
            // counts on.
            var owners = new TreasurePosition?[size.x, size.y];
            foreach (var treasure in treasures)
                Own(owners, treasure);
            for (var step = 0; step < countMix; step++)
            {
                // On a full board Slide finds no free slot and returns, and only Turn still
                // changes anything.
                Slide(owners);
                Turn(owners);
                if (IsLate(start, maxTime, step))
                    break;
            }
            return treasures;
        }

        /// <summary>
        /// Two corners are the whole treasure only when it has two slots. Slots that it has left
        /// are not cleared here.
        /// </summary>
        void Own(TreasurePosition?[,] owners, TreasurePosition treasure)
        {
            foreach (var cell in (ReadOnlySpan<int2>)[treasure.p0 - startPosition, treasure.p1 - startPosition])
                (owners[cell.x, cell.y], fieldArea[cell.x, cell.y]) = (treasure, Covered);
        }

        static readonly int2[] neighbours = [int2.left, int2.right, int2.down, int2.up];

        List<int2> NeighboursOf(int2 cell, int value)
        {
            var found = new List<int2>();
            // IsInside has to come before the read, since a neighbour of an edge slot may lie
            // outside the array.
            foreach (var way in neighbours)
                if (cell + way is var near && IsInside(near.x, near.y) && fieldArea[near.x, near.y] == value)
                    found.Add(near);
            return found;
        }

        /// <summary>One treasure keeps a half in place and swings the other onto a free slot beside it.</summary>
        void Slide(TreasurePosition?[,] owners)
        {
            var free = new List<int2>();
            for (var x = 0; x < size.x; x++)
                for (var y = 0; y < size.y; y++)
                    if (fieldArea[x, y] == Free && NeighboursOf(new(x, y), Covered).Count > 0)
                        free.Add(new(x, y));
            if (free.Count == 0)
                return;
            var to = Any(free);
            // The half that stays decides the move: for a treasure on (0, 0) and (1, 0), keeping
            // (1, 0) gives a shift with (2, 0) free, or a quarter turn with (1, 1) free.
            var kept = Any(NeighboursOf(to, Covered));
            var treasure = owners[kept.x, kept.y]!;
            // Both halves are released before Own, or the slot left behind would stay covered.
            foreach (var cell in (ReadOnlySpan<int2>)[treasure.p0 - startPosition, treasure.p1 - startPosition])
                (owners[cell.x, cell.y], fieldArea[cell.x, cell.y]) = (null, Free);
            treasure.SetNewPosition(to + startPosition, kept + startPosition);
            Own(owners, treasure);
        }

        /// <summary>Two that lie side by side in a square of slots turn by a quarter.</summary>
        void Turn(TreasurePosition?[,] owners)
        {
            // A square counts if a lying pair (a == b, c == d) or a standing one (a == c, b == d)
            // fills it. Either way a and d are the two different treasures, a with the lowest
            // corner and d with the highest.
            var squares = new List<(TreasurePosition, TreasurePosition)>();
            for (var x = 0; x < size.x - 1; x++)
                for (var y = 0; y < size.y - 1; y++)
                    if ((owners[x, y], owners[x + 1, y], owners[x, y + 1], owners[x + 1, y + 1]) is ({ } a, { } b, { } c, { } d)
                        && (a == b && c == d || a == c && b == d))
                        squares.Add((a, d));
            if (squares.Count == 0)
                return;
            var (first, second) = Any(squares);
            // Saved because the next line overwrites first.p1. Lying on (0, 0)-(1, 0) and (0,
            // 1)-(1, 1), they end standing on (0, 0)-(0, 1) and (1, 0)-(1, 1).
            var end = first.p1;
            first.SetNewPosition(first.p0, second.p0);
            second.SetNewPosition(end, second.p1);
            // The same four slots stay covered, so overwriting the owners is enough.
            Own(owners, first);
            Own(owners, second);
        }
    }
}
