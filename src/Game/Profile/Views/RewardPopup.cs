namespace Lirra.Game;

/// <summary>Shows a granted reward; collecting sends its items flying to their counters.</summary>
public sealed class RewardPopup : Component
{
    public enum Title
    {
        LevelReward = 0,
        Purchase = 1,
        Support = 2,
        QuestComplete = 3,
        LikeTheGame = 4,
        DislikeTheGame = 5,
        FBConnect = 6,
    }

    static Title s_title;
    static List<Reward.RewardElement>? s_goods;
    static bool s_advAvailable;
    static Action? s_closeDelegate;

    /// <param name="advAvailable">offer to double the reward for a watched video</param>
    /// <param name="closeDelegate">where to go after collecting, instead of the usual way</param>
    public static void Show(Title title, List<Reward.RewardElement>? goods, bool advAvailable, Action? closeDelegate)
    {
        (s_title, s_goods, s_advAvailable, s_closeDelegate) = (title, goods, advAvailable, closeDelegate);
        UIAssistant.main.ShowPage(PageType.RewardPopup);
    }

    public static Title GetTitle() => s_title;
}
