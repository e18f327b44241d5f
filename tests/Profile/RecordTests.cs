/*
 * Checks the records that make up a profile: counters, inventory, daily spans, rewards and the way
 * they are saved. Most tests work on a bare UserProfile without a manager; the items still tell
 * their changes through the EventsAssistant that the base class sets up.
 */
using System.Reflection;
using System.Text.Json;

namespace Lirra.Tests.Profile;

public class RecordTests : ProfileTest
{
    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    [InlineData(int.MinValue)]
    [InlineData(int.MaxValue)]
    public void CountersGiveBackWhatTheyHold(int value)
    {
        var (small, large) = (new ProtectedInt(), new ProtectedLong());
        Assert.Equal((0, 0L), (small.Value, large.Value));
        // A fresh counter reads as 0 although the number it stores is another one.
        Assert.True(small._value != 0 && large._value != 0);
        small.Value = value;
        // Even for the smallest and largest int the product, about 8.6 times 10 to the 18th, fits
        // into a long.
        large.Value = value * 4_000_000_000L;
        Assert.Equal((value, value * 4_000_000_000L), (small.Value, large.Value));
        Assert.Equal(value.ToString(), small.ToString());
    }

    [Fact]
    public void ItemsStayBetweenNothingAndTheirCapAndCountWhatWasSpent()
    {
        var profile = new UserProfile();
        var heard = new List<(string, long)>();
        EventsAssistant.main.Event.InventoryChanged.Add((id, count) => heard.Add((id, count)));

        Assert.Equal(0, profile["life"]);
        // Reading an item that isn't there gives 0 and doesn't create it.
        Assert.Empty(profile.GetInventory());
        profile["life"] = 9;
        profile["life"] = 5;
        profile["life"] = -2;
        Assert.Equal([("life", 5), ("life", 5), ("life", 0)], heard);
        // The sink counts what was asked for, from 5 down to -2, which is 7, though the count
        // stops at 0.
        Assert.Equal((7, 5), (profile.GetInventory("life").Sink, profile.GetInventory("life").PrevCount));

        profile["who knows"] = 1000;                            // no definition: no cap, no timer
        // The sum also shows that gold is still 0.
        Assert.Equal(1000, profile[Inventory.gold] + profile["who knows"]);
    }

    [Fact]
    public void TimedItemsRunDownToNothingAndThenKeepQuiet()
    {
        var profile = new UserProfile { ["unlimited_lifes"] = TimeSpan.FromSeconds(2).Ticks, ["gold"] = 7 };
        var events = 0;
        EventsAssistant.main.AddInventoryListener("unlimited_lifes", (_, _) => events++);
        profile.OnInventoryTimer(TimeSpan.FromSeconds(3).Ticks);
        // The item is empty by now, so this second call raises no event.
        profile.OnInventoryTimer(TimeSpan.FromSeconds(3).Ticks);
        Assert.Equal((0, 7, 1), (profile["unlimited_lifes"], profile["gold"], events));
        profile.OnInventoryTimer(-TimeSpan.FromSeconds(5).Ticks);
        Assert.Equal(TimeSpan.FromSeconds(5).Ticks, profile["unlimited_lifes"]);
    }

    [Fact]
    public void DailySpansFillTheDaysBefore()
    {
        var profile = new UserProfile();
        profile.SetDailySpan(3, 5);
        profile.SetDailySpan(1, 7);
        // Setting day 3 first fills days 0 to 2 with 5 as well; day 1 is then replaced alone.
        Assert.Equal([5, 7, 5, 5], profile.DailySpans);
    }

    [Fact]
    public void RewardsAreCreditedInTheProfilesUnits()
    {
        StartGame();
        Profile.CurrentLevel = 57;
        RewardUtils.ApplySilent(Reward.FromKeyValuePairs([new("unlimited_lifes", 30), new("bonus_moves", 3), new("life", 50)]), "test", "");
        // 30 minutes become 18,000,000,000 ticks, 50 lives stop at the cap of 5, and the bonus
        // moves are tied to the current level.
        Assert.Equal((18_000_000_000, 3, 57, 5), (Profile["unlimited_lifes"], Profile["bonus_moves"], Profile.BonusMoves.levelNumber, Profile["life"]));

        var reward = Reward.FromKeyValuePairs([new("gold", 10), new("gold", 5)]);
        RewardUtils.Add(reward, "gold", 1);
        RewardUtils.Add(reward, "bomb", 2);
        // Add joins the first gold entry, 10 + 1, and FindCount reads that one alone; the second
        // gold and the new bomb make three entries.
        Assert.Equal((3, 11, 0), (RewardUtils.Count(reward), RewardUtils.FindCount(reward, "gold"), RewardUtils.FindCount(reward, "life")));
    }

    /// <summary>A field that its record forgets to describe is lost without a word. What isn't saved begins with an underscore.</summary>
    [Fact]
    public void EveryFieldIsSaved()
    {
        var records = typeof(UserProfile).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(ISaved)));
        Assert.All(records, static type =>
        {
            using var text = new MemoryStream();
            // The inner using ends before the text is read, as the writer has to flush first.
            using (var writer = new Utf8JsonWriter(text, SavedFields.Format))
                SavedFields.Write(writer, (ISaved)Activator.CreateInstance(type)!);
            var saved = JsonDocument.Parse(text.ToArray()).RootElement.EnumerateObject().Select(static field => field.Name);
            // Names with an angle bracket are the hidden fields behind automatic properties.
            var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                .Select(static field => field.Name).Where(static name => name[0] is not ('_' or '<'));
            Assert.Empty(fields.Except(saved));
        });
    }
}
