namespace Lirra.Game;

/// <summary>Sorts the kinds into pieces, what pieces wear, contents of slots, and objects over several slots.</summary>
public static class ObjectTypeOnFieldUtils
{
    public const int chipMin = 1000, chipMax = 4999;
    public const int wearMin = 5000, wearMax = 9999;
    public const int contentMin = 10000, contentMax = 14999;
    public const int groupMin = 15000, groupMax = 19999;

    static readonly Dictionary<ObjectTypeOnField, string> names = Enum.GetValues<ObjectTypeOnField>().ToDictionary(kind => kind, kind => kind.ToString());
    static List<ObjectTypeOnField>? chips, wears, contents, groups;

    public static bool IsChip(ObjectTypeOnField kind) => (int)kind is >= chipMin and <= chipMax;
    public static bool IsWear(ObjectTypeOnField kind) => (int)kind is >= wearMin and <= wearMax;
    public static bool IsContent(ObjectTypeOnField kind) => (int)kind is >= contentMin and <= contentMax;
    public static bool IsGroup(ObjectTypeOnField kind) => (int)kind is >= groupMin and <= groupMax;

    // The lists are shared: callers don't change them.
    public static List<ObjectTypeOnField> GetChips() => chips ??= All(IsChip);
    public static List<ObjectTypeOnField> GetWears() => wears ??= All(IsWear);
    public static List<ObjectTypeOnField> GetContents() => contents ??= All(IsContent);
    public static List<ObjectTypeOnField> GetGroups() => groups ??= All(IsGroup);

    static List<ObjectTypeOnField> All(Predicate<ObjectTypeOnField> category) => [.. Enum.GetValues<ObjectTypeOnField>().Where(kind => category(kind))];

    /// <summary>The kind's name, which is also that of its template, without making a new text each time.</summary>
    public static string Name(this ObjectTypeOnField kind) => names.TryGetValue(kind, out var name) ? name : kind.ToString();
}
