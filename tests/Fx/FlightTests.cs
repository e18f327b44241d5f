/*
 * Checks the way of a won item from its start to the counter it lands on. DropTarget holds an
 * amount back from the counters of a name, DropAnimation flies an item to a target, and its
 * onFlyFinished is where a test gives the amount back. Target and Item build the two ends, and
 * CounterProbe supplies a count that the test sets itself. Reservations go by name and not by
 * object, so they reach targets made later as well.
 */
namespace Lirra.Tests.Fx;

/// <summary>
/// A counter whose real count is simply the field owned. Its ID stays "gold" even where a test uses
/// another name, because the targets here are found through targetFor.
/// </summary>
public sealed class CounterProbe : ItemCounterBase
{
    public long owned;

    public override long GetRealCount() => owned;
    public override string GetID() => "gold";

    /// <summary>
    /// The base goes first, so that owned is what remains in _count whatever the base has put
    /// there.
    /// </summary>
    public override void Refresh()
    {
        base.Refresh();
        _count.Value = owned;
    }
}

public class FlightTests : WorldTest
{
    /// <summary>
    /// The object is activated last, so the target already has its counter, priority and names when
    /// it comes into play.
    /// </summary>
    static DropTarget Target(int priority = 0, bool revealable = false)
    {
        var item = new GameObject("Target") { IsActive = false };
        var target = item.Add<DropTarget>();
        target.counter = item.Add<CounterProbe>();
        target.canvasGroup = item.Add<FadeGroup>();
        target.effectAnimation = item.Add<ClipPlayer>();
        target.effectAnimation.AddClip(MotionClip.Find("Pump"));
        (target.priority, target.revealable, target.targetFor) = (priority, revealable, ["gold"]);
        item.IsActive = true;
        return target;
    }

    /// <summary>
    /// With constantTime the flight lasts 1 / speed seconds, whatever the distance: the default of
    /// 2 gives half a second, or 15 frames.
    /// </summary>
    static DropAnimation Item(DropAnimation.EffectType type, GameObject? to, float speed = 2, bool constantTime = true)
    {
        var drop = new GameObject("Item").Add<DropAnimation>();
        (drop.effectType, drop.speed, drop.constantTime) = (type, speed, constantTime);
        if (to != null)
            drop.SetDropTarget(to);
        return drop;
    }

    [Fact]
    public void TheCounterCountsOnlyWhatHasLanded()
    {
        var (first, second) = (Target(), Target());
        CounterProbe[] counters = [(CounterProbe)first.counter!, (CounterProbe)second.counter!];
        foreach (var counter in counters)
            counter.owned = 50;
        // The 50 are already owned, so holding them back shows 50 - 50 = 0 on both counters.
        DropTarget.ReserveCounterFor("gold", 50);
        Assert.All(counters, counter => Assert.Equal(0, counter.GetModifiedCount()));

        // A page opened meanwhile shows the old number too.
        var late = Target();
        Assert.Equal(-50, late.counter!.GetDiff());

        var landed = 0;
        var drop = Item(DropAnimation.EffectType.ArcFly, first.Object);
        drop.onFlyFinished += () =>
        {
            landed++;
            DropTarget.InflateCounterFor("gold", 50, animate: true);
        };
        drop.StartFly();
        // After 10 of the 15 frames nothing may have landed; after 20 the item has.
        Frames(10);
        Assert.Equal((0, 0L), (landed, counters[0].GetModifiedCount()));
        Frames(10);
        // The item flew to the first target alone, yet both counters get the amount, since it is
        // given back by name.
        Assert.Equal((1, 50L, 50L), (landed, counters[0].GetModifiedCount(), counters[1].GetModifiedCount()));
        Assert.True(first.effectAnimation!.IsPlaying);
        Assert.False(drop.Exists());
        // The reservation is used up, so a new target starts without a difference.
        Assert.Equal(0, Target().counter!.GetDiff());
    }

    [Fact]
    public void TimedItemsAreHeldBackInTheUnitInWhichTheyArrive()
    {
        new GameObject("Content").Add<Content>();
        var target = Target();
        target.targetFor = ["unlimited_lifes"];
        // The reward says 30 minutes but the counter works in ticks, so 30 * 600,000,000 are held
        // back. The amount given back below must be in ticks too, or a difference would remain.
        DropTarget.ReserveCounterFor(Reward.FromKeyValue("unlimited_lifes", 30));
        Assert.Equal(-30 * TimeSpan.TicksPerMinute, target.counter!.GetDiff());
        DropTarget.InflateCounterFor("unlimited_lifes", 30 * TimeSpan.TicksPerMinute, false);
        Assert.Equal(0, target.counter.GetDiff());
    }

    [Fact]
    public void AnActiveTargetComesFirstThenTheHigherThenTheOlder()
    {
        var (older, high, hidden) = (Target(1), Target(5), Target(10));
        // A second target of priority 5, younger than high, which therefore wins the tie.
        Target(5);
        hidden.Object.IsActive = false;
        Assert.Same(high, DropTarget.FindDropTarget("gold"));
        high.Object.DestroyNow();
        // The younger target of priority 5 is left and still beats the older one of priority 1.
        Assert.NotSame(older, DropTarget.FindDropTarget("gold"));
        older.targetFor = ["life"];
        // With no active target left for the name, priority decides among the inactive ones, and
        // hidden has 10.
        foreach (var target in DropTarget.FindDropTargets("gold"))
            target.Object.IsActive = false;
        Assert.Same(hidden, DropTarget.FindDropTarget("gold"));
        Assert.Null(DropTarget.FindDropTarget("Gold"));
    }

    /// <summary>
    /// Nothing is owned, so the count is 0 or, with 5 held back, -5, and the target is hidden in
    /// both cases. Giving the amount back reveals it, even when that amount is 0.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]         // time that was won in a level, and has run down a little by now
    public void AnEmptyCounterAppearsWithItsFirstItem(long held)
    {
        var target = Target(revealable: true);
        DropTarget.ReserveCounterFor("gold", held);
        Assert.Equal(0, target.canvasGroup!.Alpha);
        DropTarget.InflateCounterFor("gold", held, false);
        Assert.Equal(1, target.canvasGroup.Alpha);
    }

    /// <summary>
    /// The way is 5 long, so the bulge is .5, at a right angle to it: (-.3, .4) for the way (4, 3).
    /// In these rows it leans towards negative x.
    /// </summary>
    [Theory]
    [InlineData(4, 3, -.3f, .4f)]
    [InlineData(4, -3, -.3f, -.4f)]
    [InlineData(-4, 3, -.3f, -.4f)]
    public void AnArcBulgesByATenthOfItsLength(float x, float y, float sideways, float up)
    {
        var to = new GameObject("To") { Position = new(x, y, 0) };
        // 1 / 1.5 seconds are 20 frames, so 10 frames are half the time and 23 are past the end.
        var drop = Item(DropAnimation.EffectType.ArcFly, to, speed: 1.5f);
        drop.StartFly();
        Frames(10);
        // Halfway in time it is a quarter of the way along, and farthest off the line.
        Assert.True((drop.Object.Position - new Vector3(x / 4 + sideways, y / 4 + up, 0)).Length() < .01f, drop.Object.Position.ToString());
        Frames(13);
        Assert.False(drop.Exists());
    }

    [Theory]
    [InlineData("none")]
    [InlineData("gone on the way")]
    [InlineData("inactive on the way")]
    public void AFlightWithoutItsTargetEndsAllTheSame(string target)
    {
        var to = target == "none" ? null : new GameObject("To") { Position = new(9, 0, 0) };
        // At this speed the flight would take 10 seconds, so an end within 7 frames can come from
        // nothing but the lack of a usable target.
        var drop = Item(DropAnimation.EffectType.LinearFly, to, speed: .1f);
        var ends = 0;
        drop.onFlyFinished += () => ends++;
        drop.StartFly();
        Frames(3);
        if (target == "gone on the way")
            to!.Destroy();
        else if (to != null)
            to.IsActive = false;
        Frames(4);
        Assert.Equal((1, false), (ends, drop.Exists()));
    }

    [Fact]
    public void AtASpeedTheWayCountsOtherwiseTheTime()
    {
        var to = new GameObject("To") { Position = new(6, 0, 0) };
        // In constant time 1 / 2 second is 15 frames; otherwise 6 units at 2 a second take 3
        // seconds, or 90 frames.
        foreach (var (constant, frames) in new[] { (true, 15), (false, 90) })
        {
            var drop = Item(DropAnimation.EffectType.LinearFly, to, 2, constant);
            var taken = 0;
            // If the flight never ended, taken would stay 0 and fall out of the range below.
            drop.onFlyFinished += () => taken = Clock.FrameCount;
            var start = Clock.FrameCount;
            drop.StartFly();
            Frames(frames + 10);
            Assert.InRange(taken - start, frames, frames + 3);
        }
    }
}
