/*
 * Decides where a ladybird goes. It starts from the slots that can be hit and that no ladybird has
 * claimed, and tries in turn: sparks for an active lantern target, slots that serve the active
 * targets, sparks once more, then whatever is available. FindTarget draws one and claims it in
 * targetStack, and the claim lasts until Destroying or OnDestroy removes it; FindTargets follows
 * the same order but lists the candidates and claims nothing. After a flight IsTargetCorrect tells
 * whether the claimed slot still serves a target.
 */
namespace Lirra.Game;

public sealed partial class Ladybird
{
    /// <summary>Looks for the slot that helps the open targets most.</summary>
    public sealed class SearchingTarget(Ladybird ladybird)
    {
        static List<FieldTarget> ActiveTargets => Targets.main.activeTagets;

        /// <summary>A slot that from now on is no other's, or null when there is none at the moment.</summary>
        public Slot? FindTarget()
        {
            var available = GetAvailableSlots();
            if (available.Count == 0)
                return null;
            var chosen = Choose(available);
            targetStack.Add(chosen);
            return chosen;
        }

        Slot Choose(List<Slot> available)
        {
            if (GetPriorityTargets(available) is { Count: > 0 } priority)
                return Any(priority);
            // Each target names one slot, so that all have the same chance, however many slots would serve it.
            var picks = new List<Slot>();
            foreach (var fieldTarget in ActiveTargets)
                if (FindFieldTargets(fieldTarget, available) is { Count: > 0 } candidates)
                {
                    var pick = Any(candidates);
                    picks.Add(pick);
                    // Keeps the slot from being picked for a second target as well. If 20 slots
                    // serve one target and a single other slot serves another, each target still
                    // has half the chances.
                    available.Remove(pick);
                }
            if (picks.Count > 0)
                return Any(picks);
            // Having no picks means that nothing was removed, so available is still whole and not
            // empty here.
            if (NightLantern.NeedsSparks && available.FindAll(IsSpark) is { Count: > 0 } sparks)
                return Any(sparks);
            return Any(available);
        }

        /// <summary>
        /// Needs at least one slot, as an empty list has no valid index. Choose checks each list
        /// before the draw, and FindTarget has checked available.
        /// </summary>
        static Slot Any(List<Slot> slots) => slots[Dice.Range(0, slots.Count)];

        static bool IsSpark(Slot slot) => slot.chip?.logic is Spark;

        /// <summary>Everything worth flying to, best first.</summary>
        public List<Slot> FindTargets()
        {
            var available = GetAvailableSlots();
            if (available.Count == 0)
                return available;
            if (GetPriorityTargets(available) is { Count: > 0 } priority)
                return priority;
            var found = new List<Slot>();
            foreach (var fieldTarget in ActiveTargets)
            {
                var candidates = FindFieldTargets(fieldTarget, available);
                found.AddRange(candidates);
                available.RemoveAll(candidates.Contains);
            }
            if (found.Count > 0)
                return found;
            return NightLantern.NeedsSparks && available.FindAll(IsSpark) is { Count: > 0 } sparks ? sparks : available;
        }

        /// <summary>Where a hit would change anything and no other ladybird is going. Free special pieces are too good for it.</summary>
        static List<Slot> GetAvailableSlots()
        {
            var boostersWanted = ActiveTargets.Contains(FieldTarget.AllBoosters);
            var slots = new List<Slot>();
            // An empty slot passes the busy test, since a missing chip doesn't match the pattern.
            foreach (var slot in Slot.all.Values)
                if (slot.Exists() && slot.visible && slot.CanCrushObject() && slot.chip is not { busy: true } && !targetStack.Contains(slot)
                    && (boostersWanted || !IsFreeBooster(slot)))
                    slots.Add(slot);
            return slots;
        }

        /// <summary>
        /// A booster is free when nothing blocks it, no ice lies on it and its kind is not itself
        /// wanted. One under ice can therefore still be chosen.
        /// </summary>
        static bool IsFreeBooster(Slot slot)
            => slot.chip is { } chip && chip.IsBooster() && !slot.holder.IsBlocked(withDestroying: false)
               && !Targets.main.IsChipTargetActive(chip.chipType) && !slot.holder.Have<Ice>(withDestroying: false);

        /// <summary>
        /// May come back empty even with sparks on the board, since FindOptimalSlots can drop them
        /// all; the callers then go on to the other targets.
        /// </summary>
        List<Slot> GetPriorityTargets(List<Slot> available)
            => ActiveTargets.Contains(FieldTarget.Lantern) && NightLantern.NeedsSparks
                ? FindOptimalSlots(available.FindAll(static slot => slot.chip is { destroying: false, logic: Spark }))
                : [];

        List<Slot> FindFieldTargets(FieldTarget fieldTarget, List<Slot> available)
        {
            var kind = TargetKinds.Of(fieldTarget);
            // The guarded arm for coffee must stand before the general Way arm to be reached.
            // Coffee goes straight to its routes, while the other collectibles are freed first. An
            // aim not listed gives no slots.
            return kind.Aim switch
            {
                LadybirdAim.Found => available.FindAll(kind.IsIn),
                LadybirdAim.BestFound => FindOptimalSlots(available.FindAll(kind.IsIn)),
                LadybirdAim.Anywhere => FindOptimalSlots(available),
                LadybirdAim.Way when fieldTarget == FieldTarget.DrinkCoffee => FindOptimalSlots(OnRoutes(FindAll(kind), available)),
                LadybirdAim.Way => FindWayForCollectible(kind, available),
                _ => [],
            };
        }

        // Collected things

        static List<Slot> FindAll(TargetKind kind) => [.. Slot.all.Values.Where(slot => kind.IsIn(slot))];

        static List<Slot> Route(Slot slot) => slot.chip?.logic switch
        {
            SugarChip sugar => sugar.fallingPath.availableSlots,
            CoffeeCupChip cup => cup.fallingPath.availableSlots,
            _ => [],
        };

        /// <summary>
        /// Pieces may share slots on their ways. Each slot is listed once, so that it gets no
        /// double chance in a draw.
        /// </summary>
        static List<Slot> OnRoutes(List<Slot> pieces, List<Slot> available)
        {
            var found = new List<Slot>();
            foreach (var piece in pieces)
                foreach (var slot in Route(piece))
                    if (available.Contains(slot) && !found.Contains(slot))
                        found.Add(slot);
            return found;
        }

        /// <summary>
        /// False without a board or without water on it, otherwise true while the level is below
        /// the field's height.
        /// </summary>
        static bool WaterStillRises()
            => FieldAssistant.main is { currentField: { } field } board && board.FindMechanic<WaterField>() is { } water && water.GetWaterLevel() < field.height;

        /// <summary>First it is freed, then its way down is cleared.</summary>
        List<Slot> FindWayForCollectible(TargetKind kind, List<Slot> available)
        {
            // Searches the whole board and not just available: a piece that can't be hit itself
            // may still have a way to clear.
            var pieces = FindAll(kind);
            var covered = pieces.FindAll(static slot => !targetStack.Contains(slot) && slot.holder.IsBlocked(withDestroying: false));
            if (covered.Count > 0)
                return covered;
            if (kind.Target == FieldTarget.Oyster && WaterStillRises()
                && available.FindAll(static slot => slot.chip?.HasWear(ChipWearType.WaterDrop) == true) is { Count: > 0 } drops)
                return drops;
            // As covered was empty, whatever is still blocked here is already claimed in
            // targetStack. Only the ways of the free pieces are left to consider.
            pieces.RemoveAll(static slot => slot.holder.IsBlocked(withDestroying: false));
            if (pieces.Count == 0)
                return [];
            if (ladybird.seed == "CrossBomb" && FindBestLine(pieces, available) is { Count: > 0 } lines)
                return lines;
            return FindOptimalSlots(OnRoutes(pieces, available));
        }

        List<Slot> FindBestLine(List<Slot> pieces, List<Slot> available)
        {
            Side[] sides = ladybird.seedValue == 1 ? [Side.Bottom, Side.Top] : [Side.Left, Side.Right];
            var (best, found) = (0, new List<Slot>());
            foreach (var slot in OnRoutes(pieces, available))
            {
                var score = Potential.GetFromArea(CrossBomb.GetDangeredInThatSlot([], slot, sides));
                if (score > best)
                {
                    // A better score empties the list and an equal one joins it: 0, 4, 4, 2 leaves
                    // the two slots with 4. If no line scores above 0, the slots with 0 stay.
                    best = score;
                    found.Clear();
                }
                if (score == best)
                    found.Add(slot);
            }
            return found;
        }

        /// <summary>Those worth most. Beside the ladybird everything is hit when it takes off, so it doesn't fly there.</summary>
        List<Slot> FindOptimalSlots(List<Slot> slots)
        {
            var (best, found) = (-1, new List<Slot>());
            foreach (var slot in slots)
            {
                if (ladybird.chip.slot is { } home && Array.Exists(Utils.straightSides, side => home[side] == slot))
                    continue;
                var potential = Potential.Get(slot);
                if (potential > best)
                {
                    best = potential;
                    found.Clear();
                }
                if (potential == best)
                    found.Add(slot);
            }
            // Comes after the scoring: if all of the best already have the bird's jam, the result
            // is empty, and the second best are not taken instead.
            if (ladybird.chip.jamType is var jam && jam != "")
                found.RemoveAll(slot => Jam.GetType([slot]) == jam);
            return found;
        }

        /// <summary>Whether the slot that it has reached still serves an open target.</summary>
        public bool IsTargetCorrect()
        {
            // A false answer makes Destroying search again while it has flights left. It is also
            // the answer when no target is active any more.
            if (ladybird.target is not { } target || !target.CanCrushObject())
                return false;
            foreach (var fieldTarget in ActiveTargets)
                if (Serves(target, fieldTarget))
                    return true;
            return false;
        }

        bool Serves(Slot target, FieldTarget fieldTarget)
        {
            var kind = TargetKinds.Of(fieldTarget);
            if (kind.Aim == LadybirdAim.Anywhere)
                return true;
            // Given this one slot alone, FindFieldTargets tells whether it is fit, not whether it
            // is the best on the board.
            if (kind.Aim != LadybirdAim.Way)
                return FindFieldTargets(fieldTarget, [target]).Count > 0;
            if (fieldTarget == FieldTarget.Oyster)
            {
                if (FieldAssistant.main.FindMechanic<WaterField>() == null)
                    return false;
                if (WaterStillRises() && target.chip?.FindWear(ChipWearType.WaterDrop) is { destroying: false })
                    return true;
            }
            // FindWayForCollectible wouldn't answer this: it returns unclaimed covered pieces
            // whatever list it is given, so any slot would seem to serve. Here the slot must lie
            // on the route of a piece that is not being destroyed.
            return FindAll(kind).Exists(slot => slot.chip is { destroying: false } && Route(slot).Contains(target));
        }
    }
}
