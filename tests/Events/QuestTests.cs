/*
 * Checks how a quest gathers its items from won levels, shows them on the map and pays its reward.
 * Reach raises the player's level and schedules the service, which lets the map open
 * QuestProgressPopup when there is something to tell. The Go button there leads back to the map
 * or, after the last item, to the reward. The state is worked out by Quests and kept in the
 * profile under the quest's guid, so it outlives a restart. Some tests also make the daily gift
 * due, to see that it waits its turn.
 */
using static Lirra.Game.Quests;

namespace Lirra.Tests.Events;

public class QuestTests : EventJourney
{
    static Quests Quests => MechanicsAssistant.main.quests;
    /// <summary>
    /// Read from the current profile at each use, so it still holds after a restart.
    /// </summary>
    static UserProfile.QuestItemData Data => Profile.GetQuestData("quest_garden");

    /// <summary>
    /// The level given is the one to be played next, so Reach(5) wins level 4 last. Without the
    /// service call the map would not be asked to tell what the wins have brought.
    /// </summary>
    static void Reach(int level)
    {
        WinLevels(level - (int)Profile.CurrentLevel);
        ServiceAssistant.main.ScheduleService();
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void FiveLampsForTheGarden(int width, int height)
    {
        Screen.Set(width, height);
        StartAtLevel(3);
        Frames(20);
        TakePicture("quest-new");
        Frames(120);
        TakePicture("quest-map");
        // Level 3 brings nothing and level 4 the first lamp; the two checks pin down where the
        // quest begins to pay out.
        Reach(4);
        Assert.Null(Quests.GetQuestItemReward());
        Reach(5);
        Assert.NotNull(Quests.GetQuestItemReward());
        WaitForPage(PageType.QuestProgressPopup);               // the first thing found is shown
        Frames(60);
        TakePicture("quest-1");
        Tap("QuestProgressPopup/Go");
        Frames(60);
        TakePicture("quest-led");
        WaitForMap();
        Reach(9);
        WaitForMap();
        // No window is expected for the second lamp, so the popup is opened from the map.
        Tap("Quest/Body");
        WaitForPage(PageType.QuestProgressPopup);
        Assert.Equal("2/5", SceneUtils.FindObject("QuestProgressPopup/Frame/Bar/Text", includeInactive: false)!.Get<Label>()!.Text);
        Tap("QuestProgressPopup/CloseButton");
        WaitForMap();
        var gold = Profile["gold"];
        Reach(18);
        WaitForPage(PageType.QuestProgressPopup);
        Frames(90);
        TakePicture("quest-done");
        // The helper's wins bring no gold, so a difference here would be a reward paid before the
        // player has gone on.
        Assert.Equal(gold, Profile["gold"]);
        Tap("QuestProgressPopup/Go");
        WaitForPage(PageType.RewardPopup);
        // The 150 are in the profile as soon as the reward window shows. Collect, below, must not
        // add them again.
        Assert.Equal((QuestState.Complete, gold + 150), (Data.state, Profile["gold"]));
        Frames(20);
        TakePicture("quest-reward");
        Tap("RewardPopup/Collect");
        WaitUntil(() => SceneUtils.FindObject("Quest/Body/Complete", includeInactive: false) != null, "the map says that it is mended");
        Frames(30);
        TakePicture("quest-mended");
        WaitForMap();
        // The finished quest is looked at once more, and the gold must stay as it is.
        Quests.Refresh();
        ServiceAssistant.main.ScheduleService();
        WaitForMap();
        Assert.Equal(gold + 150, Profile["gold"]);
    }

    /// <summary>The map, which has the day's gift to give next.</summary>
    static void StartWithGiftDue(int level)
    {
        StartAtLevel(level);
        // The map has to be at rest before the gift is made due, or the gift could open before the
        // test has done anything.
        WaitForMap();
        (MechanicsAssistant.main.dailyReward.minLevel, MechanicsAssistant.main.dailyReward.spans[0].from) = (1, 1);
        // The default date is the earliest there is, so the gift is long due.
        Profile.NextDailyReward = default;
    }

    /// <summary>The day's gift comes when the player has seen where the lamps are missing.</summary>
    [Fact]
    public void TheNextWindowWaitsForWhoLooks()
    {
        StartWithGiftDue(3);
        Reach(5);
        WaitForPage(PageType.QuestProgressPopup);
        Frames(60);
        Tap("QuestProgressPopup/Go");
        Frames(60);
        // The gift was due before the levels were won, and yet the map must still be free 60
        // frames after Go.
        Assert.Equal(PageType.LevelList, UIAssistant.main.GetCurrentPage());
        WaitForPage(PageType.DailyBonus);
    }

    /// <summary>It flies in front of all windows: the first offer came with the third lamp, which crossed it.</summary>
    [Fact]
    public void TheNextWindowWaitsUntilWhatWasFoundHasLanded()
    {
        StartWithGiftDue(11);
        // The level is not played on a board: the location is told of its end by hand, with false
        // before the win and with true after it. The win must be in the profile by the second
        // call, which brings up WinPopup and the flying lamp.
        Location.main!.OnLevelFinished(false);
        LevelProfileUtils.SetCurrent(11);
        WinLevels(1);
        SessionAssistant.main.CurrentReward.Reset();
        Location.main.OnLevelFinished(true);
        WaitForPage(PageType.WinPopup);
        Assert.NotNull(SceneUtils.FindObject("GardenPiece", includeInactive: false));
        // The wait ends as soon as the gift's page is seen, so a lamp still in the air at that
        // moment is caught by the next check.
        WaitUntil(static () => Page == PageType.DailyBonus, "the day's gift comes");
        Assert.Null(SceneUtils.FindObject("GardenPiece", includeInactive: false));
    }

    /// <summary>She walks on when the player has seen what is missing, and the view goes with her.</summary>
    [Fact]
    public void WhoHasLookedIsBackWithLirra()
    {
        StartAtLevel(27);
        ForbidRaces();
        Reach(28);
        WaitForPage(PageType.QuestProgressPopup);
        Frames(60);
        Tap("QuestProgressPopup/Go");
        Frames(60);
        WaitForMap();
        Frames(60);
        // The middle of a screen 720 wide is 360, and Lirra may stand up to 60 to either side of
        // it.
        Assert.InRange(Location.main!.mainCamera.ToScreen(PlayerController.main!.Object.Position).X, 300, 420);
    }

    /// <summary>The map goes, and comes back: before the place's title has come in, or long after.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    public void ItsTitleIsThereWhenThePlayerComesBack(int frames)
    {
        StartAtLevel(3);
        WaitForMap();
        Frames(90);
        EventsAssistant.main.Event.LocationStarted.Invoke();
        ServiceAssistant.main.ScheduleService();
        Frames(frames);
        var map = LevelListUI.main!.Object;
        // Switching the map off can break off the title's way in. Afterwards the body must still
        // come to rest at zero and not stay where it was stopped.
        map.IsActive = false;
        map.IsActive = true;
        Frames(30);
        Assert.Equal(Vector2.Zero, SceneUtils.FindObject("Quest/Body", includeInactive: false)!.Box!.AnchoredPosition);
        Assert.Equal("Lights for the old cup house", Title());
        LocalizationAssistant.main.LearnLanguage(Language.German);
        EventsAssistant.main.Event.LanguageChanged.Invoke();
        Assert.Equal("Lichter fürs Tassenhaus", Title());

        // Finds the label anew at each call, so the second check reads the text as it is after the
        // change of language.
        static string? Title() => SceneUtils.FindObject("Quest/Body/Title", includeInactive: false)?.Get<Label>()!.Text;
    }

    /// <summary>The last lamp is found and the program ends before, or while, the reward is shown.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheRewardComesOnceAfterARestart(bool isPaid)
    {
        StartAtLevel(17);
        // Read before the last lamp is won. As the wins bring no gold, the sum at the end must be
        // exactly 150 more, wherever the restart falls.
        var gold = Profile["gold"];
        Reach(18);
        WaitForPage(PageType.QuestProgressPopup);
        if (isPaid)
        {
            Tap("QuestProgressPopup/Go");
            WaitForPage(PageType.RewardPopup);
        }
        Frame.IsFocused = false;
        StartAnew();
        Start();
        // An unpaid reward has to be announced again after the restart. A paid one may open
        // nothing, and the game goes straight to the map.
        if (!isPaid)
        {
            WaitForPage(PageType.QuestProgressPopup);
            Tap("QuestProgressPopup/Go");
            WaitForPage(PageType.RewardPopup);
            Tap("RewardPopup/Collect");
        }
        WaitForMap();
        Assert.Equal((QuestState.Complete, gold + 150), (Data.state, Profile["gold"]));
    }

    /// <summary>
    /// A condition for level 8 is met once the profile stands at 9. There the reward is due, but at
    /// 10 that win lies a level back, and a collecting quest that was not already waiting to pay is
    /// closed.
    /// </summary>
    [Theory]
    [InlineData(QuestType.Simple, 4, QuestState.Idle)]
    [InlineData(QuestType.Simple, 6, QuestState.Active)]
    [InlineData(QuestType.Simple, 9, QuestState.Reward)]
    [InlineData(QuestType.CollectItems, 6, QuestState.Active)]
    [InlineData(QuestType.CollectItems, 9, QuestState.Reward)]
    [InlineData(QuestType.CollectItems, 10, QuestState.Complete)]       // long ago: there is nothing left to tell
    [InlineData(QuestType.CollectItems, 10, QuestState.Reward, QuestState.Reward)]      // but what was won and not yet paid waits
    public void StatesGoByConditions(QuestType type, int level, QuestState state, QuestState before = QuestState.Idle)
    {
        StartAtLevel(2);
        static Condition Won(string number) => new() { type = ConditionType.LevelFinished, parameter = number };
        var quest = new QuestParameters
        {
            guid = "q", type = type, startCondition = Won("5"), completeCondition = Won("8"),
            questItems = [new() { condition = Won("5") }, new() { condition = Won("8") }],
        };
        // Takes the place of the location's own quests, so that this one alone is judged.
        LocationsAssistant.main.GetCurrentLocationInfo()!.quests = [quest];
        Profile.CurrentLevel = level;
        Profile.GetQuestData("q").state = before;
        // Works out the new state from the level and from the state stored just above, so both
        // have to be set first.
        Quests.OnLocationStarted();
        Assert.Equal(state, Profile.GetQuestData("q").state);
    }
}
