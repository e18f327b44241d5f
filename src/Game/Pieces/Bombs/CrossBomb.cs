namespace Lirra.Game;

/// <summary>
/// Sends a rocket along each of its sides: a line bomb has two, the cross all four. Some turn between lying and standing while
/// they wait, so that it matters when they are set off.
/// </summary>
public sealed partial class CrossBomb : IBomb, ISlotGravityChanged
{
    /// <summary>Slots that a line reaches at the most, the first included.</summary>
    const int Reach = 24;

    public string type = "CrossBomb";

    /// <summary>Where the rockets go.</summary>
    public Side[] sides = [Side.Left, Side.Right, Side.Top, Side.Bottom];

    /// <summary>It turns while it waits.</summary>
    public bool rotation;

    /// <summary>Seconds between two turns.</summary>
    public float waitingDuration;

    /// <summary>Template of the rocket.</summary>
    public GameObject? fireball;

    readonly List<Chip> freezed = [];

    public override string GetChipType() => type;

    // What a line would hit

    public override List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType)
    {
        if (chip.slot is not { } slot)
            return stack;
        stack.Add(slot);
        foreach (var side in sides)
            GetDangeredWave(stack, slot.coord, side);
        return stack;
    }

    public static List<Slot> GetDangeredWave(List<Slot> stack, int2 coord, Side side)
    {
        var step = Utils.SideOffset(side);
        for (var i = 0; i < Reach; i++, coord += step)
        {
            var slot = Slot.GetSlot(coord);
            Slot.GetDangeredArea(stack, slot);
            if (IsBreakSlot(slot))
                break;
        }
        return stack;
    }

    /// <summary>What a cross bomb that is dropped on a slot would hit.</summary>
    public static List<Slot> GetDangeredInThatSlot(List<Slot> stack, Slot target, Side[] sides)
    {
        if (target.chip is { } there)
            there.GetDangeredArea(stack, CrushingType.Crushing);
        else if (!stack.Contains(target))
            stack.Add(target);
        foreach (var side in sides)
            GetDangeredWave(stack, target.coord, side);
        return stack;
    }

    /// <summary>A cookie that lies open: it is hit and stops the rocket.</summary>
    public static bool IsBreakSlot(Slot? slot)
        => slot is { visible: true, chip: { chipType: "Cookie", destroying: false } }
           && !slot.holder.IsBlocked(withDestroying: false) && slot.HasProperty(Slot.Property.Destroyable);

    public static void Crush(Slot? slot, int solutionId, string jamType) => Explosion.Hit(slot, solutionId, jamType, flashDelay: 0.25f);

    void UnFreezAll() => Explosion.UnFreeze(freezed);

    public override IEnumerator Destroying(string affectorType)
    {
        const float SettleSpeed = 10;

        chip.destroying = true;
        chip.busy = true;
        if (Explosion.FindSlot(chip) is not { } slot)
            yield break;
        spineController.OrNone()?.SetSpineMask(MaskInteraction.None);
        yield return null;

        // Set off while still moving, it first comes to rest.
        while (Object.LocalPosition is var away && away != Vector3.Zero)
        {
            var step = SettleSpeed * Clock.Delta;
            Object.LocalPosition = away.Length() <= step ? Vector3.Zero : away - Vector3.Normalize(away) * step;
            yield return null;
        }

        Explosion.DropGold(chip);
        if (!isLineMix)
            AudioAssistant.main.Shot("CrossBombCrush");
        AnimationAssistant.main.FieldQuake();
        chip.Play("Destroying");
        AnimationAssistant.main.PlayEffect("CrossBombCrush", Object.Position);

        List<Slot> breakSlots = [], crushedSlots = [];
        var waves = new List<Wave>();
        foreach (var side in sides)
            waves.Add(Launch(slot.coord, side, breakSlots, crushedSlots));
        if (IsBreakSlot(slot))
            breakSlots.Add(slot);
        Crush(slot, chip.belongsToSolutionId, chip.jamType);
        crushedSlots.Add(slot);
        yield return RunWavesRoutine(waves);
        UnFreezAll();
        yield return Explosion.End(chip, static data => data.activated_crossbomb++, 0.2f);
    }

    Wave Launch(int2 start, Side side, List<Slot> breakSlots, List<Slot> crushedSlots)
    {
        var wave = new Wave(start, side, fireball, breakSlots, crushedSlots, chip.jamType, chip.belongsToSolutionId);
        freezed.AddRange(wave.FreezeChips());
        return wave;
    }

    /// <summary>Lets rockets run side by side, a slot each 0.07 seconds, until all have ended.</summary>
    public static IEnumerator RunWavesRoutine(List<Wave> waves)
    {
        foreach (var wave in waves)
            wave.ThrowRocket();
        var (time, path) = (0f, 0);
        while (waves.Count > 0)
        {
            time += Clock.Delta;
            if (time >= PerChipDuration)
            {
                time -= PerChipDuration;
                for (var i = 0; i < waves.Count; i++)
                    if (!waves[i].Spread(path, true))
                    {
                        if (waves[i].withBreaker)
                            waves[i].Stop();
                        waves.RemoveAt(i--);
                    }
                path++;
            }
            foreach (var wave in waves)
                wave.Spread(path, false);
            yield return null;
        }
    }
}
