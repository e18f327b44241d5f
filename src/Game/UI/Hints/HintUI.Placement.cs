/*
 * Fills the tooltip's bubble and places it beside its target. Refresh runs the steps in a fixed
 * order, since each needs the one before: content, layout, side, position, tip, and last the shift
 * into the tooltip's area. Sizes and offsets are taken in world units, while the final shift works
 * in the anchored coordinates of the interface. The show clip starts once the bubble stands in
 * place.
 */
namespace Lirra.Game;

// Where the bubble lies and what it holds.
public sealed partial class HintUI
{
    void Refresh()
    {
        if (_hintParameters.targetObj.OrNone() is not { } target || !hintRectTransform.Exists())
            return;
        var bubble = hintRectTransform;
        var side = _hintParameters.tipSide;
        if (_dependsOnOrientation)
            side = Screen.IsPortrait ? _portraitMode : _landscapeMode;
        // The bubble is measured by its world corners below, so a scale left at another value
        // would falsify its size.
        bubble.Object.LocalScale = Vector3.One;
        SetContent();
        // The new content decides the size, which GetSideOffset reads in this same call.
        Layout.RebuildNow(bubble);

        var isOnCanvas = target.GetAbove<Canvas>() != null;
        if (side == Side.Auto)
            side = FindOptimalTipSide(target, isOnCanvas);
        var anchor = target.Position;
        // A target on the map is seen by another camera. Its point goes to pixels through the
        // map's camera and back to the world through the main one, so the bubble lands where the
        // target appears.
        if (!isOnCanvas && Location.main?.mainCamera is { } map && Camera.Main is { } main)
            anchor = main.ToWorld(map.ToScreen(anchor));
        var place = new Vector2(anchor.X, anchor.Y) + GetSideOffset(side, target, bubble);
        bubble.Object.Position = new(place, bubble.Object.Position.Z);

        Box? tip = null;
        foreach (var (image, its) in new[] { (tipLeft, Side.Left), (tipTop, Side.Top), (tipRight, Side.Right), (tipBottom, Side.Bottom) })
            if (image.Exists())
            {
                image.Object.IsActive = its == side;
                if (its == side)
                    tip = image.Object.Box;
            }
        // Axis 0 is x, 1 is y. A tip on the top or bottom edge leaves the bubble free to slide
        // sideways, one on the left or right to slide up and down.
        KeepInside(bubble, tip, side is Side.Top or Side.Bottom ? 0 : 1);
        _animation?.Play(SHOW_ANIMATION);
    }

    /// <summary>By the part of the screen in which the target is seen.</summary>
    static Side FindOptimalTipSide(GameObject target, bool isOnCanvas)
    {
        var camera = isOnCanvas ? Camera.Main : Location.main?.mainCamera ?? Camera.Main;
        // On a screen 1000 wide, a target at x 150 is below 200 and gives Left: the tip is on the
        // bubble's left edge and the bubble lies to the right, towards the middle. The left and
        // right bands are tested before the height. Without a camera the point is 0, 0, which also
        // gives Left.
        var seen = camera?.ToScreen(target.Position) ?? default;
        if (seen.X < 0.2f * Screen.Width)
            return Side.Left;
        if (0.8f * Screen.Width < seen.X)
            return Side.Right;
        return 0.8f * Screen.Height < seen.Y ? Side.Top : Side.Bottom;
    }

    /// <summary>From the target's place to the bubble's, so that their edges meet.</summary>
    static Vector2 GetSideOffset(Side side, GameObject target, Box bubble)
    {
        // A target without a box is measured by a renderer on or below it, and one without either
        // counts as a point. A target 2 wide and a bubble 6 wide give a half of 4, the distance
        // between centres at which the edges touch.
        var size = target.Box is { } box ? WorldSize(box) : target.GetBelow<Renderer>()?.Bounds.Size is { } seen ? new Vector2(seen.X, seen.Y) : default;
        var half = (size + WorldSize(bubble)) / 2;
        return side switch
        {
            Side.Left => new(half.X, 0),
            Side.Right => new(-half.X, 0),
            Side.Top => new(0, -half.Y),
            _ => new(0, half.Y),
        };
    }

    static Vector2 WorldSize(Box box)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        box.WorldCorners(corners);
        // Corners 0 and 2 lie diagonally opposite, so their difference holds both width and
        // height.
        var size = corners[2] - corners[0];
        return new(size.X, size.Y);
    }

    /// <summary>Moves the bubble along its edge into the tooltip's area, and the tip back by as much, so that it still points at the target.</summary>
    void KeepInside(Box bubble, Box? tip, int axis)
    {
        var (area, own, place) = (Object.Box!.Rect, bubble.Rect, bubble.AnchoredPosition);
        var shift = Vector2.Zero;
        if (area.Min[axis] > own.Min[axis] + place[axis])
            shift[axis] = area.Min[axis] - (own.Min[axis] + place[axis]);
        // Measured from the unshifted place and written over the first result, so a bubble larger
        // than the area is aligned to its upper limit.
        if (area.Max[axis] < own.Max[axis] + place[axis])
            shift[axis] = area.Max[axis] - (own.Max[axis] + place[axis]);
        if (tip != null)
        {
            var at = tip.AnchoredPosition;
            // With the area from -400, the bubble's own edge at -150 and its place at -300, the
            // edge lies at -450. The shift is 50, the bubble goes to -250 and the tip to -50.
            // Without a shift the tip returns to 0.
            at[axis] = -shift[axis];
            tip.AnchoredPosition = at;
        }
        bubble.AnchoredPosition = place + shift;
    }

    void SetContent()
    {
        var isText = _hintParameters.type == HintType.Text;
        if (textContainer.Exists())
            textContainer.Object.IsActive = isText;
        if (objectContainer.Exists())
            objectContainer.Object.IsActive = !isText;
        if (isText)
        {
            if (messageText.Exists())
                messageText.Text = _hintParameters.message ?? "";
        }
        else if (objectContainer.Exists())
            ShowObjects(objectContainer);
    }

    void ShowObjects(Box container)
    {
        // They are still there until the frame ends, but the grid must not count them.
        foreach (var old in container.Object.Children)
        {
            old.IsActive = false;
            old.Destroy();
        }
        // Read from the grid once and kept; without a grid, cells are 100 each way.
        var size = _cellSize ??= container.Get<GridLayoutGroupCenter>()?.cellSize ?? new(100);
        foreach (var item in _hintParameters.hintObjects ?? [])
        {
            var cell = new GameObject("ObjectCell", container.Object).Add<Box>();
            cell.SizeDelta = size;
            // The item itself moves into the cell, not a copy, so it leaves its former parent.
            item.Object.SetParent(cell.Object, keepWorld: false);
            // Fits by width alone: an item 200 wide in a cell of 100 is halved, and its height
            // follows.
            item.Object.LocalScale *= size.X / item.SizeDelta.X;
        }
    }
}
