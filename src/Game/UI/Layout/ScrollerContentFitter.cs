namespace Lirra.Game;

/// <summary>A row for the content of scroll views: every child keeps its size, they touch, and their sum is what the row needs.</summary>
public sealed class ScrollerContentFitter : LayoutGroup
{
    public enum FitDirection { Horizontal, Vertical }

    /// <summary>Kept with the layouts; children always stand in a row.</summary>
    public FitDirection fitDirection;

    public override void Calculate(int axis)
    {
        base.Calculate(axis);
        var length = 0f;
        foreach (var child in Items)
            length = axis == 0 ? length + child.SizeDelta.X : MathF.Max(length, child.SizeDelta.Y);
        SetNeeds(axis, length, length, 0);
    }

    public override void Place(int axis)
    {
        if (axis == 1)
        {
            foreach (var child in Items)
                child.SetInset(1, StartOffset(1, child.SizeDelta.Y), child.SizeDelta.Y);
            return;
        }
        var total = 0f;
        foreach (var child in Items)
            total += child.SizeDelta.X;
        var at = (float)Padding.Left;
        if (Box.Size.X > total)
            at += (Box.Size.X - total) * ChildAlignment.On(0);
        foreach (var child in Items)
        {
            child.SetInset(0, at, child.SizeDelta.X);
            at += child.SizeDelta.X;
        }
    }

    protected override void OnResized()
    {
        Place(0);
        base.OnResized();
    }
}
