/*
 * Gathers the item ids that the free lots, the wheel, the daily rewards, the episode races and the
 * game events can give, each list with the level from which its source gives, and compares them
 * with the level from which each item can be used.
 */
namespace Lirra.Tests.Events;

public class GiftTests : EventJourney
{
    /// <summary>Or a level later at most, where its lesson waits.</summary>
    [Fact]
    public void WhatIsGivenCanBeUsed()
    {
        Start();
        var features = MechanicsAssistant.main;
        var gifts = new List<(string Source, int Level, IEnumerable<string> Items)>
        {
            ("the shop's gift", features.freeDailyLot.minLevel, Items(features.freeDailyLot.freeLots.Select(static lot => lot.reward))),
            ("the wheel", After(features.spinWheel.condition), Items(features.spinWheel.patterns[0].sectors.Select(static sector => sector.reward))),
        };
        gifts.AddRange(features.dailyReward.spans.Select(static span => ("Tirelle", span.from,
            span.days.SelectMany(static day => day.goods).Select(static item => item.inventoryObject.itemId))));
        gifts.AddRange(features.episodeRaces.episodes.Select(static race => ("a race", race.startLevel, Items(race.rewards.Select(static prize => prize.reward)))));
        gifts.AddRange(features.gameEvents.events.Select(static one => (one.Guid, After(one.activityParameters.startCondition),
            Items(one.stages.Select(static stage => stage.doneReward)))));
        // One level of delay is allowed: a source that gives from level 10 on may give an item
        // whose minLevelNumber is 11, but not 12.
        foreach (var (source, level, items) in gifts)
            foreach (var item in items)
                Assert.True(InventoryObject.Find(item)!.minLevelNumber <= level + 1, $"{source} gives '{item}' from level {level} on, where it can't be used yet");

        // The parameter names a finished level, so "12" means that the source gives from level 13
        // on. It has to be a whole number, or Parse throws.
        static int After(Condition condition) => int.Parse(condition.parameter) + 1;
        static IEnumerable<string> Items(IEnumerable<Reward> rewards) => rewards.SelectMany(static reward => reward.elements).Select(static element => element.itemId);
    }
}
