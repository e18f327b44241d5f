using System.Diagnostics;

namespace Lirra.Game;

/// <summary>Hides a level's treasures: drawn from places that fit together, then scrambled, so that no two plays are alike.</summary>
public static partial class Treasures
{
    /// <summary>Covers 2 × 1, 4 × 2 or 6 × 3 slots, lying or standing. The names are those of the templates.</summary>
    public enum Kind
    {
        TreasureSmall = 0,
        TreasureAverage = 1,
        TreasureLarge = 2,
    }

    static int LongSide(Kind kind) => kind switch { Kind.TreasureSmall => 2, Kind.TreasureAverage => 4, Kind.TreasureLarge => 6, _ => 0 };

    /// <summary>Seconds that the search for hiding places may take.</summary>
    const float SearchTime = 0.2f;

    internal static void Build(Field field, LevelProfile.FieldSettings settings)
    {
        var board = FieldAssistant.main;
        foreach (var group in settings.GetGroups<LevelProfile.TreasuresGroup>())
            if (group.count > 0 && group.maxTreasures.Count > 0)
                board.StartRoutine(Generate(board.fields.IndexOf(field), group, Dice.Range(0, 10) + 5 * group.count, SearchTime));
    }

    /// <summary>Puts the group's treasures on the field, all within the frame.</summary>
    /// <param name="countMix">most rounds of scrambling</param>
    /// <param name="maxTime">seconds after which no further round begins</param>
    public static IEnumerator Generate(int fieldIdx, LevelProfile.TreasuresGroup group, int countMix, float maxTime)
    {
        if (group.slots.Count == 0 || Content.GetPrefab(group.kind.ToString()) == null || TreasureMixer.Create(group.kind, [.. group.slots]) is not { } mixer)
            yield break;
        var field = FieldAssistant.main.fields[fieldIdx];
        foreach (var position in mixer.MixTreasure(group.count, group.maxTreasures, countMix, maxTime))
        {
            position.SynchronizeWithField(fieldIdx);
            var item = Assets.Copy(group.kind.ToString(), field.folder);
            item.Get<Treasure>()!.slots = position.slots;
            item.Position = position.centerPosition;
            item.Angle = position.horizontal ? 90 : 0;
        }
    }

    /// <summary>A packing of as many treasures as the group's slots can hold, for whoever writes a level.</summary>
    public static List<TreasurePosition> FindTreasureMax(LevelProfile.TreasuresGroup group)
        => TreasureFinder.Create(group.kind, [.. group.slots])?.FindMaxTreasures(true, true) ?? [];

    internal static string? FindFault(LevelProfile level, LevelProfile.FieldSettings field)
        => field.GetGroups<LevelProfile.TreasuresGroup>().Find(static group => !IsPacking(group)) is { } wrong
            ? $"the maxTreasures of a group overlap, leave its slots, or aren't as large as a {wrong.kind}"
            : null;

    /// <summary>Treasures may come to lie under any of their group's slots.</summary>
    internal static string? FindBareTreasure(LevelProfile level)
    {
        foreach (var field in level.fields)
            foreach (var group in field.GetGroups<LevelProfile.TreasuresGroup>())
            {
                var bare = field.slots.Where(slot => !slot.holder.Have("Bush") && group.IsContainSlot(slot.position));
                if (group.count > 0 && IsRoomFor(group.kind, [.. bare.Select(static slot => slot.position)]))
                    return "may lie where no bush is, and would never be found";
            }
        return null;
    }

    /// <summary>Whether the group's places are as large as its treasures, and lie under its slots without overlapping.</summary>
    static bool IsPacking(LevelProfile.TreasuresGroup group)
    {
        var free = new HashSet<int2>(group.slots, int2.Comparer);
        return group.maxTreasures.TrueForAll(place => place.IsSizeOf(group.kind) && place.Cells.All(free.Remove));
    }

    /// <summary>Whether one treasure could lie under these slots.</summary>
    static bool IsRoomFor(Kind kind, List<int2> slots) => TreasureFinder.Create(kind, [.. slots])?.HasRoom() == true;

    /// <summary>Real seconds, from no particular start.</summary>
    static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    static void Shuffle<T>(List<T> items)
    {
        for (var i = 0; i < items.Count; i++)
        {
            var other = Dice.Range(0, items.Count);
            (items[i], items[other]) = (items[other], items[i]);
        }
    }

    static T Any<T>(List<T> items) => items[Dice.Range(0, items.Count)];
}
