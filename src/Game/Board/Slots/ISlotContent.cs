namespace Lirra.Game;

/// <summary>
/// Anything that lies in a slot besides its piece: blockers, layers and the cells of larger objects. The kinds answer what they
/// stop and what may hit them; a slot's contents lie in layers, and the outermost one takes a hit.
/// </summary>
public abstract class ISlotContent : Component, IObjectOnField, IConditionGenerate
{
    /// <summary>From the outermost layer inwards; kinds that are not listed lie deepest.</summary>
    public enum Priority
    {
        RoseBushSlot = 0,
        Ladybug = 1,
        Block = 2,
        Branch = 3,
        ButtonsBank = 4,
        Coffee = 5,
        Cocoa = 6,
        EmptyBlock = 7,
        FogComplex = 8,
        FogSimple = 9,
        Ice = 10,
        Bush = 11,
        Jelly = 12,
    }

    /// <summary>A hit may change it. Boosters and ladybirds are not wasted on anything else.</summary>
    public bool crushable = true;

    /// <summary>It can be destroyed at all.</summary>
    public bool destroyable = true;

    public GameObject? gfx;

    Slot? _slot;
    ObjectOnField? registration;
    int? order;

    /// <summary>The slot in which it lies.</summary>
    public Slot? slot { get => _slot.OrNone(); set => _slot = value; }

    /// <summary>Hits left, beside the last one.</summary>
    public virtual int level { get; set; } = 1;

    /// <summary>Solutions that have hit it.</summary>
    public List<int> alreadyHitId { get; } = [];

    /// <summary>Solutions up to this one are older than the content and don't hit it.</summary>
    public int bornAfterSolutionId { get; set; } = -1;

    /// <summary>The session's count of swaps when the content came.</summary>
    public int createAfterSwapEvent { get; set; }

    public ObjectOnField objectOnField => registration ??= Get<ObjectOnField>()!;

    public virtual ObjectOnField GetObject() => objectOnField;

    public virtual bool destroying { get; set; }

    public abstract void Crush(int solutionId);

    /// <summary>Whether a match in a neighbouring slot hits it.</summary>
    public abstract bool CanBeCrushedByNearSlot();

    /// <summary>Whether pieces in its slot can match.</summary>
    public abstract bool IsMatchable();

    /// <summary>Whether it leaves room for a piece.</summary>
    public abstract bool CanItContainChip();

    /// <param name="withDestroying">also while it is on its way out</param>
    public abstract bool IsBlocked(bool withDestroying);

    /// <summary>Hits until the slot is free of it.</summary>
    public virtual int GetBlockingLevel() => IsBlocked(withDestroying: false) ? level + 1 : 0;

    protected override void OnCreate() => bornAfterSolutionId = -1;

    /// <summary>Called once it lies in its slot.</summary>
    public virtual void Initialize()
    {
        createAfterSwapEvent = SessionAssistant.main.swapEvent;
        destroying = false;
    }

    /// <summary>Whether one may be made in the slot: not beside a content with which it can't live.</summary>
    public virtual bool CanGenerate(int2 coord)
    {
        if (objectOnField == null || Slot.GetSlot(coord) is not { } target)
            return false;
        var kind = objectOnField.objectType;
        if (SessionAssistant.main.slotContetInfos.Find(info => info.type == kind) is not { } info)
            return false;
        foreach (var other in info.conflicts)
            if (target.holder.Have(other, withDestroying: false))
                return false;
        return true;
    }

    /// <summary>To be asked first in <see cref="Crush"/>: notes the solution and tells whether it may hit.</summary>
    public bool PrepareCrushing(int solutionId)
    {
        if (destroying || bornAfterSolutionId >= solutionId || alreadyHitId.Contains(solutionId))
            return false;
        alreadyHitId.Add(solutionId);
        return true;
    }

    public int priority => order ??= Enum.TryParse<Priority>(GetType().Name, out var found) ? (int)found : int.MaxValue;

    /// <summary>What the stages hold for the hits left. The last one stands for those that are missing.</summary>
    protected T? ForLevel<T>(T[] stages) => ForLevel(stages, level);

    protected static T? ForLevel<T>(T[] stages, int level) => stages.Length == 0 ? default : stages[Math.Clamp(level, 0, stages.Length - 1)];

    /// <summary>Throws an effect where it lies.</summary>
    protected void SpawnEffect(string? template)
    {
        if (!string.IsNullOrEmpty(template) && GameCamera.main.OrNone()?.IsFieldVisible == true && Content.GetItem(template) is { } effect)
            effect.Position = Object.Position;
    }

    public void UpdateContentScale()
    {
        if (slot is { } owner)
            foreach (var child in Object.Children)
                child.LocalScale = owner.contentScale;
    }
}
