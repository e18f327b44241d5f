/*
 * Plays eight randomly chosen levels, each started over and over in the middle of its special
 * pieces going off, and checks that a new try begins with no matches and no score. The seed draws
 * the levels, the pairs, the pieces and the pauses. Mix puts two special pieces side by side and
 * swaps them, while a log handler gathers lines that are searched once the playing is over.
 */
namespace Lirra.Tests.Play;

/// <summary>Somebody who mixes special pieces as fast as the fingers can, in any level, and begins anew in the middle of it.</summary>
public class HastyPlayerTests : LevelTest
{
    static readonly string[] kinds = ["SimpleBomb", "CrossBomb", "ColorBomb", "Ladybird", "HLineBomb"];

    /// <summary>Rockets, missiles and ladybirds of the last try are still on their way.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 3)]
    public void EveryTryBeginsWithAnUntouchedBoard(int seed)
    {
        var (random, levels, told) = (new Random(seed), Assets.Files("levels", "*.json").ToList(), new List<string>());
        void Note(LogLevel level, string line) => told.Add(line);
        Log.Written += Note;
        for (var i = 0; i < 8; i++)
        {
            var file = levels[random.Next(levels.Count)];
            Start(LevelFile.Load(file));
            for (var tries = 0; tries < 4; tries++)
            {
                // A board that can be played is watched for twelve more frames, so that leftovers
                // of the last try have time to score on it.
                Until(static () => Bot.CanAct);
                Frames(12);
                // The file stands on both sides only so that a failure names the level.
                Assert.Equal((file, 0, 0), (file, Session.matchCount, Session.score));
                for (var mixes = random.Next(1, 6); mixes > 0; mixes--)
                {
                    Mix(random);
                    Frames(random.Next(12));
                }
                Frames(random.Next(60));
                FieldAssistant.main.StartLevel();
            }
        }
        Log.Written -= Note;
        Assert.DoesNotContain(told, static line => line.StartsWith("Antifreeze"));
    }

    static void Mix(Random random)
    {
        // Looking only right and up finds each pair of neighbours once; at the edge the neighbour
        // is null, which IsFree refuses.
        var pairs = Slot.all.Values.SelectMany(static slot => new[] { Side.Right, Side.Top }.Select(side => (Slot: slot, Side: side)))
            .Where(static pair => IsFree(pair.Slot) && IsFree(pair.Slot[pair.Side]) && !pair.Slot.partitions.HasPartition(pair.Side, false)).ToList();
        if (pairs.Count == 0)
            return;
        var (slot, side) = pairs[random.Next(pairs.Count)];
        foreach (var place in (Slot[])[slot, slot[side]!])
            FieldAssistant.main.currentField!.AddPowerup(place.coord, kinds[random.Next(kinds.Length)]);
        Frames(3);
        Session.SwipeByPlayer(slot, side, onlyForMatching: false, byAI: false);
    }

    static bool IsFree(Slot? slot) => slot is { visible: true, chip: { busy: false, logic: SimpleChip } } && !slot.holder.IsBlocked(withDestroying: false);
}
