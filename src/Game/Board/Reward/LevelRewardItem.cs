namespace Lirra.Game;

/// <summary>An inventory item that a level pays, and how much of it.</summary>
public sealed class LevelRewardItem
{
    public string name = "";
    public long count;

    /// <summary>The item runs out with time, and <see cref="count"/> is in <see cref="timeUnit"/>.</summary>
    public bool time;

    public TimeUnit timeUnit;

    /// <summary>The player already had as much as can be held.</summary>
    public bool Overflow;

    public LevelRewardItem() { }

    public LevelRewardItem(string name, long count, bool overflow) => (this.name, this.count, Overflow) = (name, count, overflow);

    public LevelRewardItem(string name, long count, bool time, TimeUnit timeUnit)
        => (this.name, this.count, this.time, this.timeUnit) = (name, count, time, timeUnit);

    public LevelRewardItem(LevelRewardItem item) : this(item.name, item.count, item.time, item.timeUnit) { }

    public static LevelRewardItem operator +(LevelRewardItem item, long count) => new(item) { count = item.count + count };

    /// <summary>The first item with both counts. A level that mixes units of time is told so; the sum is in the smaller one.</summary>
    public static LevelRewardItem operator +(LevelRewardItem item1, LevelRewardItem item2)
    {
        if (item1.name != item2.name)
            Log.Error($"LevelRewardItem.Add names are not equals: {item1.name} and {item2.name}");
        if (item1.time != item2.time)
            Log.Error($"LevelRewardItem.Add name: {item1.name} times are not equals");
        else if (item1.time && item1.timeUnit != item2.timeUnit)
        {
            Log.Error($"LevelRewardItem.Add name: {item1.name} timeUnits are not equals");
            var unit = item1.timeUnit < item2.timeUnit ? item1.timeUnit : item2.timeUnit;
            var sum = (item1.GetTimeSpan() + item2.GetTimeSpan()) / new LevelRewardItem(item1.name, 1, true, unit).GetTimeSpan();
            return new(item1.name, (long)sum, true, unit);
        }
        return item1 + item2.count;
    }

    public TimeSpan GetTimeSpan() => timeUnit switch
    {
        TimeUnit.Minutes => TimeSpan.FromMinutes(count),
        TimeUnit.Hours => TimeSpan.FromHours(count),
        TimeUnit.Days => TimeSpan.FromDays(count),
        _ => TimeSpan.FromSeconds(count),
    };
}

public enum TimeUnit
{
    Seconds = 0,
    Minutes = 1,
    Hours = 2,
    Days = 3,
}
