namespace Lirra.Game;

/// <summary>The window that hands out gifts.</summary>
public sealed class BonusesPopup : Component
{
    public enum Title { None = 0, Comeback = 1, SecretWin = 2, SecretGift = 3 }

    sealed record Bonus(Title Title, Gift Gift);

    public static bool Show(Title bonusType, Reward reward) => Show(new Bonus(bonusType, new(reward)));

    static bool Show(Bonus bonus) => Windows.Show(PageType.BonusesPopup, bonus, bonus.Gift.Release) != null;
}
