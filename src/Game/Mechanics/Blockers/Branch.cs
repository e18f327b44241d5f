/*
 * Crush takes one level off and restarts CrushRoutine, which plays the hit clip and then either
 * shows the picture for the remaining level or, below zero, removes the branch from the slot's
 * holder, scores and destroys the object. A touch of the slot plays its own clip while the figure
 * is idle. Initialize subscribes to the static touch delegate; OnDestroy unsubscribes and then
 * tells the components waiting in the slot.
 */
namespace Lirra.Game;

/// <summary>Roots that pin a piece: it can't move, but a match through it cuts them.</summary>
public sealed class Branch : ISlotContent, IIncrementTargetTotalCount
{
    /// <summary>By hits left beside the last one: the picture, the animation of a touch, and that of the hit.</summary>
    public Sprite[] spriteStages = [];
    public string[] branchStageNames = [], branchCrushNames = [];

    /// <summary>Effect template of every hit.</summary>
    [TemplateName] public string crush_effect = "";

    SpineSpriteController? _spineSpriteController;
    Routine? blockCrushCoroutine;

    public override bool IsBlocked(bool withDestroying) => withDestroying || !destroying;
    public override bool IsMatchable() => true;
    public override bool CanItContainChip() => true;
    public override bool CanBeCrushedByNearSlot() => false;

    public override void Initialize()
    {
        base.Initialize();
        gfx = Object.Child("GFX");
        _spineSpriteController = Get<SpineSpriteController>();
        ShowStage();
        Slot.onSlotTouching += OnSlotTouching;
    }

    void ShowStage()
    {
        if (ForLevel(spriteStages) is { } sprite)
            _spineSpriteController.OrNone()?.SetSprite(sprite);
    }

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        level--;
        blockCrushCoroutine?.Stop();
        blockCrushCoroutine = StartRoutine(CrushRoutine());
    }

    IEnumerator CrushRoutine()
    {
        // Set before the clip plays, so during the last animation IsBlocked(false) already reports
        // the slot as open.
        destroying = level < 0;
        AudioAssistant.main.Shot("RootsCrush");
        SpawnEffect(crush_effect);
        // The level has already dropped, so adding one picks the clip of the hit just taken: going
        // from 1 to 0 passes 1, and the last hit, at -1, passes 0.
        yield return PlayRoutine(branchCrushNames, level + 1);
        if (!destroying)
        {
            ShowSprite();
            yield break;
        }
        slot?.holder.Remove(this);
        SessionAssistant.main.SetScore(1);
        SessionAssistant.main.GetMovementID();
        Object.Destroy();
    }

    IEnumerator PlayRoutine(string[] names, int hitsLeft)
    {
        if (_spineSpriteController.OrNone() is { } figure && ForLevel(names, hitsLeft) is { } name)
            yield return figure.PlayOnce(name);
    }

    void ShowSprite()
    {
        if (!_spineSpriteController.Exists())
            return;
        _spineSpriteController.ActiveRenderer = SpineSpriteController.Active.Sprite;
        ShowStage();
    }

    void OnSlotTouching(Slot touched)
    {
        // Without a figure this compares null with false, which fails, so no routine starts; a
        // clip that is still playing isn't interrupted either.
        if (touched == slot && !destroying && _spineSpriteController.OrNone()?.IsPlaying() == false)
            StartRoutine(TouchRoutine());
    }

    IEnumerator TouchRoutine()
    {
        yield return PlayRoutine(branchStageNames, level);
        // The last hit may have landed during the touch clip, and its animation must not give way
        // to the still picture.
        if (!destroying)
            ShowSprite();
    }

    public void IncTotalCount(bool fireEvent) => Targets.main.CountGrown(FieldTarget.Branch, fireEvent);

    protected override void OnDestroy()
    {
        Slot.onSlotTouching = (Slot.onSlotTouching - OnSlotTouching)!;
        NotifyListeners();
    }

    /// <summary>What was pinned, or waits beside it in the slot, hears that it is free.</summary>
    void NotifyListeners()
    {
        if (slot is not { } freed)
            return;
        foreach (var waiting in freed.Object.GetAllBelow<IWaitForSlotContentEvent<Branch>>())
            waiting.OnSlotContentDestroyed();
    }
}
