/*
 * Plays boards frame by frame and checks how pieces fall and where they come to rest. One test
 * builds random levels from a seed, lets them settle, checks each slot and then hits some of them,
 * over several rounds. RandomLevel makes only boards that LevelCheck accepts, and Check with
 * CanFall holds the rules of a board at rest, so Settle has to run before it. The other test
 * follows one fixed board through its motion and counts pieces that stop for a moment on their
 * way.
 */
namespace Lirra.Tests.Board;

public class GravityTests : BoardTest
{
    /// <summary>A blocker that stays until the test takes it away.</summary>
    sealed class Stone : ISlotContent
    {
        public override ObjectOnField GetObject() => Get<ObjectOnField>() ?? Object.Add<ObjectOnField>();
        public override void Crush(int solutionId) { }
        public override bool CanBeCrushedByNearSlot() => false;
        public override bool IsMatchable() => false;
        public override bool CanItContainChip() => false;
        /// <summary>
        /// While the stone is being destroyed the answer depends on the caller: with withDestroying
        /// it still blocks, without it the slot already counts as free. CanFall asks with true, so
        /// a piece held by a vanishing stone is not expected to fall.
        /// </summary>
        public override bool IsBlocked(bool withDestroying) => withDestroying || !destroying;
    }

    /// <summary>
    /// Boards of any outline, with bent gravity, walls, teleports and blockers, hit again and again: everything comes to rest, every
    /// piece lies in one slot and every slot has at most one, nothing hangs over a hole into which it could fall, and no generator
    /// leaves its slot empty.
    /// </summary>
    [Fact]
    public void AnyBoardComesToRestWithEveryPieceInItsPlace()
    {
        // The seed sets both the game's Dice and the test's own Random, so a failure that names
        // its seed can be repeated by running that seed alone.
        for (var seed = 0; seed < 100; seed++)
        {
            Dice.Seed(seed);
            var random = new Random(seed);
            Play(RandomLevel(random));
            foreach (var slot in Slot.all.Values)
                if (random.Next(12) == 0 && slot.chip == null)
                    slot.holder.Add(new GameObject("Stone", slot.Object).Add<Stone>());
            for (var round = 0; round < 4; round++)
            {
                Settle();
                Check(seed);
                var solution = Solution.NextId();
                foreach (var slot in Slot.all.Values)
                    if (random.Next(3) == 0)
                        slot.Crush(solution, "", "");
                // Between 0 and 11 frames pass after the hit, so that Settle takes up the board at
                // different stages of the fall.
                Frames(random.Next(12));
            }
        }
    }

    /// <summary>A column that runs off sideways falls through its slots without a stop, each piece at the pace of the one ahead.</summary>
    [Fact]
    public void PiecesThatFollowOthersDontLandOnTheWay()
    {
        // Every 25 frames the slots (0, 2), (1, 0) and (2, 0) are emptied, which keeps the long
        // left column flowing off to the right.
        const int Round = 25;
        Play(["v  ", ".  ", ".  ", ".  ", ".  ", ".  ", ".. ", "...", "..."]);
        Settle();
        var landed = new Dictionary<Chip, int>();
        var stops = 0;
        for (var frame = 0; frame < 12 * Round; frame++)
        {
            if (frame % Round == 0)
                foreach (var slot in new[] { Slot.GetSlot(0, 2), Slot.GetSlot(1, 0), Slot.GetSlot(2, 0) })
                    slot!.chip?.Object.Destroy();
            Frames(1);
            // TryAdd keeps the first frame in which a piece lay in its slot's middle, and Remove
            // gives that frame back once the piece moves again. A rest of at most 2 frames counts
            // as a stop, except in the first 5 frames of a round, when the clearing itself sets
            // pieces moving. A piece that lands in frame 30 and leaves in frame 32 counts, as 32 %
            // 25 is 7; one that leaves in frame 27 doesn't.
            foreach (var slot in Slot.all.Values)
                if (slot.chip is { } chip)
                    if (chip.Object.LocalPosition == Vector3.Zero)
                        landed.TryAdd(chip, frame);
                    else if (landed.Remove(chip, out var since) && frame - since <= 2 && frame % Round > 4)
                        stops++;
        }
        Assert.InRange(stops, 0, 3);    // a match may open the way just after a landing
    }

    static LevelProfile RandomLevel(Random random)
    {
        var (width, height) = (random.Next(2, 10), random.Next(2, 10));
        var level = new LevelProfile { levelID = "random", targets = FieldTarget.Chip, targetsCount = [new("SimpleChipRed", 1)] };
        var field = level.currentField;
        (field.width, field.height) = (width, height);
        // One board in four draws its side afresh, and one in five is mixed: there the columns
        // right of width / 2 pull to the left. With a width of 6 these are columns 4 and 5.
        var side = random.Next(4) == 0 ? Utils.straightSides[random.Next(4)] : Side.Bottom;
        var mixed = random.Next(5) == 0;
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                if (random.Next(7) != 0)
                    field.slots.Add(new(x, y)
                    {
                        gravity = mixed && x > width / 2 ? Side.Left : side,
                        chipData = { type = random.Next(3) == 0 ? "" : "SimpleChip", color = -1 },
                        generator = { type = random.Next(4) == 0 ? GeneratorSettings.Type.Simple : GeneratorSettings.Type.None },
                    });
        // Each place is left out with a chance of one in seven, so a small board can end up with
        // no slot at all, and the picks from field.slots further down would then fail on an empty
        // list.
        if (field.slots.Count == 0)
            field.slots.Add(new(0, 0));
        if (LevelCheck.FindFault(level) != null)    // two gravities that face each other are no level
            foreach (var slot in field.slots)
                slot.gravity = side;
        foreach (var name in Chip.chipTypes)
            field.generatedChips.Add(new() { objectType = Enum.Parse<ObjectTypeOnField>("SimpleChip" + name), defaultValue = 10 });
        for (var i = random.Next(5); i > 0; i--)
            (random.Next(2) == 0 ? field.partitions_vertical : field.partitions_horizontal)[new(random.Next(width), random.Next(height))] = random.Next(3);
        // A teleport that makes the level faulty, such as one that leads pieces round in a circle,
        // is taken back at once, so the level returned has passed the check after each change of
        // this kind.
        for (var i = random.Next(3); i > 0; i--)
        {
            var slot = field.slots[random.Next(field.slots.Count)];
            slot.teleport = field.slots[random.Next(field.slots.Count)].position;
            if (LevelCheck.FindFault(level) != null)
                slot.teleport = int2.Null;
        }
        return level;
    }

    void Check(int seed)
    {
        var places = new HashSet<Chip>();
        foreach (var slot in Slot.all.Values)
        {
            var at = $"seed {seed}, slot {slot.coord}:\n{Picture()}";
            if (slot.chip is not { } chip)
            {
                // An empty generator slot is accepted only if the slot doesn't count as empty for
                // IsEmpty, a falling partition is in the way, or a piece waits in the slot that
                // teleports into it.
                Assert.False(slot.generator != null && slot.IsEmpty() && !slot.partitions.HasFallingPartition(true)
                    && slot.teleportFrom?.chip == null, "a generator leaves its slot empty, " + at);
                continue;
            }
            Assert.True(places.Add(chip), "the piece lies in two slots, " + at);
            Assert.True(chip.slot == slot && chip.Object.Parent == slot.Object, "the piece belongs to another slot, " + at);
            Assert.True(chip.Object.LocalPosition == Vector3.Zero, "the piece hangs beside its slot, " + at);
            Assert.False(CanFall(slot), "the piece hangs over a hole, " + at);
        }
        // The loop sees only pieces that a slot knows. Comparing their number with the pieces
        // below the field's folder also finds those that lie in no slot.
        Assert.Equal(places.Count, Field.folder!.GetAllBelow<Chip>().Count);
    }

    static bool CanFall(Slot slot)
    {
        if (slot.holder.IsBlocked(true))
            return false;
        var gravity = slot.slotGravity.gravityDirection;
        // Two ways lead out of a slot: the neighbour in the direction of gravity, if it is empty
        // and no partition stands between, or the teleport, if its target can take a piece. Beyond
        // the field's edge the neighbour is null, which counts as no way.
        return slot[gravity]?.IsEmpty() == true && slot.partitions.IsWayExist(gravity, true)
            || slot.teleportTo?.CanTeleport() == true;
    }
}
