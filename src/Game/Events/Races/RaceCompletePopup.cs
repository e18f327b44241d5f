/*
 * Shows how a race ended for the player and lets them collect the reward. Show hands the race and
 * the place to Windows as the page's arguments; OnEnable reads them back, rebuilds the reward
 * views and then takes either the podium branch or the loss branch. The views stay in _rewards
 * until the popup is disabled, because the collect button animates them after the page has been
 * left. Collecting leaves the page first, then completes the race, then drops the rewards.
 */
namespace Lirra.Game;

/// <summary>The end of a race: the podium for the first three, the list and a piece of cake for the others.</summary>
public sealed class RaceCompletePopup : Component
{
    public sealed class PedestalSettings
    {
        public Label yourRewardText = null!;
        public SkeletonGraphic skeletonGraphic = null!;
        public string appearAnim = "", idleAnim = "";

        /// <summary>Hold the heads.</summary>
        public ClipPlayer firstPlace = null!, secondPlace = null!, thirdPlace = null!;
    }

    sealed record Result(RaceEntity Race, int Place);

    public GameObject winContent = null!, loseContent = null!;
    public PedestalSettings pedestal = new();

    /// <summary>Seconds.</summary>
    public float avatarsShowDelay = 0.8f;

    public GameObject rewardsGroup = null!;
    public RaceLeaderboard leaderboard = null!;
    public GameObject inventoryItemViewPrefab = null!;
    public FireworksUI fireworks = null!;
    public Label headerText = null!, congratsText = null!, descriptionText = null!, buttonText = null!;
    public LocalizedString descriptionWithReward, descriptionNoReward, congratsFirst, congratsSecond, congratsThird, buttonTextCollect, buttonTextNoReward;
    [SoundList(SoundType.SoundEffect)] public string winSound = "", loseSound = "";

    InventoryItemView[] _rewards = [];

    public static void Show(RaceEntity race, int playerPlace) => Windows.Show(PageType.RaceCompletePopup, new Result(race, playerPlace));
    public static void Hide() => UIAssistant.main.Leave(PageType.RaceCompletePopup);

    /// <summary>
    /// The arguments last passed to Show, or null; both OnEnable and the collect button do nothing
    /// without them.
    /// </summary>
    static Result? Shown => Windows.Arguments<Result>(PageType.RaceCompletePopup);

    protected override void OnEnable()
    {
        if (Shown is not { Race: var race, Place: var place })
            return;
        // A place without an entry and an entry whose reward is empty both become null, so the
        // code below has one test for "nothing to give". The reward follows the player's place in
        // the race's standings, not the place passed to Show.
        var reward = race.GetReward() is { HasReward: true } found ? found.reward : null;
        rewardsGroup.DestroyChilds(immediate: true);
        rewardsGroup.IsActive = reward != null;
        _rewards = [.. (reward ?? []).Select(element =>
        {
            var view = inventoryItemViewPrefab.Copy(rewardsGroup).Get<InventoryItemView>()!;
            view.Initialize(element);
            return view;
        })];
        // Places 1 to 3 stand on the podium; from 4 on the loss content is shown.
        var hasWon = place < 4;
        winContent.IsActive = hasWon;
        loseContent.IsActive = !hasWon;
        if (hasWon)
            ShowPodium(race, place);
        else
            ShowLoss(race, reward != null);
        // A podium place reads "collect" even without a reward; the other text needs both a loss
        // and no reward.
        buttonText.Text = (hasWon || reward != null ? buttonTextCollect : buttonTextNoReward).GetLocalizedString();
        headerText.PlayAnimation();
        AudioAssistant.main.Shot(hasWon ? winSound : loseSound);
    }

    protected override void OnDisable() => _rewards = [];

    void ShowPodium(RaceEntity race, int place)
    {
        fireworks.Play();
        congratsText.Text = (place switch { 1 => congratsFirst, 2 => congratsSecond, _ => congratsThird }).GetLocalizedString();
        congratsText.PlayAnimation();
        SpineUtils.Play(pedestal.skeletonGraphic, pedestal.appearAnim, isLoop: false);
        SpineUtils.Next(pedestal.skeletonGraphic, pedestal.idleAnim, isLoop: true);
        pedestal.yourRewardText.PlayAnimation(0, avatarsShowDelay);
        // The three routines run side by side, each with its own stand and its own wait.
        StartRoutine(HeadRoutine(race, 1, pedestal.firstPlace));
        StartRoutine(HeadRoutine(race, 2, pedestal.secondPlace));
        StartRoutine(HeadRoutine(race, 3, pedestal.thirdPlace));
    }

    IEnumerator HeadRoutine(RaceEntity race, int place, ClipPlayer stand)
    {
        // Clears the head left from an earlier showing. A place that nobody holds, or a
        // participant without an avatar, leaves the stand empty, but its clips still play.
        stand.Object.DestroyChilds();
        race.GetParticipantByPlace(place)?.avatarPrefab?.Copy(stand.Object).Get<RaceAvatar>()?.EnterPedestalMode();
        stand.Play("ComponentHideImmediate");
        // The heads pop up one after another: with a delay of 0.8 the first comes after 0.9 s, the
        // second after 1.0 s and the third after 1.1 s.
        yield return Wait.Seconds(avatarsShowDelay + place * 0.1f);
        stand.Play("PumpShow");
    }

    void ShowLoss(RaceEntity race, bool hasReward)
    {
        descriptionText.Text = (hasReward ? descriptionWithReward : descriptionNoReward).GetLocalizedString();
        descriptionText.PlayAnimation();
        // The leaderboard picks its own layout from the race's state: rows stand by final places
        // only in Reward or Finished.
        leaderboard.SetLeaderboard(race);
    }

    public void OnButtonCollect()
    {
        // A race that is already Finished can't be collected again from here.
        if (Shown is not { Race: { State: not EpisodeRaces.RaceState.Finished } race })
            return;
        // Keeps the array before hiding, since OnDisable replaces the field with an empty one and
        // the loop below would then find no views.
        var views = _rewards;
        Hide();
        MechanicsAssistant.main.episodeRaces.CompleteRace(race.settings.Guid);
        foreach (var view in views)
            view.PlayDropAnimation();
    }
}
