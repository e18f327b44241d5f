namespace Lirra.Game;

/// <summary>The banner over the board when all targets are reached. It closes itself.</summary>
public sealed class LevelCompletePopup : Component
{
    public Label banner = null!;

    protected override void OnEnable()
    {
        banner.Object.IsActive = false;
        StartRoutine(PlayRoutine());
    }

    IEnumerator PlayRoutine()
    {
        yield return null;
        banner.Object.IsActive = true;
        banner.PlayAnimation(0);
        while (banner.IsAnimating)
            yield return null;
        UIAssistant.main.HidePage(PageType.LevelComplete);
    }
}
