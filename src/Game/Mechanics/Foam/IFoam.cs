namespace Lirra.Game;

/// <summary>
/// Foam fills its slot and spreads: after each move in which none of its kind was hit, it swallows one of its neighbours. A pot
/// is foam that never goes.
/// </summary>
public abstract class IFoam : ISlotContent, IActivation
{
    /// <summary>Shown by the template alone.</summary>
    public GameObject? effectIdle;

    /// <summary>Mask template that draws all foam of the kind as one carpet.</summary>
    public string slicerMaskName = "";

    /// <summary>Effect template of its end.</summary>
    [TemplateName] public string crush_effect = "";

    /// <summary>The pot that it comes from.</summary>
    public bool generator;

    public SkeletonView? generatorAnimation;

    MaskSlicerRenderer? _slicerRenderer;
    bool playActivation;

    public override bool IsBlocked(bool withDestroying) => withDestroying || !destroying;
    public override bool IsMatchable() => false;
    public override bool CanItContainChip() => false;
    public override bool CanBeCrushedByNearSlot() => true;

    public override bool CanGenerate(int2 coord) => base.CanGenerate(coord) && !TeaRiver.IsAt(coord) && !(generator && Treasure.IsAt(coord));

    /// <summary>On a field that has just come it doesn't spread with the move that brought the field.</summary>
    public void SetActive(bool value)
    {
        if (value)
            createAfterSwapEvent = SessionAssistant.main.swapEvent;
    }

    public override void Initialize()
    {
        base.Initialize();
        effectIdle?.IsActive = false;
        if (slot is { } own)
        {
            if (own.chip == null)
                Field.GetNewFakeChip(own);
            _slicerRenderer = FieldAssistant.main.fields[own.fieldIndex].GetOrCreateMaskForField(slicerMaskName);
            ShowInCarpet(true);
        }
        Slot.onSlotTouching += PlayPotActivation;
        if (generator && generatorAnimation.Exists())
            StartRoutine(GeneratorRoutine());
    }

    // Growing

    /// <summary>The foams of the class that spread after a move: those that were there before it.</summary>
    protected static List<T> FindSources<T>(int swapEvent) where T : IFoam
        => [.. FieldAssistant.main.currentField!.GetSlotsContent<T>(onlyVisibleSlots: true).Where(foam => foam.createAfterSwapEvent < swapEvent)];

    protected static bool IsOnField(ObjectTypeOnField foam, ObjectTypeOnField pot)
        => FieldAssistant.main.currentField?.cacheObjects is { } objects && objects.Count(foam, withDestroying: true) + objects.Count(pot, withDestroying: true) > 0;

    /// <summary>Grows beside one of the foams and swallows what is there.</summary>
    /// <param name="foamName">its template</param>
    /// <returns>null where there is no room</returns>
    public static IFoam? Grow(string foamName, int swapEvent, IEnumerable<IFoam> foams)
    {
        // A slot beside several foams is in danger several times.
        var candidates = new List<Slot>();
        foreach (var foam in foams)
            if (foam.slot is { } from)
                foreach (var side in Utils.straightSides)
                    if (from[side] is { } near && CanSwallow(near) && !from.partitions.HasPartition(side, false))
                        candidates.Add(near);
        if (candidates.Count == 0)
            return null;
        var target = candidates[Dice.Range(0, candidates.Count)];
        target.chip?.targetValue = 0;                           // nobody has collected it
        target.chip?.Play("Swallowed");
        target.chip?.HideChip(false);
        var grown = Content.GetItem<IFoam>(foamName)!;
        grown.WakePots(target);
        grown.Object.Position = target.Object.Position;
        grown.Object.Name = foamName;
        grown.Object.SetParent(target.Object);
        grown.level = 0;
        target.holder.Add(grown);
        AudioAssistant.main.Shot("CoffeeCocoaGrow");
        grown.Initialize();
        grown.SpawnEffect(foamName + "Grows");
        grown.StartRoutine(grown.SwellRoutine());
        return grown;
    }

    /// <summary>The carpet reaches the slot under a blob that is large enough to hide it.</summary>
    IEnumerator SwellRoutine()
    {
        ShowInCarpet(false);
        yield return Wait.Seconds(.16f);
        ShowInCarpet(!destroying);
    }

    void ShowInCarpet(bool visible)
    {
        if (slot is { } own)
            _slicerRenderer.OrNone()?.SetMask(own.x, own.y, visible);
    }

    static bool CanSwallow(Slot slot)
        => slot.visible && !slot.holder.IsBlocked(withDestroying: false) && slot.generator == null && !TeaRiver.IsAt(slot.coord)
            && slot.chip?.logic is not (SugarChip or SurpriseHat or CookieChip or Spark or CoffeeCupChip or RabbitThimble or MoveChip or WatchChip);

    /// <summary>The pots of its kind look up as it comes out beside them.</summary>
    void WakePots(Slot place)
    {
        foreach (var side in Utils.straightSides)
            if (!place.partitions.HasPartition(side, false) && place[side]?.holder.GetContent<IFoam>() is { generator: true } pot && pot.GetType() == GetType())
            {
                AudioAssistant.main.Shot("CocoaCoffeePotActivation");
                pot.Activate();
            }
    }

    // The pot

    IEnumerator GeneratorRoutine()
    {
        while (true)
        {
            var idle = generatorAnimation!.Skeleton.State.Set(0, "idle");
            yield return Wait.Seconds(5 + 4 * Dice.Value);
            while (generatorAnimation.Skeleton.State.Current(0) is { IsComplete: false } current && current == idle)
                yield return null;
            while (playActivation)
                yield return null;
        }
    }

    public void PlayPotActivation(Slot touched)
    {
        if (touched == slot)
            Activate();
    }

    void Activate()
    {
        if (!playActivation && generator && generatorAnimation.Exists() && IsActiveAndEnabled)
            StartRoutine(ActivationRoutine());
    }

    IEnumerator ActivationRoutine()
    {
        playActivation = true;
        var motion = generatorAnimation!.Skeleton.State.Set(0, "motion");
        while (!motion.IsComplete)
            yield return null;
        playActivation = false;
    }

    // Its end

    /// <summary>The slot is open at once.</summary>
    protected void Clear()
    {
        SessionAssistant.main.SetScore(1);
        slot?.holder.Remove(this);
        StartRoutine(ClearingRoutine());
    }

    IEnumerator ClearingRoutine()
    {
        destroying = true;
        if (slot?.chip is { chipType: "FakeChip" } placeholder)
            placeholder.HideChip(false);
        yield return null;
        SpawnEffect(crush_effect);
        ShowInCarpet(false);
        Object.Destroy();
    }

    protected override void OnDestroy() => Slot.onSlotTouching = (Slot.onSlotTouching - PlayPotActivation)!;
}
