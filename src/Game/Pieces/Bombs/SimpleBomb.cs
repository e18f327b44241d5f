namespace Lirra.Game;

/// <summary>Blasts a square without its corners, ring by ring. Two of them make one of twice the radius.</summary>
public sealed class SimpleBomb : IBomb
{
    const float WaveDuration = 0.2f;

    /// <summary>Rings of the blast: 1 hits the four neighbours.</summary>
    [Range(1, 6)] public int radius = 1;

    readonly List<Chip> freezed = [];
    float splash = 1;

    public override string GetChipType() => "SimpleBomb";

    public override List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType)
    {
        if (chip.slot is not { } slot)
            return stack;
        stack.Add(slot);
        return GetDangeredExplosionChips(stack, slot.coord, radius);
    }

    public static List<Slot> GetDangeredExplosionChips(List<Slot> stack, int2 center, int radius)
    {
        for (var ring = 1; ring <= radius; ring++)
            foreach (var cell in new Ring(center, ring))
                Slot.GetDangeredArea(stack, Slot.GetSlot(cell));
        return stack;
    }

    /// <summary>What two simple bombs would hit when one is swapped onto the other.</summary>
    public static List<Slot> GetDangeredChipsWithSimpleBomb(Slot from, Slot to)
        => GetDangeredExplosionChips([from, to], to.coord, 2 * ((from.chip?.logic as SimpleBomb)?.radius ?? 1));

    public override IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        if (Explosion.FindSlot(chip) is not { } slot)
            yield break;
        spineController.OrNone()?.SetSpineMask(MaskInteraction.None);
        var center = slot.coord;
        yield return null;

        Explosion.DropGold(chip);
        AudioAssistant.main.Shot("BombCrush");
        chip.Play("Destroying");
        AnimationAssistant.main.FieldQuake();
        AnimationAssistant.main.Explode(Object.Position, MathF.Sqrt(2) * (ProjectParameters.main.slot_offset * radius + 1), 20);
        if (AnimationAssistant.main.PlayEffect("SimpleBombCrush", Object.Position) is { } effect)
            effect.Size = splash;

        // Everything in reach stands still before the first piece goes.
        for (var ring = 1; ring <= radius; ring++)
            foreach (var cell in new Ring(center, ring))
                Freez(cell);
        var breaker = new HashSet<int2>(int2.Comparer);
        for (var ring = 1; ring <= radius; ring++)
        {
            foreach (var cell in new Ring(center, ring))
                if (breaker.Add(cell))
                    Crush(cell);
            yield return Wait.Seconds(WaveDuration);
        }
        UnFreezAll();
        yield return Explosion.End(chip, static data => data.activated_bomb++, WaveDuration);
    }

    void Freez(int2 cell)
    {
        if (Slot.GetSlot(cell) is { visible: true } slot && slot.HasProperty(Slot.Property.Destroyable))
            Explosion.Freeze(slot, freezed);
    }

    void UnFreezAll() => Explosion.UnFreeze(freezed);

    void Crush(int2 cell) => Explosion.Hit(Slot.GetSlot(cell), chip.belongsToSolutionId, chip.jamType, flashDelay: 0.1f);

    /// <summary>Another simple bomb was swapped onto this one.</summary>
    public void SimpleMix(Chip secondary) => StartRoutine(SimpleMixRoutine(secondary));

    IEnumerator SimpleMixRoutine(Chip secondary)
    {
        Explosion.Hold(chip, secondary);
        AudioAssistant.main.Shot("ComboTwoSimpleBomb");
        yield return Explosion.CollapseRoutine(chip, secondary);
        secondary.OrNone()?.HideChip(true);
        chip.destroyable = true;
        radius *= 2;
        splash = 1.6f;
        chip.slot?.Crush(chip.belongsToSolutionId, chip.jamType, "");
    }

    /// <summary>
    /// The cells up to a distance from the centre, inner ones too, without the four corners: rows from the bottom, each from the left.
    /// </summary>
    readonly struct Ring(int2 center, int distance)
    {
        public Enumerator GetEnumerator() => new(center, distance);

        public struct Enumerator(int2 center, int distance)
        {
            int dx = -distance, dy = -distance;

            public readonly int2 Current => new(center.x + dx, center.y + dy);

            public bool MoveNext()
            {
                do
                {
                    if (++dx > distance)
                    {
                        dx = -distance;
                        dy++;
                    }
                }
                while (Math.Abs(dx) == distance && Math.Abs(dy) == distance);
                return dy <= distance;
            }
        }
    }
}
