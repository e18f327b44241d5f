namespace Lirra.Game;

/// <summary>A range of whole numbers; both ends belong to it.</summary>
public interface IntervalItem
{
    int min { get; set; }
    int max { get; set; }
}

/// <summary>Ranges that never overlap, in ascending order as they are added.</summary>
public class Intervals<T> where T : class, IntervalItem
{
    public List<T> intervals = [];

    public int Count => intervals.Count;

    public IEnumerable<T> GetIntervals() => intervals;

    /// <summary>Those that end at the position or later.</summary>
    public List<T> GetIntervalsAfter(int position) => intervals.FindAll(item => item.max >= position);

    public T? GetInterval(int position) => intervals.Find(item => item.min <= position && position <= item.max);

    /// <returns>false, and nothing changed, when it is no range or overlaps another</returns>
    public bool AddInterval(T interval)
    {
        if (!IsFree(interval.min, interval.max, null))
            return false;
        var after = intervals.FindIndex(item => item.min > interval.max);
        intervals.Insert(after < 0 ? intervals.Count : after, interval);
        return true;
    }

    /// <summary>Gives an element of the list another range; it keeps its place in the list.</summary>
    public bool ChangeInterval(int newXMin, int newXMax, T interval)
    {
        if (!IsFree(newXMin, newXMax, interval))
            return false;
        interval.min = newXMin;
        interval.max = newXMax;
        return true;
    }

    public void RemoveInterval(T item) => intervals.Remove(item);

    public void Clear() => intervals.Clear();

    bool IsFree(int min, int max, T? except)
        => min <= max && intervals.TrueForAll(item => item.Equals(except) || max < item.min || item.max < min);
}
