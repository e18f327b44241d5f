namespace Lirra.Game;

/// <summary>Groups of kinds that limits and targets count together. The numbers stand in level files.</summary>
public enum ComplexTypeOnField
{
    None = 0,
    SimpleChips = 30000,
    SurpriseHats = 30001,
    MoveChips = 30002,
    Boosters = 30003,
    Sugars = 30004,
    FogSimpleComplex = 30005,
    CocoaCoffee = 30006,
    Treasures = 30007,
    Thimbles = 30008,
}

public static class ComplexTypeOnFieldUtils
{
    static readonly Dictionary<ComplexTypeOnField, List<ObjectTypeOnField>> members = [];

    /// <summary>The kinds of a group that is walked kind by kind; the others are only counted and give none. The list is shared.</summary>
    public static List<ObjectTypeOnField> GetSimpleTypes(ComplexTypeOnField group)
    {
        if (!members.TryGetValue(group, out var kinds))
            members[group] = kinds = group switch
            {
                ComplexTypeOnField.SimpleChips => From(ObjectTypeOnField.SimpleChipBlue, ObjectTypeOnField.SimpleChipYellow),
                ComplexTypeOnField.SurpriseHats => From(ObjectTypeOnField.SurpriseHatBlue, ObjectTypeOnField.SurpriseHatYellow),
                ComplexTypeOnField.MoveChips => From(ObjectTypeOnField.MoveChipBlue, ObjectTypeOnField.MoveChipYellow),
                ComplexTypeOnField.Boosters => From(ObjectTypeOnField.ColorBomb, ObjectTypeOnField.SimpleBomb),
                ComplexTypeOnField.Sugars => From(ObjectTypeOnField.Sugar, ObjectTypeOnField.Sugar3),
                _ => [],
            };
        return kinds;
    }

    static List<ObjectTypeOnField> From(ObjectTypeOnField first, ObjectTypeOnField last)
        => [.. Enum.GetValues<ObjectTypeOnField>().Where(kind => kind >= first && kind <= last)];
}
