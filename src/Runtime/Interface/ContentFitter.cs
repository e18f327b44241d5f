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
        set
        {
            horizontal = value;
            Layout.MarkForRebuild(Object?.Box);
        }
    }

    [Authored]
    public FitMode Vertical
    {
        get => vertical;
        set
        {
            vertical = value;
            Layout.MarkForRebuild(Object?.Box);
        }
    }

    void IFitter.Fit(int axis)
    {
        var mode = axis == 0 ? horizontal : vertical;
        if (mode != FitMode.None && Object.Box is { } box)
            box.SetSize(axis, mode == FitMode.Minimum ? Layout.MinimumOf(box, axis) : Layout.PreferredOf(box, axis));
    }

    void IResized.OnResized() => Layout.MarkForRebuild(Object.Box);
    protected override void OnEnable() => Layout.MarkForRebuild(Object.Box);
    protected override void OnDisable() => Layout.MarkForRebuild(Object.Box);
}
