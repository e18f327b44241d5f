namespace Lirra.Game;

/// <summary>Asks how the player likes it here, and who does for some stars. Both answers pay once.</summary>
public sealed class RateTheGame : IMechanic, IService
{
    public enum LikeState { Undefined = 0, Like = 1, Dislike = 2 }

    public enum RateState { Undefined = 0, Rate = 1, Later = 2 }

    /// <summary>The level at which the player was asked last, and whether there is nothing more to ask.</summary>
    const string LaterKey = "RTGLater", RatedKey = "Rated";

    /// <summary>The player is asked above this level, at the second one of each location.</summary>
    public int showAfterLevel = 9;

    public Reward likeReward = new(), dislikeReward = new();

    LikeState _likeState;

    static UserProfile Profile => ProfileAssistant.main.local_profile;
    static int Level => (int)Profile.CurrentLevel;

    /// <summary>The questions are on their way.</summary>
    public bool IsBusy { get; private set; }

    public void SetLikeState(LikeState state) => _likeState = state;

    public bool IsAvailable()
        => Level > showAfterLevel && Preferences.GetInt(RatedKey) != 1 && Preferences.GetInt(LaterKey) != Level
            && LocationsAssistant.main?.GetCurrentLocationInfo()?.profiles.ElementAtOrDefault(1)?.levelNumber == Level;

    /// <returns>whether it asks now</returns>
    public bool TryRateTheGame()
    {
        var hasAnswered = Preferences.GetInt(LaterKey) != 0 || Profile.LikeTheGameRewardReceived;
        if (IsBusy || !IsAvailable() || hasAnswered && ServiceAssistant.AppLink == "")
            return false;
        IsBusy = true;
        StartCoroutine(hasAnswered ? AskForStars() : RateTheGameRoutine());
        return true;
    }

    public IEnumerator ServiceRoutine()
    {
        if (TryRateTheGame())
            while (IsBusy)
                yield return null;
    }

    IEnumerator RateTheGameRoutine()
    {
        _likeState = LikeState.Undefined;
        yield return Show(PageType.LikeTheGamePopup);
        // Without an answer the page has gone with its map: then the question waits for another time.
        if (_likeState != LikeState.Undefined)
        {
            var isLiked = _likeState == LikeState.Like;
            MechanicsAssistant.main.analytics.SendDesignEvent(isLiked ? "ratethegame_like" : "ratethegame_dislike", Level);
            Profile.LikeTheGameRewardReceived = true;
            var hasReward = ServiceAssistant.main.PushReward(new(isLiked ? likeReward : dislikeReward)
            {
                rewardTitleType = isLiked ? RewardPopup.Title.LikeTheGame : RewardPopup.Title.DislikeTheGame,
                SourceType = "rate",
                SourceData = isLiked ? "like" : "dislike",
            }, forcePresent: true);
            ProfileAssistant.main.Save();                       // before the answer is noted: nobody is paid for a second one
            Preferences.SetInt(LaterKey, Level);
            Preferences.Save();
            if (hasReward)
                yield return Windows.Closed(PageType.RewardPopup);
            if (isLiked && ServiceAssistant.AppLink != "")          // stars are given where the game's page can be opened
            {
                yield return AskForStars();
                yield break;
            }
            UIAssistant.main.ShowPage(PageType.LevelList);
        }
        IsBusy = false;
    }

    IEnumerator AskForStars()
    {
        RateTheGamePopup.EnableSaveRateResult(true);
        yield return Show(PageType.RateTheGamePopup);
        if (IsAvailable())                                      // closed without an answer
            SetRateState(RateState.Later, saveRateState: true);
        UIAssistant.main.ShowPage(PageType.LevelList);
        IsBusy = false;
    }

    static IEnumerator Show(PageType page)
    {
        UIAssistant.main.ShowPage(page);
        return Windows.Closed(page);
    }

    /// <param name="saveRateState">false when the player came here on his own: "later" is no answer then</param>
    public void SetRateState(RateState rateState, bool saveRateState)
    {
        if (rateState == RateState.Undefined)
            return;
        var isRated = rateState == RateState.Rate;
        if (isRated)
            OpenAppStore();
        if (saveRateState)
        {
            Preferences.SetInt(RatedKey, isRated ? 1 : 0);
            if (!isRated)
                Preferences.SetInt(LaterKey, Level);
        }
        MechanicsAssistant.main.analytics.SendDesignEvent(isRated ? "ratethegame_rate" : "ratethegame_later", Level);
        Preferences.Save();
    }

    public void OpenAppStore()
    {
        if (ServiceAssistant.AppLink is { Length: > 0 } link)
            Device.OpenLink(link);
    }
}
