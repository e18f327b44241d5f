namespace Lirra.Game;

/// <summary>
/// All that the game asks about one kind of target. What is left out is as usual: the target is reached when as many are done as the
/// level holds, and every slot in which one is found is worth a hit.
/// </summary>
public sealed class TargetKind(FieldTarget target)
{
    public FieldTarget Target => target;

    /// <summary>How many a level holds or asks for.</summary>
    public required Func<LevelProfile, int> InLevel { get; init; }

    /// <summary>How many are still missing while the level is played.</summary>
    public Func<int> Left { get; init; } = () => Targets.main.Total(target) - Targets.main.Done(target).Value;

    /// <summary>Goes on after "its target …": why nobody could reach it in that level; null if all is well.</summary>
    public Func<LevelProfile, string?>? FindFault { get; init; }

    /// <summary>Of this component class each one is done when it goes; null where something else counts.</summary>
    public Type? Counts { get; init; }

    // Found

    /// <summary>The component class of its objects; null for targets without one.</summary>
    public Type? Component { get; init; }

    /// <summary>Whether a hit on the slot serves the target.</summary>
    public Predicate<Slot> IsIn { get; init; } = static _ => false;

    /// <summary>Whether something of the target lies in the slot that <see cref="Component"/> doesn't tell.</summary>
    public Predicate<Slot>? Marks { get; init; }

    /// <summary>Whether the field has more to give for it. Otherwise play moves on to the next field.</summary>
    public Func<Field, bool>? IsOnField { get; init; }

    // Reached

    public Func<bool>? IsReached { get; init; }

    /// <summary>The level can't be won any more.</summary>
    public Func<bool> IsLost { get; init; } = static () => false;

    // Rated

    /// <summary>What it is worth to hit these slots, with these pieces in them.</summary>
    public Func<List<Slot>, List<Chip>, int>? Worth { get; init; }

    public LadybirdAim Aim { get; init; }

    // Worded and heard

    /// <summary>The live text that counts it; its words on the target bar are "targetmodename_" and the target's name.</summary>
    public UIWords.Keys Text { get; init; }

    /// <summary>What the live text says; otherwise how many are left.</summary>
    public Func<string>? Says { get; init; }

    /// <summary>Sound of its counter; null for a silent one.</summary>
    public string? Sound { get; init; }

    public bool Reached => IsReached?.Invoke() ?? Left() <= 0;

    public bool CanFieldGiveMore(Field field)
    {
        if (IsOnField != null)
            return IsOnField(field);
        foreach (var slot in Slot.all.Values)
            if (IsIn(slot))
                return true;
        return false;
    }

    public int Rate(List<Slot> area, List<Chip> chips)
    {
        if (Worth != null)
            return Worth(area, chips);
        var total = 0;
        foreach (var slot in area)
            if (IsIn(slot))
                total += Potential.weight.target;
        return total;
    }
}

/// <summary>Where a ladybird helps a target.</summary>
public enum LadybirdAim
{
    /// <summary>Any slot in which one is found.</summary>
    Found,

    /// <summary>Of those the one that is worth most.</summary>
    BestFound,

    /// <summary>Wherever a hit is worth most.</summary>
    Anywhere,

    /// <summary>On the way that the pieces have to take.</summary>
    Way,

    Nowhere,
}
