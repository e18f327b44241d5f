/*
 * Merges the ladybird with the special piece that it was swapped with. The routine lets both
 * orbit, then replaces them with birds from CreateMixed: one that carries the partner's kind as
 * its seed, or a swarm if the partner is a ladybird too. Each new bird is shielded until its clip
 * has ended, then sent off through DestroyChip. The old ladybird is hidden last, since the hits on
 * the slot and its neighbours still read the solution id and jam from it.
 */
namespace Lirra.Game;

// Swapped onto another special piece.
public sealed partial class Ladybird
{
    /// <summary>Seconds between two of a swarm, and how far apart they rise, in slots: so each is seen.</summary>
    const float SwarmPause = .11f, SwarmGap = .35f;

    /// <summary>A bomb comes along to the target; another ladybird makes a swarm.</summary>
    public void LadybirdsMix(Chip secondary) => StartRoutine(LadybirdsMixRoutine(secondary));

    IEnumerator LadybirdsMixRoutine(Chip secondary)
    {
        var mixSlot = chip.swapInfo.isChipMain ? chip.slot : secondary.slot;
        Explosion.Hold(chip, secondary);
        if (secondary.logic is SimpleBomb or Ladybird or CrossBomb)
            AudioAssistant.main.Shot(secondary.logic switch
            {
                SimpleBomb => "ComboLadybirdSimpleBomb",
                Ladybird => "ComboTwoLadybird",
                _ => "ComboLadybirdCrossBomb",
            });
        var main = chip.swapInfo.isChipMain ? chip : secondary;
        yield return Explosion.Orbit(chip, secondary, main.Object.Position, MathF.Tau, static progress => 1 - EasingFunctions.easeInOutQuad(progress));
        if (!secondary.Exists() || mixSlot == null)
        {
            // The partner or the place has gone: the ladybird goes off alone.
            chip.destroyable = true;
            chip.DestroyChip(chip.belongsToSolutionId, "", "");
            yield break;
        }
        secondary.Minimize();
        yield return null;

        var isSwarm = secondary.chipType == "Ladybird";
        chip.objectOnField.RemoveFromCache();
        // The new birds keep their own targetValue. A partner bomb keeps its value as well, and
        // DropBomb zeroes that of the copy.
        chip.targetValue = 0;
        if (isSwarm)
        {
            secondary.objectOnField.RemoveFromCache();
            secondary.targetValue = 0;
        }
        var birds = new List<Chip>();
        // With ladyReplicates at 0 a swarm has 3 birds, at 2 it has 7. These are marked as
        // duplicates and release no more; the single bird of a bomb mix isn't, and brings its
        // replicates at the take-off.
        var count = isSwarm ? 2 * ladyReplicates + 3 : 1;
        for (var i = 0; i < count; i++)
        {
            birds.Add(CreateMixed(secondary, mixSlot, isSwarm));
            // Centres the row on the slot: three birds stand at -0.35, 0 and 0.35 slots.
            birds[i].Object.Position += new Vector3((i - (count - 1) / 2f) * SwarmGap * ProjectParameters.main.slot_offset, 0, 0);
        }
        chip.Minimize();
        SessionAssistant.main.EventCounter();
        foreach (var bird in birds)
        {
            var player = bird.Get<ClipPlayer>();
            // The bird may vanish during the wait; OrNone then ends the loop, and the check below
            // skips it.
            while (player.OrNone()?.IsPlaying == true)
                yield return null;
            if (!bird.Exists())
                continue;
            bird.destroying = false;
            bird.destroyable = true;
            bird.Object.Name = "Ladybird";
            bird.jamType = chip.jamType;
            bird.DestroyChip(chip.belongsToSolutionId, "", "");
            if (bird != birds[^1])
                yield return Wait.Seconds(SwarmPause);
        }
        mixSlot.Crush(chip.belongsToSolutionId, chip.jamType, "");
        // The same sides that the GetDangeredChipsWith methods report for such a mix.
        foreach (var side in isSwarm ? Utils.allSides : Utils.straightSides)
            NeighborMustDie(mixSlot.coord + side);
        secondary.OrNone()?.HideChip(false);
        chip.busy = false;
        chip.HideChip(false);
    }

    Chip CreateMixed(Chip secondary, Slot mixSlot, bool isSwarm)
    {
        // If both pieces are coloured, either colour has an even chance; if only the partner is,
        // its colour is taken. A colourless partner gives a plain bird, whatever the ladybird's
        // colour.
        var color = secondary.IsColored() ? Chip.chipTypes[Dice.Value > 0.5f && chip.IsColored() ? chip.id : secondary.id] : "";
        var bird = Content.GetItem<Chip>("Ladybird" + color)!;
        bird.destroyable = false;
        bird.Object.Position = mixSlot.Object.Position;
        bird.belongsToSolutionId = chip.belongsToSolutionId;
        bird.Object.LocalScale = Vector3.One;
        bird.Object.Add<SkipMasking>();
        bird.Object.SetParent(FieldAssistant.main.currentField!.folder);
        bird.jamType = chip.jamType;
        var ladybird = (Ladybird)bird.logic;
        if (isSwarm)
            ladybird._isDuplicate = true;
        else
        {
            ladybird.seed = secondary.chipType;
            if (secondary is { chipType: "CrossBomb", logic: CrossBomb cross })
            {
                // DropBomb turns this back into rotationState, and FindBestLine chooses the sides
                // to score by it.
                ladybird.seedValue = cross.rotationState ? 1 : 0;
                ladybird.spineController.OrNone()?.SetSkin(skinCrossBombMix);
            }
            else
                ladybird.spineController.OrNone()?.SetSkin(skinSimpleBombMix);
        }
        // Until it takes off nothing else may set it off.
        bird.destroying = true;
        return bird;
    }
}
