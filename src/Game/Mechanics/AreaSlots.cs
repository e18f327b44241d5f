namespace Lirra.Game;

/// <summary>
/// An object over several slots that takes hits as one. In each of them lies a <see cref="SlotInArea"/>, which answers with what
/// the object says.
/// </summary>
public abstract class AreaSlots : Component, IObjectOnField
{
    /// <summary>However many of its slots a match touches, it counts as one hit.</summary>
    public bool OnlyOneHitFromSolution = true;

    /// <summary>Hits left beside the last one.</summary>
    [NotAuthored] public int level;

    /// <summary>What it has put into its slots.</summary>
    public readonly List<ISlotContent> contents = [];

    public readonly List<int> alreadyHitId = [];

    ObjectOnField? registration;

    public ObjectOnField objectOnField => registration ??= Get<ObjectOnField>()!;

    public bool destroying { get; set; }

    public ObjectOnField GetObject() => objectOnField;

    public abstract void Crush(int solutionId);
    public abstract bool CanBeCrushedByNearSlot();
    public abstract bool IsMatchable();
    public abstract bool CanItContainChip();
    public abstract bool IsBlocked(bool withDestroying);

    public virtual void Initialize(LevelProfile.Group groupSettings) => destroying = false;
}
