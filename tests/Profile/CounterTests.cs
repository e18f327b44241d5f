/*
 * Checks the label of an inventory counter, and a mask that depends on it, when the amount shown
 * differs from the amount held. SubtractDiff holds back what is still on its way, and AddDiff lets
 * it land.
 */
namespace Lirra.Tests.Profile;

public class CounterTests : ProfileTest
{
    readonly Label label;

    public CounterTests()
    {
        StartGame();
        // The object stays inactive until Show has set the item and the animation, so the counter
        // never wakes without them.
        var counter = new GameObject("Counter") { IsActive = false };
        label = counter.Add<Label>();
        Counter = counter.Add<InventoryItemCounter>();
    }

    InventoryItemCounter Counter { get; }

    void Show(string item, bool animate)
    {
        (Counter.itemID, Counter.animate) = (item, animate);
        Counter.Object.IsActive = true;
    }

    [Fact]
    public void AGrantShowsWhenItLands()
    {
        Profile["gold"] = 500;
        Show("gold", animate: true);
        Profile["gold"] += 100;
        Counter.SubtractDiff(100);
        Assert.Equal("500", label.Text);
        Frames(40);
        Assert.Equal("500", label.Text);
        Counter.AddDiff(100);
        Assert.Equal("600", label.Text);

        // A loss without a held difference is counted down: still under way after 15 frames, done
        // after 35.
        Profile["gold"] -= 50;
        Frames(15);
        Assert.InRange(int.Parse(label.Text), 551, 599);
        Frames(20);
        Assert.Equal("550", label.Text);
    }

    [Fact]
    public void TimesBlinkTheirColon()
    {
        Profile["unlimited_lifes"] = TimeSpan.FromSeconds(90).Ticks;
        Show("unlimited_lifes", animate: false);
        var seen = new List<string> { label.Text };
        for (var i = 0; i < 3; i++)
        {
            Profile.OnInventoryTimer(TimeSpan.TicksPerSecond);
            seen.Add(label.Text);
        }
        Assert.Equal(["01:30", "01:29", "01∇28", "01:27"], seen);
        // An hour is more than the 87 seconds left, and the label stops at zero.
        Counter.SubtractDiff(TimeSpan.FromHours(1).Ticks);
        Assert.Equal("00:00", label.Text);
    }

    [Fact]
    public void MasksMindWhatIsOnItsWay()
    {
        Profile["gold"] = 10;
        Show("gold", animate: true);
        var mask = new GameObject("Mask") { IsActive = false }.Add<ItemMask>();
        var child = new GameObject("Child", mask.Object);
        (mask.itemID, mask.withDifference) = ("gold", Counter);
        mask.Object.IsActive = true;
        Assert.False(child.IsActive);
        Counter.SubtractDiff(10);
        // Setting the same amount still raises a change; 10 held less 10 on its way is 0, so the
        // child appears.
        Profile["gold"] = 10;
        Assert.True(child.IsActive);
    }
}
