namespace Lirra.Game;

/// <summary>The level screen's panel with the targets and, in the bonus stage, the gold.</summary>
public sealed class TargetPanel : Component
{
    static TargetPanel? current;

    /// <summary>The panel shown last.</summary>
    public static TargetPanel main => current.OrNone()!;

    public ChipTargetBar targetsBar = null!;
    public ChipRewardBar rewardBar = null!;

    /// <summary>The clip that brings the gold bar in.</summary>
    public string showGoldBarClip = "";

    public ContentFitter bgFitter = null!;

    /// <summary>The background of the targets, which lie below it.</summary>
    public LayoutElement bgTargets = null!;

    /// <summary>Length of the background for each target, and at least.</summary>
    public float perTargetSize = 200, minSize = 400;

    protected override void OnEnable()
    {
        current = this;
        rewardBar.Object.IsActive = false;
        UIAssistant.onScreenResize += RefreshLayout;
        // The items wake after their panel, and the level's own count for its length.
        targetsBar.Refresh();
        RefreshLayout();
    }

    protected override void OnDisable() => UIAssistant.onScreenResize -= RefreshLayout;

    /// <summary>
    /// The targets stand side by side above an upright board, and one below the other beside a lying one. Many are shown smaller, so
    /// that all have room.
    /// </summary>
    public void RefreshLayout()
    {
        var items = bgTargets.Object.GetAllBelow<ChipTargetItem>().Count;
        var length = MathF.Max(perTargetSize * items, minSize);
        var isVertical = !Screen.IsLandscape;           // a square one is arranged like an upright one everywhere
        SetOrientationParameters(isVertical);
        var room = Object.Box!.Size;
        targetsBar.Object.LocalScale = new(MathF.Min(1, (isVertical ? room.X : room.Y) / length));
        if (isVertical)
        {
            bgTargets.Object.MoveToBack();
            bgTargets.PreferredSize = bgTargets.PreferredSize with { X = length };
        }
        else
        {
            bgTargets.Object.MoveToFront();
            bgTargets.PreferredSize = bgTargets.PreferredSize with { Y = length };
        }
    }

    void SetOrientationParameters(bool isVertical)
    {
        bgFitter.Horizontal = isVertical ? FitMode.Preferred : FitMode.Minimum;
        bgFitter.Vertical = isVertical ? FitMode.Minimum : FitMode.Preferred;
    }

    public void ShowRewardBar()
    {
        rewardBar.Object.IsActive = true;
        rewardBar.Reset();
        Get<ClipPlayer>()?.Play(showGoldBarClip);
    }
}
