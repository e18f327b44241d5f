/*
 * Turns each request for a new object into a position, either a running count of requests or a
 * move number, and lets the interval found for it choose the kind. The interval takes an entry
 * from its list in turn or by chance, and can pass over entries that the field's limits forbid.
 * Handing out a kind uses up state: the request count, the interval's index and last position, and
 * often the list itself. An interval left with an empty list is dropped, so clone settings that
 * must outlast play.
 */
namespace Lirra.Game;

public sealed partial class LevelProfile
{
    /// <summary>Kinds that come in a set order over ranges of moves, or of requests.</summary>
    public sealed class OrderGenerationItems : Intervals<OrderGenerationItem>
    {
        public StartPoint startPoint;
        public GenerationType generationType = GenerationType.Moves;

        /// <summary>Requests so far; the position when counting by appearance.</summary>
        public int current { get; private set; }

        /// <summary>Whether the kind may still come at the position or later.</summary>
        public bool IsGenerateItem(ObjectTypeOnField kind, int position)
        {
            // Only the upper end is compared, so ranges still to come count too: 5 to 8 matches at
            // position 2, but not at 9.
            foreach (var interval in intervals)
                if (interval.max >= position && interval.IsGenerateItem(kind))
                    return true;
            return false;
        }

        /// <summary>The kind to make now in the slot, or <c>None</c>; uses it up.</summary>
        public ObjectTypeOnField GetGenerationItem(int2 coord)
        {
            if (FieldAssistant.main.currentField is not { } field)
                return ObjectTypeOnField.None;
            // By appearance, each request moves the count on, even one that yields nothing. By
            // moves, number 5 on a field activated at move 2 gives position 2, or 4 when counted
            // from the level's start.
            int position;
            if (generationType == GenerationType.Appearance)
                position = current++;
            else
                position = SessionAssistant.main.CurrentMoveNumber - (startPoint == StartPoint.OnFieldActive ? field.activationMove : 0) - 1;
            if (intervals.Count == 0 || GetInterval(position) is not { } interval)
                return ObjectTypeOnField.None;
            var kind = interval.GetGenerationItem(position, coord);
            if (interval.items.Count == 0)
                RemoveInterval(interval);
            return kind;
        }

        public OrderGenerationItems GetClone()
        {
            // The request count is not carried over, so the copy starts again at 0.
            var copy = new OrderGenerationItems { startPoint = startPoint, generationType = generationType };
            foreach (var interval in intervals)
                copy.AddInterval(interval.GetClone());
            return copy;
        }

        public enum StartPoint
        {
            OnFieldActive = 0,
            OnLevelStart = 1,
        }

        public enum GenerationType
        {
            Appearance = 0,
            Moves = 1,
        }
    }

    /// <summary>One range of <see cref="OrderGenerationItems"/>.</summary>
    public sealed class OrderGenerationItem : IntervalItem
    {
        public int _xMin;
        public int _xMax;
        /// <summary>
        /// Read only when countGenerated is OnlyOne.
        /// </summary>
        public GenerationType type;
        public GenerationOrder generationOrder;
        public CountGenerated countGenerated;
        public bool removedAfterGenerated = true;

        /// <summary>Otherwise a kind comes only where the field's limits allow it.</summary>
        public bool ignoreLimits = true;

        public List<ObjectTypeOnField> items = [];

        public int currentIndex { get; private set; }
        public int lastMove { get; private set; } = -1;

        public int min { get => _xMin; set => _xMin = value; }
        public int max { get => _xMax; set => _xMax = value; }

        public bool IsGenerateItem(ObjectTypeOnField kind) => items.Contains(kind);

        public ObjectTypeOnField GetGenerationItem(int position, int2 coord)
        {
            if (items.Count == 0)
                return ObjectTypeOnField.None;
            var at = generationOrder == GenerationOrder.InOrder ? currentIndex : Dice.Range(0, items.Count);
            if (!ignoreLimits)
            {
                at = FindAllowed(at, coord);
                if (at < 0)
                    return ObjectTypeOnField.None;
            }
            var kind = items[at];
            // OnlyOne for the interval empties the list, which makes the caller drop the interval;
            // for every move it refuses a second kind at the same position. The kind is read
            // beforehand because the list may be cleared here.
            if (countGenerated == CountGenerated.OnlyOne)
                if (type == GenerationType.ForInterval)
                    items.Clear();
                else if (position == lastMove)
                    return ObjectTypeOnField.None;
            lastMove = position;
            // Removal shifts the next entry into this index, so the index advances only when
            // nothing was removed. The count is checked because the list may just have been
            // cleared.
            if (removedAfterGenerated && items.Count > 0)
                items.RemoveAt(at);
            else
                currentIndex++;
            if (currentIndex >= items.Count)
                currentIndex = 0;
            return kind;
        }

        /// <summary>The first entry, from the given one on, that may be made in the slot; -1 when none may.</summary>
        int FindAllowed(int at, int2 coord)
        {
            // Random order draws from the indexes not yet refused, so no entry is tried twice.
            var untried = generationOrder == GenerationOrder.Random ? Enumerable.Range(0, items.Count).ToList() : null;
            for (var tries = 1; ; tries++)
            {
                if (Field.CanGenerateElement(items[at].Name(), coord))
                    return at;
                if (tries == items.Count)
                    return -1;
                // Moves the stored index along as well, so later requests go on from the entry
                // found: if A of A, B, C is refused and B is removed, C is next, then A.
                if (untried == null)
                    at = currentIndex = (currentIndex + 1) % items.Count;
                else
                {
                    untried.Remove(at);
                    at = untried[Dice.Range(0, untried.Count)];
                }
            }
        }

        public OrderGenerationItem GetClone()
        {
            var copy = (OrderGenerationItem)MemberwiseClone();
            // The memberwise copy shares the list, and generating removes entries from it, so the
            // copy needs its own.
            copy.items = [.. items];
            return copy;
        }

        public enum GenerationType
        {
            ForInterval = 0,
            ForEveryMove = 1,
        }

        public enum GenerationOrder
        {
            InOrder = 0,
            Random = 1,
        }

        public enum CountGenerated
        {
            OnlyOne = 0,
            Some = 1,
        }
    }
}
