namespace Lirra.Game;

/// <summary>The window that hands out gifts.</summary>
public sealed class BonusesPopup : Component
{
    public enum Title { None = 0, Comeback = 1, SecretWin = 2, SecretGift = 3 }

    public static Title title { get; private set; }
    public static Reward? reward { get; private set; }

    public static void Show(Title title, Reward reward)
    {
        BonusesPopup.title = title;
        BonusesPopup.reward = reward;
        UIAssistant.main.ShowPage(PageType.BonusesPopup);
    }
}
