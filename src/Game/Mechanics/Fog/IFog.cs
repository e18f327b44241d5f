namespace Lirra.Game;

/// <summary>Fog lies over pieces and creeps on to their neighbours after each move in which none of its kind was hit.</summary>
public abstract class IFog : ISlotContent, IActivation
{
    /// <summary>Mask template that draws all fog of the kind as one sheet.</summary>
    public string slicerMaskName = "";

    /// <summary>Effect template of its end.</summary>
    [TemplateName] public string crush_effect = "";

    MaskSlicerRenderer? _slicerRenderer;

    public override bool IsMatchable() => true;
    public override bool CanItContainChip() => true;
    public override bool CanBeCrushedByNearSlot() => false;
    public override bool CanGenerate(int2 coord) => base.CanGenerate(coord) && !TeaRiver.IsAt(coord);

    /// <summary>On a field that has just come it doesn't spread with the move that brought the field.</summary>
    public void SetActive(bool value)
    {
        if (value)
            createAfterSwapEvent = SessionAssistant.main.swapEvent;
    }

    public override void Initialize()
    {
        base.Initialize();
        if (slicerMaskName == "" || slot is not { } own)
            return;
        _slicerRenderer = FieldAssistant.main.fields[own.fieldIndex].GetOrCreateMaskForField(slicerMaskName);
        _slicerRenderer?.SetMask(own.x, own.y, true);
    }

    /// <summary>The fogs of the class that were there before the move.</summary>
    protected static List<T> FindSources<T>(int swapEvent) where T : IFog
        => [.. FieldAssistant.main.currentField!.GetSlotsContent<T>(onlyVisibleSlots: true).Where(fog => fog.createAfterSwapEvent < swapEvent)];

    /// <summary>Creeps over a piece beside one of the fogs.</summary>
    /// <param name="fogName">its template</param>
    /// <returns>null where there is none</returns>
    public static IFog? GrowFog(string fogName, int swapEvent, IEnumerable<IFog> fogs)
    {
        var candidates = new List<Slot>();
        foreach (var fog in fogs)
            if (fog.slot is { } from)
                foreach (var side in Utils.straightSides)
                    if (from[side] is { visible: true, chip: not null } near && !near.holder.Have<IFog>(withDestroying: true) && !near.holder.IsBlocked(withDestroying: false)
                        && !from.partitions.HasPartition(side, false) && !TeaRiver.IsAt(near.coord))
                        candidates.Add(near);
        if (candidates.Count == 0)
            return null;
        var target = candidates[Dice.Range(0, candidates.Count)];
        var grown = Content.GetItem<IFog>(fogName)!;
        grown.Object.Position = target.Object.Position;
        grown.Object.Name = fogName;
        grown.level = 0;
        grown.Object.SetParent(target.Object);
        target.holder.Add(grown);
        AudioAssistant.main.Shot("FogGrow");
        grown.Initialize();
        grown.SpawnEffect("FogGrows");
        grown._slicerRenderer.OrNone()?.FadeIn(target.x, target.y, .3f);
        return grown;
    }

    /// <summary>The slot is free of it at once.</summary>
    protected void Clear()
    {
        SessionAssistant.main.SetScore(1);
        slot?.holder.Remove(this);
        StartRoutine(ClearingRoutine());
    }

    IEnumerator ClearingRoutine()
    {
        destroying = true;
        SpawnEffect(crush_effect);
        if (slot is { } own)
            _slicerRenderer.OrNone()?.SetMask(own.x, own.y, false);
        yield return null;
        Object.Destroy();
    }
}
