namespace Lirra.Game;

/// <summary>The level screen's panel with the targets and, in the bonus stage, the gold.</summary>
public sealed class TargetPanel : Component
{
    static TargetPanel? current;

    /// <summary>The panel shown last.</summary>
    public static TargetPanel main => current.OrNone()!;

    public ChipTargetBar targetsBar = null!;
    public ChipRewardBar rewardBar = null!;

    protected override void OnEnable() => current = this;

    public void RefreshLayout() => throw new NotImplementedException();
    public void ShowRewardBar() => throw new NotImplementedException();
}
