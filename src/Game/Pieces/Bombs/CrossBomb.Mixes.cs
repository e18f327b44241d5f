/*
 * Runs the two mixes of a cross bomb and predicts which slots they endanger. With a simple bomb,
 * both pieces whirl together in MinimizeMixRoutine, then waves start directly from here along
 * three lines in each direction. With another cross bomb, this one is given all four sides and
 * crushed through its own slot, so its ordinary destruction does the work. The static GetDangered
 * methods only collect slots and change nothing on the board.
 */
namespace Lirra.Game;

// Swapped onto a simple bomb, or onto another of its kind.
public sealed partial class CrossBomb
{
    bool isLineMix;

    public static List<Slot> GetDangeredWithCrossBomb(Slot from, Slot to)
    {
        // Both swapped slots count as hit, but the lines run from the destination only.
        // GetDangeredWave adds to this same list.
        List<Slot> stack = [from, to];
        foreach (var side in Utils.straightSides)
            GetDangeredWave(stack, to.coord, side);
        return stack;
    }

    public static List<Slot> GetDangeredChipsWithSimpleBomb(Slot from, Slot to)
    {
        List<Slot> stack = [from, to];
        // For the side Top at (4, 4) the lines start at (3, 4), (4, 4) and (5, 4).
        foreach (var side in Utils.straightSides)
            foreach (var start in ThreeLines(to.coord, side))
                GetDangeredWave(stack, start, side);
        return stack;
    }

    /// <summary>Starts of the line through a slot and of those to both sides of it.</summary>
    static int2[] ThreeLines(int2 coord, Side side) => [coord, coord + Utils.RotateSide(side, 2), coord + Utils.RotateSide(side, -2)];

    /// <summary>A simple bomb joins in: three lines in each of the four directions.</summary>
    public void CrossSimpleMix(Chip secondary) => StartRoutine(CrossSimpleMixRoutine(secondary));

    IEnumerator CrossSimpleMixRoutine(Chip secondary)
    {
        // slota belongs to whichever piece was the main one in the swap, and the waves start
        // there; slotb only gets the crush beneath it.
        var (slota, slotb) = chip.swapInfo.isChipMain ? (chip.slot, secondary.slot) : (secondary.slot, chip.slot);
        Explosion.Hold(chip, secondary);
        SessionAssistant.main.EventCounter();
        AudioAssistant.main.Shot("ComboCrossBombSimpleBomb");
        yield return MinimizeMixRoutine(chip, secondary);

        // The two can't be destroyed themselves: this reaches only what lies under them.
        slota?.Crush(chip.belongsToSolutionId, chip.jamType, "");
        slotb?.Crush(chip.belongsToSolutionId, chip.jamType, "");
        List<Slot> breakSlots = [], crushedSlots = [];
        var waves = new List<Wave>();
        // Four sides with three starts each make twelve waves. Without a main slot there are none,
        // and the clean-up below still runs.
        if (slota != null)
            foreach (var side in Utils.straightSides)
                foreach (var start in ThreeLines(slota.coord, side))
                    waves.Add(Launch(start, side, breakSlots, crushedSlots));
        yield return null;
        yield return RunWavesRoutine(waves);
        UnFreezAll();
        foreach (var mixed in new[] { chip, secondary })
            if (mixed.Exists())
            {
                mixed.busy = false;
                mixed.HideChip(true);
            }
    }

    /// <summary>Two pieces whirl around each other ever faster, grow, and shrink away.</summary>
    public static IEnumerator MinimizeMixRoutine(Chip a, Chip b)
    {
        const float Speed = 0.5f, Turns = 20, Growth = 0.5f;

        var t = 0f;
        var center = (a.Object.Position + b.Object.Position) / 2;
        // The angle at which a stands now, so that the whirl begins without a jump; b is kept
        // exactly opposite.
        var vo = MathF.Atan2(a.Object.Position.Y - center.Y, a.Object.Position.X - center.X);
        a.PlaceToForeground(1);
        b.PlaceToForeground(1);
        if (Content.GetItem("SimpleCrossMixEffect") is { } effect)
            effect.Position = center;
        // If either piece vanishes, the whirl just ends and the other isn't minimized.
        while (a.Exists() && b.Exists())
        {
            if (t >= 1)
            {
                a.Minimize();
                b.Minimize();
                yield break;
            }
            t += Speed * Clock.Delta;
            // Despite its name, Turns is in radians. The angle grows with the cube of t: 2.5
            // radians at half time, 20 at the end, a little over three full turns.
            var angle = Turns * MathF.Min(1, EasingFunctions.easeInQuad(t)) * t + vo;
            // Starts at half a slot_offset, where two neighbours stand, swells to 1 plus a quarter
            // of slot_offset at half time and shrinks to 0 at the end.
            var r = MathF.Sin(MathF.PI * t) + ProjectParameters.main.slot_offset * 0.5f * (1 - t);
            var arm = new Vector3(r * MathF.Cos(angle), r * MathF.Sin(angle), 0);
            a.Object.Position = center + arm;
            b.Object.Position = center - arm;
            a.Object.LocalScale = b.Object.LocalScale = new(1 + Growth * MathF.Min(1, t));
            yield return null;
        }
    }

    /// <summary>Another cross bomb joins in: rockets in all four directions, whatever sides the two had.</summary>
    public void LineMix(Chip secondary) => StartRoutine(LineMixRoutine(secondary));

    IEnumerator LineMixRoutine(Chip secondary)
    {
        Explosion.Hold(chip, secondary);
        AudioAssistant.main.Shot("ComboTwoCrossBomb");
        yield return Explosion.CollapseRoutine(chip, secondary);
        secondary.OrNone()?.Minimize();
        // The crush below has to reach the bomb itself this time, so it must be destroyable again;
        // sides and isLineMix have to be set before that crush too.
        chip.destroyable = true;
        // A copy, because TurnSides writes into the array and would otherwise alter the shared
        // list.
        sides = [.. Utils.straightSides];
        isLineMix = true;
        chip.slot?.Crush(chip.belongsToSolutionId, chip.jamType, "");
        // The partner, already minimized, is hidden only once the bomb has left its slot.
        while (chip.slot != null)
            yield return null;
        secondary.OrNone()?.HideChip(true);
    }
}
