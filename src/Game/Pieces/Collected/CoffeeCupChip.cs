/*
 * Breaks a cup once the water level has reached its row, and raises that level in turn. Changes of
 * slot or water level and the end of a branch all lead to OnChipUpdate, which starts BreakRoutine;
 * that one waits for rest, checks again and calls DestroyChip. Destroying then plays the figure's
 * motion, whose "point" event adds the row.
 */
namespace Lirra.Game;

/// <summary>A cup that breaks as soon as the coffee reaches it, and lets the coffee rise by a row.</summary>
public sealed class CoffeeCupChip : CollectedChip, IConditionGenerate, IWaitForSlotContentEvent<Branch>
{
    const float SamePlace = 1e-10f;

    static readonly string[] clipNames = ["Destroying"];

    SpineSpriteController? spineSpriteController;
    WaterField? heard;

    public FallingPath fallingPath { get; private set; } = null!;

    static WaterField? Water => FieldAssistant.main.OrNone()?.FindMechanic<WaterField>();

    public override string GetChipType() => "CoffeeCup";
    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public bool CanGenerate(int2 coord) => Water is { } water && coord.y >= water.GetWaterLevel();
    public bool IsBlocked() => chip.HasSibling<Branch>();
    public void OnSlotContentDestroyed() => OnChipUpdate();

    protected override void OnCreate() => fallingPath = new(chip);

    protected override void OnStart()
    {
        spineSpriteController = Get<SpineSpriteController>();
        chip.onSlotUpdated += OnChipUpdate;
        OnChipUpdate();
        // Kept, so that OnDestroy takes the handler off the same field, even if Water finds none
        // by then.
        heard = Water;
        if (heard != null)
            heard.onWaterLevelUpdated += OnChipUpdate;
    }

    protected override void OnDestroy()
    {
        chip.onSlotUpdated = (chip.onSlotUpdated - OnChipUpdate)!;
        if (heard != null)
            heard.onWaterLevelUpdated -= OnChipUpdate;
    }

    /// <summary>
    /// A level of 3 reaches cups in row 3 and below, unless a branch holds them or they are already
    /// breaking.
    /// </summary>
    bool IsReached(WaterField water) => chip is { destroying: false, slot: { } slot } && water.GetWaterLevel() >= slot.y && !IsBlocked();

    public void OnChipUpdate()
    {
        if (Object.IsActiveInTree && Water is { } water && IsReached(water))
            StartRoutine(BreakRoutine(water));
    }

    IEnumerator BreakRoutine(WaterField water)
    {
        // Each update may start another of these routines, and the board may change while they
        // wait. So the condition is checked again afterwards, and once destroying is set the
        // others end there.
        yield return Utils.WaitFor(() => SessionAssistant.main.CanIWait() && Object.LocalPosition.LengthSquared() <= SamePlace, 0);
        if (!IsReached(water))
            yield break;
        chip.destroyable = true;
        chip.DestroyChip(Solution.NextId(), "", "");
    }

    public override IEnumerator Destroying(string affectorType)
    {
        const string Motion = "motion";
        chip.busy = true;
        chip.destroying = true;
        yield return Wait.Seconds(.1f);
        SessionAssistant.main.SetScore(1);
        foreach (var renderer in Object.GetAllBelow<Renderer>())
            (renderer.SortingLayer, renderer.Order) = ("SlotFront", 1000);
        if (spineSpriteController is { skeletonAnimation: { } figure } view)
        {
            view.ActiveRenderer = SpineSpriteController.Active.Skeleton;
            // Attached only while the motion plays, so the event can't raise the water again in
            // the animations after it.
            figure.Skeleton.State.Event += AddWaterLevel;
            view.PlayAnimation(Motion, false);
            yield return Wait.Seconds(figure.Skeleton.Data.FindAnimation(Motion)?.Duration ?? 0);
            figure.Skeleton.State.Event -= AddWaterLevel;
            chip.ParentRemove();
            view.PlayDestroyAnimation();
            while (view.IsDestroying())
                yield return null;
        }
        chip.ParentRemove();
    }

    void AddWaterLevel(TrackEntry trackEntry, SkeletonEvent told)
    {
        if (told.Name != "point")
            return;
        AudioAssistant.main.Shot("CoffeeCupCrush");
        Water?.AddWaterLevel(1);
        chip.objectOnField.RemoveFromCache();
    }
}
