/*
 * Takes sugar off the board at a matching exit, and makes it nod as a hint. Step watches for a
 * drop slot that accepts the type and, once the piece lies still, crushes its slot; Destroying
 * then sends it to the target bar or lets it tumble away. Apart from that, SugarsEffectOnField is
 * a routine for the whole board that asks GetNextSugarForEffect for one piece after the other.
 */
namespace Lirra.Game;

/// <summary>Sugar and sleeping pearls: they have to fall until they leave the board at an exit of their kind.</summary>
public sealed class SugarChip : CollectedChip, IConditionGenerate
{
    public enum SugarType { Sugar = 0, Sugar2 = 1, Sugar3 = 2, Oyster = 3 }

    const float SamePlace = 1e-10f;

    static readonly string[] clipNames = ["Destroying", "SugarHitBottom", "SugarHitTop", "SugarHitLeft", "SugarHitRight"];

    public SugarType type;

    SpineSpriteController? _spineSpriteController;
    /// <summary>
    /// Set once an exit has accepted the type, and kept from then on until the piece is free to go.
    /// </summary>
    bool needDestroying;

    public FallingPath fallingPath { get; private set; } = null!;

    public override string GetChipType() => type.ToString();
    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public override bool IsSeedable() => false;

    /// <summary>Pearls float up and are made below the surface.</summary>
    public bool CanGenerate(int2 coord) => type != SugarType.Oyster || FieldAssistant.main.FindMechanic<WaterField>() is { } water && coord.y < water.GetWaterLevel();

    public static bool IsSugarInTarget(LevelProfile level)
        => (level.targets & (FieldTarget.Sugar | FieldTarget.Sugar2 | FieldTarget.Sugar3 | FieldTarget.Oyster)) != 0;

    FieldTarget Target => type switch
    {
        SugarType.Sugar => FieldTarget.Sugar,
        SugarType.Sugar2 => FieldTarget.Sugar2,
        SugarType.Sugar3 => FieldTarget.Sugar3,
        SugarType.Oyster => FieldTarget.Oyster,
        _ => FieldTarget.None,
    };

    protected override void OnCreate()
    {
        fallingPath = new(chip);
        // Stays false until Step finds the piece at its exit and sets it for the crush.
        chip.destroyable = false;
        _spineSpriteController = Get<SpineSpriteController>();
        chip.onChipTouching += OnChipTouching;
    }

    protected override void OnDestroy() => chip.onChipTouching = (chip.onChipTouching - OnChipTouching)!;

    void OnChipTouching()
    {
        if (type == SugarType.Oyster && !chip.destroying)
            _spineSpriteController.OrNone()?.SwitchToNextAnimation();
    }

    protected override void Step()
    {
        if (chip.destroying || chip.slot is not { } slot || slot.holder.IsBlocked(withDestroying: true))
            return;
        needDestroying |= slot.dropSlot?.CanDropType(type.ToString()) == true;
        // The exit is noted even while the piece still moves; it goes only when idle and in the
        // middle of its slot, within 1e-5 units.
        if (!needDestroying || chip.busy || Object.LocalPosition.LengthSquared() > SamePlace)
            return;
        AudioAssistant.main.Shot(type == SugarType.Oyster ? "OysterInDropSlot" : "SugarInDropSlot");
        slot.dropSlot?.Dip();
        chip.destroyable = true;
        slot.Crush(Solution.NextId(), "", "");
    }

    public override IEnumerator Destroying(string affectorType)
    {
        chip.busy = true;
        chip.destroying = true;
        yield return Wait.Seconds(.2f);
        chip.ParentRemove();
        Tumbling.BringToFront(Object);
        if (SessionAssistant.main.GetCountOfEachTargetCount(Object.Name) <= 0 || ChipTargetBar.main is not { } bar)
        {
            yield return Tumbling.Run(chip);
            yield break;
        }
        chip.ResetImpulse();
        yield return bar.GameObjectToTargetBarRoutine(Object, Target, false);
    }

    /// <summary>While the player thinks, one sugar after the other nods the way it wants to go.</summary>
    public static IEnumerator SugarsEffectOnField()
    {
        var session = SessionAssistant.main;
        Slot? current = null;
        while (session.isPlaying)
        {
            yield return Utils.WaitForOrBreak(session.CanIWait, () => !session.interaction, 3);
            if (!session.interaction)
            {
                // Once interaction has been off, the round starts again from the top.
                current = null;
                while (!session.interaction)
                    yield return null;
                continue;
            }
            var sugar = GetNextSugarForEffect(current);
            // The slot is remembered, not the piece, so the order holds even if that sugar has
            // fallen or gone.
            current = sugar?.slot;
            if (sugar == null || current == null)
                continue;
            // A gravityDirection of Bottom gives "SugarHitBottom", one of clipNames.
            var clip = "SugarHit" + current.slotGravity.gravityDirection;
            sugar.Play(clip);
            while (sugar.Exists() && sugar.IsPlaying(clip))
                yield return null;
        }
    }

    /// <summary>In the order in which one reads: from the highest row on, each from the left.</summary>
    public static Chip? GetNextSugarForEffect(Slot? lastSugarPosition)
    {
        List<Slot> slots = [.. Slot.all.Values.Where(static slot => slot is { visible: true, chip: { busy: false, logic: SugarChip } })
            .OrderByDescending(static slot => slot.y).ThenBy(static slot => slot.x)];
        // The first that comes strictly after the last slot. With sugars at (1, 5), (4, 5) and (0,
        // 3) and the last at (1, 5), it is (4, 5), and then (0, 3).
        var next = lastSugarPosition == null ? null
            : slots.Find(slot => slot.y < lastSugarPosition.y || slot.y == lastSugarPosition.y && slot.x > lastSugarPosition.x);
        // After the last in order it begins again, so a single sugar nods each time; null if there
        // is none.
        return (next ?? slots.FirstOrDefault())?.chip;
    }
}
