namespace Lirra.Game;

/// <summary>Shows its object only when the booster of that name has been used in the level.</summary>
public sealed class BoosterMask : Component
{
    protected override void OnCreate() => UIAssistant.onShowPage += OnPageShown;
    protected override void OnDestroy() => UIAssistant.onShowPage -= OnPageShown;
    protected override void OnEnable() => Refresh();

    void OnPageShown(PageType page) => Refresh();

    public void Refresh() => SetVisible(LevelProfileUtils.Current != null && SessionAssistant.main.purchasedBoosters.Contains(Object.Name));

    public void SetVisible(bool visible) => Object.IsActive = visible;
}
