/*
 * Builds the list of lessons afresh on each call, so step counts and button listeners are not
 * shared between calls. Renaming a level's class changes both the name that is saved and the level
 * at which it starts.
 */
using Lirra.Game.TutorialItem;

namespace Lirra.Game;

static class Lessons
{
    /// <summary>In the order in which they are asked. Profiles keep the names of the classes.</summary>
    public static IEnumerable<ITutorial> All() =>
    [
        new Level0001(), new Level0002(), new Level0006(), new Level0007(), new Level0010(), new Level0011(),
        new Level0015(), new Level0023(), new Level0030(), new Level0035(), new Level0044(), new Level0065(), new Level0069(), new Level0095(), new Level0125(),
        new Level0155(), new Level0168(), new Level0185(), new Level0190(), new Level0205(), new Level0215(), new Level0234(), new Level0245(), new Level0253(),
        new Level0275(), new Level0305(), new Level0320(), new Level0335(), new Level0365(),
        new UseBomb(), new UseColorBomb(), new UseLadybird(), new LirraMood(),
    ];
}
