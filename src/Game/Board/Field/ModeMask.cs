namespace Lirra.Game;

/// <summary>Shows its object only in levels with certain targets.</summary>
public sealed class ModeMask : Component
{
    /// <summary>Any of these; <see cref="FieldTarget.Chip"/> counts when the object has the name of a piece that the level asks for.</summary>
    public FieldTarget[] visibleMask = [];

    /// <summary>Something else decides when it is shown.</summary>
    public bool turnOffOnly;

    protected override void OnCreate() => UIAssistant.onShowPage += OnPageShown;
    protected override void OnDestroy() => UIAssistant.onShowPage -= OnPageShown;
    protected override void OnEnable() => Refresh();

    void OnPageShown(PageType page) => Refresh();

    public void Refresh()
    {
        if (LevelProfileUtils.Current is { } level)
            foreach (var target in visibleMask)
                if (level.HasTarget(target) && (target != FieldTarget.Chip || level.HasChipTarget(Object.Name)))
                {
                    if (!turnOffOnly)
                        SetVisible(true);
                    return;
                }
        SetVisible(false);
    }

    public void SetVisible(bool v) => Object.IsActive = v;
}
