/*
 * Checks the children's sizes in each late step and, when they have changed, sets its own length
 * to their sum or to the parent's length, whichever is larger, and asks for a rebuild. The two
 * sealed classes differ only in their axis.
 */
namespace Lirra.Game;

/// <summary>A row or column that makes itself long enough for all its children, and never shorter than its parent.</summary>
public abstract class GrowingLineLayout : LineLayout
{
    int _hashCode;
    Box? _parentRect;

    protected override void OnEnable()
    {
        base.OnEnable();
        _parentRect = Box.Parent;
    }

    protected override void LateStep()
    {
        var axis = IsColumn ? 1 : 0;
        var (sum, hash) = (0f, 0);
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i].Box is { } box)
            {
                sum += box.SizeDelta[axis];
                hash += box.SizeDelta.GetHashCode();
            }
        // The stored hash stands for the sizes at the last resize; while it matches, no rebuild is
        // requested.
        if (hash == _hashCode)
            return;
        Box.SetSize(axis, MathF.Max(sum, _parentRect.OrNone()?.Size[axis] ?? 0));
        Layout.MarkForRebuild(Box);
        _hashCode = hash;
    }
}

public sealed class HorizontalLayoutGroupEx : GrowingLineLayout;

public sealed class VerticalLayoutGroupEx : GrowingLineLayout
{
    protected override bool IsColumn => true;
}
