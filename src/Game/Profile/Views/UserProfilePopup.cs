using System.Globalization;

namespace Lirra.Game;

/// <summary>Lets the player choose between this device's progress and another that was found.</summary>
public sealed class UserProfilePopup : Component
{
    sealed record Choice(UserProfile Offered, Action<bool>? ReplaceHandler);

    public Label newLevelText = null!, newGoldText = null!, currentLevelText = null!, currentGoldText = null!;

    /// <param name="replaceHandler">true: the offered profile is to take the place of this one</param>
    public static Routine ShowUserProfilePopup(UserProfile profile, Action<bool>? replaceHandler) => Windows.Show(PageType.UserProfilePopup, new Choice(profile, replaceHandler));

    static Choice? Shown => Windows.Arguments<Choice>(PageType.UserProfilePopup);

    protected override void OnEnable() => Refresh();

    public void Refresh()
    {
        if (Shown is not { Offered: var offered })
            return;
        var own = ProfileAssistant.main.local_profile;
        newLevelText.Text = Text(offered.CurrentLevel);
        newGoldText.Text = Text(offered["gold"]);
        currentLevelText.Text = Text(own.CurrentLevel);
        currentGoldText.Text = Text(own["gold"]);
    }

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>The page goes with the map that is then loaded anew.</summary>
    public void OnButtonReplace() => ReplaceProfile();

    public void ReplaceProfile() => Shown?.ReplaceHandler?.Invoke(true);

    public void OnButtonCancel() => CancelProfile();

    public void CancelProfile()
    {
        Shown?.ReplaceHandler?.Invoke(false);
        UIAssistant.main.ShowPreviousPage();
    }
}
