/*
 * Decides again on enabling and whenever a page is shown; having no current level counts as not
 * secret.
 */
namespace Lirra.Game;

/// <summary>Shows its object in levels that count for the mood.</summary>
public class MoodVisibility : Component
{
    /// <summary>
    /// Held until OnDestroy, not OnDisable: Refresh can switch off its own object, and only this
    /// event brings it back.
    /// </summary>
    protected override void OnCreate() => UIAssistant.onShowPage += OnPageShown;
    protected override void OnDestroy() => UIAssistant.onShowPage -= OnPageShown;
    protected override void OnEnable() => Refresh();

    void OnPageShown(PageType page) => Refresh();

    public virtual void Refresh()
        => Object.IsActive = MechanicsAssistant.main.mood.IsMoodActive && LevelProfileUtils.Current?.LevelType != LevelProfile.Type.Secret;
}
