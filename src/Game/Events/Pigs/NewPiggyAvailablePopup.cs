/*
 * Builds the pig anew each time the page is enabled, from the level the safe has at that moment,
 * so the safe must have moved on to the next pig before Show is called.
 */
namespace Lirra.Game;

/// <summary>The next pig introduces itself.</summary>
public sealed class NewPiggyAvailablePopup : Component
{
    public GameObject piggyHolder = null!;
    public Label title = null!, available = null!;

    /// <returns>ends when the player has left the page</returns>
    public static Routine Show() => Windows.Show(PageType.NewPiggyAvailablePopup, new object());

    public static void Hide() => UIAssistant.main.Leave(PageType.NewPiggyAvailablePopup);

    protected override void OnEnable()
    {
        piggyHolder.DestroyChilds();
        // Without a safe, a prefab or a PiggyBankUI on the copy, no pig is set up, but both labels
        // still play.
        if (MechanicsAssistant.main.safes.GetSafe(SafeType.PiggyBank) is { } safe && safe.GetMainPrefab()?.Copy(piggyHolder).Get<PiggyBankUI>() is { } pig)
        {
            pig.DisableGoldCounter();
            pig.SetPigNumber(safe.CurrentLevel);
            pig.SetSizeCoefficient(0.875f);
            pig.Animate(PiggyBankUI.AnimationType.CurrentPig);
        }
        title.PlayAnimation();
        available.PlayAnimation();
    }

    public void OnButtonClicked() => Hide();
}
