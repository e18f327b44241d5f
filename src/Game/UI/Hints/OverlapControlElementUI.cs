/*
 * Compares its own screen rectangle with that of every subscribed item each frame and tells each
 * item whether this element covers it. Items subscribe themselves to the static list, which all
 * covering elements share, and count for themselves who covers them.
 */
namespace Lirra.Game;

/// <summary>An element that covers others as it moves over the screen.</summary>
public sealed class OverlapControlElementUI : Component
{
    static readonly List<OverlapItemUI> s_overlapElements = [];

    public static void SubscribeElement(OverlapItemUI item) => s_overlapElements.Add(item);
    public static void UnsubscribeElement(OverlapItemUI item) => s_overlapElements.Remove(item);

    protected override void Step()
    {
        var rect = ScreenRect(Object.Box!);
        for (var i = 0; i < s_overlapElements.Count; i++)
            s_overlapElements[i].SetOverlapState(this, s_overlapElements[i].GetRect().Overlaps(rect));
    }

    protected override void OnDisable()
    {
        // Step no longer runs once disabled, so the items must be released here or they would stay
        // covered.
        for (var i = 0; i < s_overlapElements.Count; i++)
            s_overlapElements[i].SetOverlapState(this, false);
    }

    /// <summary>An element's rectangle in pixels, as the interface's camera sees it.</summary>
    internal static Rect ScreenRect(Box box)
    {
        var camera = ServiceAssistant.main.uiCamera;
        Span<Vector3> corners = stackalloc Vector3[4];
        box.WorldCorners(corners);
        var low = camera.ToScreen(corners[0]);
        var size = new Vector2(camera.ToScreen(corners[3]).X - low.X, camera.ToScreen(corners[1]).Y - low.Y);
        // The position is the pivot's point, so the low corner lies size times pivot before it:
        // 200 wide, pivot 0.5, at x 500 starts at 400.
        return new(camera.ToScreen(box.Object.Position) - size * box.Pivot, size);
    }
}
