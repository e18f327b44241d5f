/*
 * Brings the windows of events into their various states and runs the same check of text on them
 * as on ordinary pages. EventStates lists a page, a name and an action for each state; the action
 * sets up the data and shows the window. The test runs the list anew for each screen and language,
 * and for each state it opens, waits, checks, saves a picture and hides. The states share the
 * profile and the features, so an action has to set what it depends on and can't count on the
 * state before.
 */
namespace Lirra.Tests.UI;

// The windows of events say something else in each of their states.
public partial class PageLookTests
{
    /// <summary>
    /// Both are looked up at each use, so they follow whatever main is after a scene is loaded.
    /// </summary>
    static MechanicsAssistant Features => MechanicsAssistant.main;
    static UserProfile Profile => ProfileAssistant.main.local_profile;

    [Fact]
    public void EachStateOfTheEventsHasRoomForItsWords() => LookEverywhere(static (where, faults) =>
    {
        foreach (var (page, state, show) in EventStates())
        {
            // The name of the page is also the name of its panel, and First throws if there is
            // none.
            var panel = UIAssistant.main.Panels.First(panel => panel.Object.Name == page.ToString()).Object;
            // Opening only builds the action that closes the window, shows it and waits. The last
            // brackets run it.
            Opening(panel, show)();
            Frames(14);
            var name = $"{page} {where} {state}";
            // For the level list only the window of the race at its side is checked, not the whole
            // list.
            Check(name, page == PageType.LevelListUI ? RacePopup.SidebarWindow!.leaderboard.Object.Parent! : panel, faults);
            SavePicture(name);
            UIAssistant.main.HidePage(page, immediate: true);
            UIAssistant.main.SetPanelVisible(panel.Name, visible: false, immediate: true);
        }
    });

    sealed record EventState(PageType Page, string Name, Action Show);

    /// <summary>
    /// The list is complete before the first state is shown. Code outside the Show actions
    /// therefore runs early, and what belongs to one state must be inside its action.
    /// </summary>
    static IEnumerable<EventState> EventStates()
        => [.. DressUp(), .. Races(), .. QuestsOfPlaces(), .. Drawers(), .. Pigs(), .. Gifts()];

    static IEnumerable<EventState> DressUp()
    {
        var ruffo = Features.gameEvents.GetEventLogic(GameEventType.RabbitDressUp)!;
        // Stage -1 comes before the first and can't be won, so it has one state and the others
        // two: three stages would give 1 + 3 * 2 = 7.
        for (var stage = -1; stage < ruffo.StageCount; stage++)
            foreach (var isWon in stage < 0 ? [false] : new[] { false, true })
            {
                // The variable of a for loop is shared by the lambdas made in it, so without this
                // copy they could see a later stage. A won stage has a progress as long as its
                // duration.
                var (index, progress) = (stage, isWon ? ruffo.GetStageInfo(stage).stageDuration : 0);
                yield return new(PageType.RabbitDressUpPopup, $"{stage} {isWon}", () =>
                {
                    (ruffo.Parameters.State, ruffo.Parameters.Duration) = (ActivityState.Active, 20 * 24 * 3600);
                    ruffo.SetProgress(index, progress);
                    UIAssistant.main.ShowPage(PageType.RabbitDressUpPopup, immediate: true);
                    foreach (var below in GameObject.Find("RabbitDressUpPopup")!.Children.Where(static child => child.Name.StartsWith("Tap")))
                        below.IsActive = false;                 // bubbles may lie over who says them
                    // The longest message needs the most room, so it stands for the rest. Only the
                    // last stage, when won, draws from the messages that end the event.
                    foreach (var bubble in GameObject.Find("RabbitDressUpPopup")!.GetAllBelow<GameEventQuote>())
                        bubble.ShowMessage(Longest(isWon && index == ruffo.StageCount - 1 ? bubble.eventCompletePool
                            : [.. bubble.tappedPool.Concat(bubble.stageCompletePool).Select(static quote => quote.quote)]));
                });
            }
    }

    /// <summary>
    /// An empty list gives an empty text, as MaxBy returns null there.
    /// </summary>
    static string Longest(List<LocalizedString> texts) => texts.Select(static text => text.GetLocalizedString()).MaxBy(static text => text.Length) ?? "";

    static IEnumerable<EventState> Races()
    {
        // The first race and the one with the most participants; they may be the same one.
        foreach (var settings in new[] { Features.episodeRaces.episodes[0], Features.episodeRaces.episodes.MaxBy(static race => race.participantsCount)! })
        {
            yield return new(PageType.LevelListUI, $"{settings.startLevel}", () =>
            {
                Begin(settings);
                UIAssistant.main.SetPanelVisible(nameof(PageType.LevelListUI), visible: true, immediate: true);
                Frames(1);
                // The panel has had a frame to appear before its side window is opened.
                RacePopup.SidebarWindow!.Open();
                Frames(20);
            });
            foreach (var seconds in new[] { 0, 10000 })
                yield return new(PageType.RaceCompletePopup, $"{settings.startLevel} {seconds}", () =>
                {
                    var race = Begin(settings);
                    // Times are kept in ticks: 10000 seconds are 100,000,000,000 ticks, shown as
                    // some 2 hours and 47 minutes.
                    race.PlayerInfo.levelsTime[0] = seconds * TimeSpan.TicksPerSecond;
                    race.State = EpisodeRaces.RaceState.Reward;
                    // The place is asked for only after the refresh, so that it takes the new time
                    // into account.
                    race.Refresh();
                    RaceCompletePopup.Show(race, race.GetPlace(EpisodeRaces.PLAYER_ID));
                });
        }
    }

    /// <summary>
    /// Races left over from earlier states are set to idle first, so that the reload can choose by
    /// level alone. The level is one past the start of the wanted race, and a race must be active
    /// afterwards, as callers use the result without a check.
    /// </summary>
    static RaceEntity Begin(RaceSettings settings)
    {
        foreach (var race in Features.episodeRaces.episodes)
            Profile.GetEpisodeRaceData(race.Guid).state = EpisodeRaces.RaceState.Idle;
        Profile.CurrentLevel = settings.startLevel + 1;
        Features.episodeRaces.Reload();
        return Features.episodeRaces.GetActive()!;
    }

    static IEnumerable<EventState> QuestsOfPlaces()
    {
        // Each quest is shown with two items found and with all of them.
        foreach (var quest in LocationsAssistant.main.locations.SelectMany(static location => location.quests))
            foreach (var found in new[] { 2, quest.questItems.Count })
                yield return new(PageType.QuestProgressPopup, $"{quest.Guid} {found}", () =>
                {
                    Profile.GetQuestData(quest.Guid).progress = found;
                    Windows.Show(PageType.QuestProgressPopup, quest);
                });
    }

    static IEnumerable<EventState> Drawers()
    {
        foreach (var span in Features.dailyReward.spans)
            for (var day = 0; day < span.days.Count; day++)
            {
                // A copy for the lambda, since day goes on counting after it is made.
                var step = day;
                yield return new(PageType.DailyBonus, $"{span.from} {day}", () =>
                {
                    (Profile.CurrentLevel, Profile.DailyRewardStep) = (span.from, step);
                    UIAssistant.main.ShowPage(PageType.DailyBonus, immediate: true);
                    Frames(60);
                });
            }
    }

    static IEnumerable<EventState> Pigs()
    {
        var pig = (PiggyBank)Features.safes.GetSafe(SafeType.PiggyBank)!;
        foreach (var gold in new[] { 0, 1600, 2500 })
            yield return new(PageType.PiggyBankPopup, $"{gold}", () =>
            {
                // The bank is the same object in each state and AddGold adds to its content.
                // Without clearing, 2500 would come on top of 1600.
                pig.CurrentContent.Clear();
                pig.AddGold(gold);
                PiggyBankPopup.Show();
            });
        yield return new(PageType.PiggyBankUpgradePopup, "", () =>
        {
            PiggyBankUpgradePopup.Show(Reward.FromKeyValue("gold", 10500), 5);
            // The first wait lets the window finish opening, the second lets it answer the tap.
            Frames(60);
            GameObject.Find("PiggyBankUpgradePopup")!.GetBelow<PiggyBankUpgradePopup>()!.OnTriggerTapped();
            Frames(60);
        });
        yield return new(PageType.PiggyBankCompletePopup, "", () => PiggyBankCompletePopup.Show(Features.safes.safesParameters[0].specificData.completeReward));
        yield return new(PageType.NewPiggyAvailablePopup, "", () => NewPiggyAvailablePopup.Show());
        yield return new(PageType.SafeTape, "", () => SafeTapePopup.Show(1200));
    }

    static IEnumerable<EventState> Gifts()
    {
        foreach (var title in Enum.GetValues<BonusesPopup.Title>())
            yield return new(PageType.BonusesPopup, $"{title}", () =>
            {
                // The gift is shown as it looks after the player has touched it, with 100 frames
                // for it to open.
                BonusesPopup.Show(title, Features.returnBonuses.returnBonuses[^1].reward);
                Frames(10);
                GameObject.Find("BonusesPopup")!.GetBelow<BonusesPopup>()!.OnInteraction();
                Frames(100);
            });
        // Needs a first span of at least three days, the third of them with something in it.
        yield return new(PageType.DoubleRewardVideo, "", () => DoubleRewardVideoWindow.Show(Features.dailyReward.spans[0].days[2].goods[0], static _ => { }));
        foreach (var isWon in new[] { false, true })
            yield return new(PageType.SpinWheelPopup, $"{isWon}", () =>
            {
                // The index has to be set before the page is shown, as it decides which of the two
                // states appears.
                Features.spinWheel.Data.collectIdx = isWon ? 1 : 0;
                UIAssistant.main.ShowPage(PageType.SpinWheelPopup, immediate: true);
                Frames(50);
            });
    }
}
