/*
 * Checks how ServiceAssistant brings rewards, events and scenes before the player in passes, one
 * step after the other. Two numbers tell how far a reward has come: Profile holds what is owned,
 * and rises as soon as the reward is pushed, while the counter shows what the player has seen
 * arrive. The last tests cover the pass itself, with a step that throws, services left out of it,
 * and the locks on input.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

/// <summary>What the map offers at rest, one window after the other.</summary>
public class QueueTests : GameTest
{
    /// <summary>
    /// Writes its course into a list that the test shares among its events, so that their order can
    /// be read afterwards. The one named "broken" throws after its first frame and so begins but
    /// never ends.
    /// </summary>
    sealed class Event(string name, int type, List<string> log) : GameEventBase(new() { enabled = false })
    {
        public override GameEventType EventType => (GameEventType)type;
        public override void OnCondition(ConditionType type) { }
        public override void OnStageCompleted() { }

        public override IEnumerator ProcessEventViewRoutine()
        {
            log.Add($"{name} begins");
            // Spreads the step over more than one frame, so that a pass is still running when the
            // next is asked for.
            yield return null;
            if (name == "broken")
                throw new InvalidOperationException("broken");
            log.Add($"{name} ends");
        }
    }

    [Fact]
    public void RewardsAreCreditedAtOnceAndShownOneByOne()
    {
        StartOnMap();
        var (queue, gold, bombs) = (ServiceAssistant.main, Profile["gold"], Profile["bomb"]);
        var counter = LevelListUI.main!.GetBelow<InventoryItemCounter>()!;
        // A reward with nothing in it is refused.
        Assert.False(queue.PushReward(new(), forcePresent: true));
        Assert.True(queue.PushReward(new(Reward.FromKeyValue("gold", 100)), forcePresent: false));
        Assert.True(queue.PushReward(new(Reward.FromKeyValuePairs([new("gold", 10), new("bomb", 2)])) { rewardTitleType = RewardPopup.Title.Support }, forcePresent: false));
        Assert.True(queue.PushReward(new(Reward.FromKeyValue("gold", 1)) { presentInWindow = false }, forcePresent: false));
        Frames(40);
        // All 100 + 10 + 1 are owned, but the counter shows only the 1 that needs no window; the
        // other 110 wait for theirs.
        Assert.Equal((gold + 111, gold + 1), (Profile["gold"], counter.GetModifiedCount()));

        queue.ScheduleService();
        WaitForPage(PageType.RewardPopup);
        Assert.Equal(RewardPopup.Title.LevelReward, RewardPopup.GetTitle());
        TakePicture("reward");
        Tap("RewardPopup/Collect");
        // Both rewards use the same page, so only the title tells that the second has come.
        WaitUntil(() => RewardPopup.GetTitle() == RewardPopup.Title.Support, "the second reward is shown");
        WaitForPage(PageType.RewardPopup);
        Frames(60);
        Assert.Equal(gold + 101, counter.GetModifiedCount());   // the first has landed
        TakePicture("reward-2");
        Tap("RewardPopup/Collect");
        Frames(12);
        TakePicture("reward-flies");
        WaitForMap();
        Frames(60);
        Assert.Equal((gold + 111, gold + 111), (Profile["gold"], counter.GetModifiedCount()));
        Assert.Equal(bombs + 2, Profile["bomb"]);
    }

    [Fact]
    public void RewardsOfOneMomentEachHaveTheirWindow()
    {
        StartOnMap();
        var gold = Profile["gold"];
        var counter = LevelListUI.main!.GetBelow<InventoryItemCounter>()!;
        // Forced rewards open their windows without a pass being scheduled.
        foreach (var count in new[] { 20, 30 })
            ServiceAssistant.main.PushReward(new(Reward.FromKeyValue("gold", count)), forcePresent: true);
        // Running totals and not the rewards themselves: 20 after the first window, 20 + 30 = 50
        // after the second.
        foreach (var owned in new[] { 20, 50 })
        {
            WaitForPage(PageType.RewardPopup);
            Tap(new Vector2(10, 640));          // beside the window: it has to be answered
            Frames(20);
            Assert.Equal(PageType.RewardPopup, Page);
            // Escape answers the window as "Collect" does.
            Injected.Key(Key.Escape);
            WaitUntil(() => counter.GetModifiedCount() == gold + owned, $"{owned} have landed");
        }
        WaitForMap();
        Assert.Equal(gold + 50, Profile["gold"]);
    }

    [Theory]
    [InlineData(true, SharedReward.UIType.None)]
    [InlineData(true, SharedReward.UIType.RewardPopup)]
    [InlineData(false, SharedReward.UIType.RewardPopup)]
    public void TheCounterIsRightHoweverARewardIsPresented(bool presentInWindow, SharedReward.UIType uiType)
    {
        StartOnMap();
        var gold = Profile["gold"];
        ServiceAssistant.main.PushReward(new(Reward.FromKeyValue("gold", 20)) { presentInWindow = presentInWindow, uiType = uiType }, forcePresent: true);
        // In these cases uiType alone decides whether a window comes: none with None although
        // presentInWindow is true, and one with RewardPopup even where it is false.
        if (uiType != SharedReward.UIType.None)
        {
            WaitForPage(PageType.RewardPopup);
            Tap("RewardPopup/Collect");
        }
        WaitForMap();
        Frames(60);
        Assert.Equal((gold + 20, gold + 20), (Profile["gold"], LevelListUI.main!.GetBelow<InventoryItemCounter>()!.GetModifiedCount()));
    }

    [Fact]
    public void WhatNoWindowShowsIsCountedAtOnce()
    {
        StartOnMap();
        var gold = Profile["gold"];
        var counter = LevelListUI.main!.GetBelow<InventoryItemCounter>()!;
        ServiceAssistant.main.PushReward(new(Reward.FromKeyValue("gold", 20)), forcePresent: true);
        WaitForPage(PageType.RewardPopup);
        // Leaves the window without collecting; the counter has to catch up all the same.
        UIAssistant.main.ShowPage(PageType.LevelList);
        WaitForMap();
        Frames(40);
        Assert.Equal(gold + 20, counter.GetModifiedCount());
    }

    /// <summary>"Collect" and "Play" in one breath: the pass isn't through when the level begins, and the story goes on after the win.</summary>
    [Fact]
    public void WhoIsOffToPlayAtOnceMissesNoScene()
    {
        StartOnMap();
        // Inactive while it is put together, so that the activator wakes only when its event and
        // value are set.
        var scene = new GameObject("After1") { IsActive = false };
        scene.SetParent(Location.main!.Object);
        scene.Add<Director>().shots = [new() { frames = 20 }];
        (scene.Add<PlayableActivator>().eventType, scene.Get<PlayableActivator>()!.value) = (PlayableActivator.EventType.PassLevel, 1);
        scene.IsActive = true;

        ServiceAssistant.main.PushReward(new(Reward.FromKeyValue("gold", 20)), forcePresent: false);
        ServiceAssistant.main.ScheduleService();
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Collect");
        // Goes on tapping until the level's window is there, while the pass that showed the reward
        // is still running.
        while (Page != PageType.LevelStartPopup)
            Tap("LevelListUI/Safe/Way/Play");
        Assert.True(ServiceAssistant.main.IsBusy);
        var player = new Traveller();
        WaitUntil(() =>
        {
            // Plays on while waiting, since the scene only comes once level 1 is won.
            player.Act();
            return !scene.Get<PlayableActivator>()!.IsPlayableEnabled;
        }, "the scene has played", 300);
        Assert.Equal(2, Profile.CurrentLevel);
    }

    [Fact]
    public void ABrokenStepHoldsNobodyUp()
    {
        StartOnMap();
        var log = new List<string>();
        // The broken one is in the middle, to show that the step after it still has its turn.
        MechanicsAssistant.main.gameEvents.RegisterEvents([new Event("first", 1, log), new Event("broken", 2, log), new Event("last", 3, log)]);
        using (var errors = new ExpectedErrors())
        {
            // Four calls make two passes: the first begins one, the second is dropped because it
            // is running, and the two scheduled ones become a single pass after it.
            ServiceAssistant.main.StartServiceRoutine();
            ServiceAssistant.main.StartServiceRoutine();        // only one pass at a time
            ServiceAssistant.main.ScheduleService();            // and one more after it
            ServiceAssistant.main.ScheduleService();
            Assert.True(ServiceAssistant.main.IsServiceBusy());
            Frames(30);
            // One error for each pass, as the broken step is tried again in the second.
            Assert.Equal(2, errors.Lines.Count);
        }
        Assert.False(ServiceAssistant.main.IsBusy);
        string[] pass = ["first begins", "first ends", "broken begins", "last begins", "last ends"];
        Assert.Equal([.. pass, .. pass], log);
    }

    [Fact]
    public void WhoHasSomethingToSayHasItsTurn()
    {
        StartOnMap();
        // A step written as an iterator is an object of a class nested in the one that wrote the
        // method, so DeclaringType gives the service. A step inherited from a base class would
        // count for that base class.
        var speakers = ServiceAssistant.main.StepsOfPass().Select(static step => step.GetType().DeclaringType).ToHashSet();
        // Goes through the public fields by their types, so a newly added service is checked
        // without a change here.
        Assert.All(typeof(MechanicsAssistant).GetFields().Where(static field => field.FieldType.IsAssignableTo(typeof(IService))),
            field => Assert.True(speakers.Contains(field.FieldType), $"{field.Name} has no line in ServiceAssistant.StepsOfPass: its windows never open"));
    }

    [Fact]
    public void LocksHoldUntilTheLastLetsGo()
    {
        StartOnMap();
        var queue = ServiceAssistant.main;
        // Locks are kept by name, and apart for interface and world. After "a" lets go of the
        // interface "b" still holds it, and the "a" of the world is untouched by that.
        queue.SetSharedUIInputState(false, "a");
        queue.SetSharedUIInputState(false, "b");
        queue.SetSharedWorldInputState(false, "a");
        queue.SetSharedUIInputState(true, "a");
        Assert.Equal((false, false), (queue.uiCanvas.TakesPointer, Location.main!.InputEnabled));
        queue.SetSharedUIInputState(true, "b");
        queue.SetSharedWorldInputState(true, "a");
        Assert.Equal((true, true), (queue.uiCanvas.TakesPointer, Location.main!.InputEnabled));
    }
}
