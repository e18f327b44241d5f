/*
 * Multiplies fitRect's initial scale by the ratio of fitTo's size to its own on the chosen axis.
 * Enabling subscribes Refresh to screen resizes and runs it once; disabling unsubscribes it. The
 * routine first rebuilds a layout group above, as the sizes it reads may depend on it.
 */
namespace Lirra.Game;

/// <summary>Scales one element until its width or height is that of another.</summary>
public sealed class FitToParent : Component
{
    public enum Axis { Vertical, Horizontal }

    public Axis fitAxis;

    /// <summary>What is scaled.</summary>
    public Box? fitRect;

    /// <summary>Whose size it takes.</summary>
    public Box? fitTo;

    public bool dontScaleUp;

    Vector3 _initialScale;

    protected override void OnCreate() => _initialScale = fitRect.OrNone()?.Object.LocalScale ?? Vector3.One;

    protected override void OnEnable()
    {
        UIAssistant.onScreenResize += Refresh;
        Refresh();
    }

    protected override void OnDisable() => UIAssistant.onScreenResize -= Refresh;

    public void Refresh() => StartRoutine(RefreshRoutine());

    IEnumerator RefreshRoutine()
    {
        if (GetAbove<LayoutGroup>() is { } group)
        {
            Layout.RebuildNow(group.Box);
            yield return Wait.EndOfFrame;
        }
        if (!fitRect.Exists() || !fitTo.Exists())
            yield break;
        var axis = fitAxis == Axis.Horizontal ? 0 : 1;
        var (room, size) = (fitTo.Size[axis], fitRect.Size[axis]);
        // Room 50 and size 200 give 0.25 of the initial scale; a size of 0 keeps the factor at 1
        // and avoids the division.
        fitRect.Object.LocalScale = _initialScale * (size <= 0 || room >= size && dontScaleUp ? 1 : room / size);
    }
}
