/*
 * Handles a colour bomb swapped onto a special piece. ColorMix remembers the partner as the seed
 * and starts the ordinary Destroying, which throws missiles; as each one lands, Seed swaps the
 * piece it hit for one of the partner's kind, and the final crush sets those off. ColorBombMix
 * doesn't use the missiles: its routine whirls both bombs together, then crushes the board ring by
 * ring.
 */
namespace Lirra.Game;

// Swapped onto another special piece.
public sealed partial class ColorBomb
{
    /// <summary>
    /// Must be set before Destroying starts, which throws its first missile at this piece and
    /// copies its kind into seedType.
    /// </summary>
    Chip? seed;
    string seedType = "";

    /// <summary>The other piece's kind spreads: every piece that a missile hits becomes one like it.</summary>
    public void ColorMix(Chip secondary)
    {
        seed = secondary;
        StartRoutine(Destroying(""));
    }

    void Seed(MissileTarget missile)
    {
        var target = missile.chip;
        // A piece turned down here remains the missile's target, so it still burns and is crushed
        // as it is.
        if (!target.logic.IsSeedable() || target.destroying || target.slot is not { } slot || slot.holder.IsBlocked(withDestroying: false))
            return;
        target.CrushAllWear();
        var field = FieldAssistant.main.currentField!;
        Chip? born;
        if (target.logic is MoveChip move)
        {
            // A move piece isn't simply replaced: it has to live on to fly and give its moves. It
            // therefore leaves the slot first, and the new piece is born in the emptied place with
            // the old one's id.
            target.destroying = true;
            target.busy = true;
            target.ResetImpulse();
            target.ParentRemove();
            var session = SessionAssistant.main;
            // On the piece itself: the flight may last longer than the bomb.
            target.StartRoutine(move.FlyWhenDestroyed(session.moveChipCountTotal - session.moveChipCountDone.Value, false, true));
            born = field.GetNewBooster(slot.coord, seedType, slot.Object.Position, target.id);
        }
        else
            born = field.AddPowerup(slot.coord, seedType == "CrossBomb" ? Dice.Value > 0.5f ? "HLineBomb" : "VLineBomb" : seedType);
        if (born == null)
            return;
        born.belongsToSolutionId = chip.belongsToSolutionId;
        // From here on the missile stands for the new piece, so the fire and the final crush reach
        // that one and not the piece it replaced.
        missile.chip = born;
    }

    /// <summary>Two colour bombs clear the whole board, in square rings from where they meet.</summary>
    public void ColorBombMix(Chip secondary) => StartRoutine(ColorBombMixRoutine(secondary));

    IEnumerator ColorBombMixRoutine(Chip secondary)
    {
        Explosion.Hold(chip, secondary);
        AudioAssistant.main.Shot("ComboTwoColorBomb");
        AnimationAssistant.main.PlayEffect("ColorBombMix", Object.Position);
        yield return CollapseRoutine(secondary);
        spineController.OrNone()?.SetTimeScale(5);
        if (secondary.Exists())
            secondary.Object.IsActive = false;
        yield return Wait.Seconds(0.8f);

        chip.Play("Destroying");
        if (chip.slot is { } home)
        {
            // The centre must stay out of the dictionary: no ring passes through it, so the loop
            // over the rings would never end.
            var center = home.coord;
            var slots = new Dictionary<int2, Slot>(int2.Comparer);
            foreach (var slot in Slot.all.Values)
                if (slot.visible && slot.coord != center)
                {
                    slots[slot.coord] = slot;
                    // Held until its ring arrives, where Crush releases it.
                    if (slot.chip is { destroyable: true } waiting)
                        waiting.busy = true;
                }
            // The bomb itself can't be destroyed: this reaches only what lies under it.
            home.Crush(chip.belongsToSolutionId, chip.jamType, "");
            for (var radius = 1; slots.Count > 0; radius++)
            {
                foreach (var corner in Utils.slantedSides)
                {
                    // Each corner starts one edge of the ring, walked for 2 * radius cells and
                    // ending just short of the next corner, so no cell is visited twice. Radius 1
                    // covers 8 cells, radius 2 covers 16; cells without a waiting slot are
                    // skipped.
                    var cell = center + Utils.SideOffset(corner) * radius;
                    var along = Utils.RotateSide(corner, 3);
                    for (var i = 0; i < 2 * radius; i++, cell += along)
                        if (slots.Remove(cell))
                            Crush(cell);
                }
                yield return Wait.Seconds(0.1f);
            }
        }
        while (chip.IsPlaying("Destroying"))
            yield return null;
        chip.HideChip(true);
        if (secondary.Exists())
        {
            secondary.ParentRemove();
            secondary.Object.Destroy();
        }
    }

    /// <summary>Two turns, wide at first, in which both grow.</summary>
    IEnumerator CollapseRoutine(Chip secondary)
    {
        const float Widest = 3;
        chip.PlaceToForeground(50);
        secondary.PlaceToForeground(50);
        // The width factor rises from 1 to 3 at half time, then falls to 0: 2 at a quarter, 1.5 at
        // three quarters. Both halves give 3 in the middle, so there is no jump.
        return Explosion.Orbit(chip, secondary, Object.Position, 2 * MathF.Tau,
            static progress => progress < 0.5f ? 1 + (Widest - 1) * 2 * progress : Widest * (1 - 2 * (progress - 0.5f)), growth: 1.5f);
    }
}
