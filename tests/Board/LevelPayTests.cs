/*
 * Starts the game on the map, makes levels current one after the other and compares what
 * SessionAssistant's reward pays for each with the expected items, for numbered levels and for
 * secret ones.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Board;

/// <summary>What a level pays when it is won for the first time.</summary>
public class LevelPayTests : GameTest
{
    /// <summary>
    /// The level must be current before the reward is asked for, and Reset drops what the level
    /// before it left there. Score and extra gold are 0, so only the level's own pay shows; items
    /// whose names begin with "seed_" are left out.
    /// </summary>
    static string PaidFor(LevelProfile level)
    {
        LevelProfileUtils.SetCustomCurrent(level);
        var reward = SessionAssistant.main.CurrentReward;
        reward.Reset();
        reward.RewardPlayerForLevel(score: 0, extraGold: 0);
        return string.Join(", ", reward.GetInventory().Values.Where(static item => !item.name.StartsWith("seed_", StringComparison.Ordinal))
            .Select(static item => $"{item.name} {item.count}"));
    }

    [Fact]
    public void GreatTablesPayMoreAndSecretsTheirOwn()
    {
        StartOnMap();
        var levels = LocationsAssistant.main.locations.SelectMany(static location => location.profiles).ToDictionary(static level => level.levelNumber);
        (int Number, string Paid)[] expected = [(2, "gold 50"), (94, "gold 150"), (119, "gold 150, colorbomb 1"), (380, "gold 1100")];
        foreach (var (number, paid) in expected)
            Assert.Equal((number, paid), (number, PaidFor(levels[number])));

        var secrets = MechanicsAssistant.main.secrets.properties.Select(static secret => secret.level!.levelProfile!).ToList();
        // ToList makes every secret pay before the search begins. Without it Assert.Contains could
        // stop at its first match, and the profile read next would lack the later rewards.
        Assert.Contains("gold 50, hat_captain 1", secrets.Select(PaidFor).ToList());
        Assert.Equal((1, 1), (Profile["hat_captain"], Profile["hat_cosy"]));
        // An unknown name makes Find return null, which equals neither true nor false, so one
        // comparison catches both mistakes.
        foreach (var item in levels.Values.Concat(secrets).SelectMany(static level => level.levelRewards))
            Assert.True(InventoryObject.Find(item.name)?.unlimited == item.time, $"a level pays '{item.name}', which is no item, or counted otherwise");
    }
}
