/*
 * Wraps a piece in a drop, shrinks that piece while it is inside, and raises the water when the
 * drop is crushed. Crush runs once: it detaches the drop from the piece, starts CrushRoutine and
 * takes the wear off. The routine either flies the drop to the target bar or bursts it in place,
 * then destroys it. The destroying flag is shared between drops, since each counts the others that
 * are going.
 */
namespace Lirra.Game;

/// <summary>A drop round a piece. When the piece goes it bursts, and the water rises.</summary>
public sealed class WaterDrop : Component, IChipWear, IWaitForSlotContentEvent<Branch>
{
    /// <summary>Of the piece inside.</summary>
    const float ContentScale = 0.85f;

    /// <summary>Rows.</summary>
    public int addWaterLevel = 1;

    Chip? wearer;
    ObjectOnField? registration;
    SpineSpriteController spineSpriteController = null!;
    bool _quitting;

    public string Name => Object.Name;
    public ChipWearType wearType => ChipWearType.WaterDrop;
    public Chip? chip { get => wearer.OrNone(); set => wearer = value; }
    /// <summary>
    /// Looked up at first use, so it works before OnStart.
    /// </summary>
    public ObjectOnField objectOnField => registration ??= Get<ObjectOnField>()!;
    public bool destroying { get; private set; }

    public ObjectOnField GetObject() => objectOnField;

    protected override void OnStart()
    {
        spineSpriteController = Get<SpineSpriteController>()!;
        if (chip is not { } piece)
            return;
        // Under a Branch the drop stays still until OnSlotContentDestroyed starts its idle
        // animations.
        if (!piece.HasSibling<Branch>())
            spineSpriteController.PlayIdleAnimations();
        piece.contentScale = new(ContentScale);
        piece.UpdateContentScale();
    }

    public void OnSlotContentDestroyed()
    {
        // No animation is started when content is destroyed only because the game quits.
        if (!_quitting)
            Get<SpineSpriteController>()?.PlayIdleAnimations();
    }

    protected override void OnQuit() => _quitting = true;

    public void Crush()
    {
        if (destroying)
            return;
        // Set before the routine starts, so that the drop is included in its own count of flying
        // ones.
        destroying = true;
        // Read before the drop is detached, as RemoveWear is still to be called on it.
        var piece = chip;
        Object.SetParent(null);
        StartRoutine(CrushRoutine());
        piece?.RemoveWear(ChipWearType.WaterDrop);
    }

    IEnumerator CrushRoutine()
    {
        const string Burst = "burst";
        if (FieldAssistant.main.FindMechanic<WaterField>() is { } water)
            water.AddWaterLevel(addWaterLevel);
        if (FieldAssistant.main.currentField is not { } field)
        {
            Object.Destroy();
            yield break;
        }
        // Fetched again, so that the routine doesn't depend on OnStart having run.
        spineSpriteController = Get<SpineSpriteController>()!;
        // Drops that burst in the same moment count each other: only as many fly as are wanted.
        var flying = field.cacheObjects.GetObjects<WaterDrop>(ObjectTypeOnField.WaterDrop, withDestroying: true).Count(static drop => drop is { destroying: true });
        // With 2 still wanted and 3 going, 2 >= 3 fails and the drop bursts in place.
        if (Targets.main.IsTargetActive(FieldTarget.WaterDrop) && SessionAssistant.main.WaterDropsLeft >= flying && ChipTargetBar.main is { } bar)
        {
            spineSpriteController.ToggleRenderer();
            yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.WaterDrop, false);
            AudioAssistant.main.Shot("TeardropCrush");
        }
        else if (spineSpriteController.skeletonAnimation?.Skeleton.Data.FindAnimation(Burst) is { } burst)
        {
            // A drop that bursts here must no longer count as flying for the others.
            objectOnField.RemoveFromCache();
            spineSpriteController.ActiveRenderer = SpineSpriteController.Active.Skeleton;
            spineSpriteController.PlayAnimation(Burst, false);
            AudioAssistant.main.Shot("TeardropCrush");
            Content.GetItem("DropBursts", Object.Position);
            // Keeps the object until the burst has played; without such an animation it is
            // destroyed at once.
            yield return Wait.Seconds(burst.Duration);
        }
        Object.Destroy();
    }
}
