/*
 * Sizes its object's Box on an axis that has a mode when Fit is called for it; resizing, enabling
 * and disabling only mark the box for a rebuild.
 */
namespace Lirra.Runtime;

public enum FitMode { None, Minimum, Preferred }

/// <summary>Gives its object the size that its content needs.</summary>
public sealed class ContentFitter : Component, IFitter, IResized
{
    FitMode horizontal, vertical;

    [Authored]
    public FitMode Horizontal
    {
        get => horizontal;
        set => Layout.Change(this, ref horizontal, value);
    }

    [Authored]
    public FitMode Vertical
    {
        get => vertical;
        set => Layout.Change(this, ref vertical, value);
    }

    void IFitter.Fit(int axis)
    {
        var mode = axis == 0 ? horizontal : vertical;
        // SetSize keeps the anchors: content 120 wide, with anchors spanning a parent of 300,
        // stores a size delta of -180.
        if (mode != FitMode.None && Object.Box is { } box)
            box.SetSize(axis, mode == FitMode.Minimum ? Layout.MinimumOf(box, axis) : Layout.PreferredOf(box, axis));
    }

    /// <summary>
    /// SetSize in Fit leads back here too, but only when the size really changed.
    /// </summary>
    void IResized.OnResized() => Layout.MarkForRebuild(Object.Box);
    protected override void OnEnable() => Layout.MarkForRebuild(Object.Box);
    protected override void OnDisable() => Layout.MarkForRebuild(Object.Box);
}
