/*
 * Marks the window edges of a field that is larger than its viewport. InitializeForField builds a
 * line of marks and an arrow for both sides of an axis that doesn't fit. From then on GameCamera's
 * event drives OnFieldUpdated, which moves them with the window, tells each mark which slot it
 * crosses and shows the arrow if a mark of its line is visible. OnFieldShowing runs the same
 * update directly, and OnFieldHiding fades marks and arrows out.
 */
namespace Lirra.Game;

/// <summary>The lines of marks along the edges of a large field's window, wherever it has scrolled to, and an arrow where it goes on.</summary>
public sealed class WallSplittersController : IFieldMechanic
{
    /// <summary>From the window's edge to the middle of an arrow, in world units.</summary>
    const float ArrowDistance = 0.24f;

    readonly SideMap<GameObject?> _sideSplits = new();
    readonly SideMap<WallSplitter?> arrows = new();
    int _fieldIdx;

    /// <summary>Depth of a mark.</summary>
    float margin;

    public void InitializeForField(int fieldIdx)
    {
        _fieldIdx = fieldIdx;
        var field = FieldAssistant.main.fields[fieldIdx];
        Object.SetParent(field.folder, keepWorld: false);
        if (field.viewport_width < field.width)
        {
            CreateSplitLine(Side.Left, field.height);
            CreateSplitLine(Side.Right, field.height);
        }
        if (field.viewport_height < field.height)
        {
            CreateSplitLine(Side.Top, field.width);
            CreateSplitLine(Side.Bottom, field.width);
        }
    }

    void CreateSplitLine(Side side, int length)
    {
        var slot = ProjectParameters.main.slot_offset;
        var line = new GameObject("SplitLine" + side, Object);
        for (var i = 0; i < length; i++)
        {
            var mark = Assets.Copy<WallSplitter>("WallSplitter", line);
            mark.Object.Name = "Line_" + i;
            mark.Object.LocalPosition = new(mark.GetSize().X / 2 - slot * length / 2 + slot * i, 0, 0);
            if (margin == 0)
                margin = mark.GetSize().Y;
        }
        line.LocalPosition = Utils.SideVector(side) * (slot * length + margin) / 2;
        // A line is built along x; the quarter turn makes mark i of a left or right line stand for
        // row i, as OnFieldUpdated expects.
        if (Utils.IsHorizontalSide(side))
            line.Rotation = Angles.ToRotation(new(0, 0, 90));
        _sideSplits[side] = line;

        var arrow = Assets.Copy<WallSplitter>("FieldGoesOn", Object);
        var way = Utils.SideVector(side);
        arrow.Object.Rotation = Angles.ToRotation(new(0, 0, Angles.Of(way.Y, -way.X)));
        FieldAssistant.main.IgnoreMasking(arrow.Get<SpriteView>()!);
        arrows[side] = arrow;
    }

    protected override void OnEnable() => GameCamera.OnFieldUpdated += OnFieldUpdated;
    protected override void OnDisable() => GameCamera.OnFieldUpdated -= OnFieldUpdated;

    /// <summary>The camera has framed or scrolled a field.</summary>
    void OnFieldUpdated(Field field)
    {
        // The event also comes for other fields, which are ignored here; the count is tested first
        // because the index may lie past the end of the list.
        if (_fieldIdx >= FieldAssistant.main.fields.Count || FieldAssistant.main.fields[_fieldIdx] != field || !field.mask.Exists())
            return;
        var slot = ProjectParameters.main.slot_offset;
        var scrolled = field.folder!.LocalPosition;
        var window = field.mask.size - new Vector2(margin);
        var seen = (window - new Vector2(GameCamera.main.maskMargin)) / slot;
        foreach (var side in Utils.straightSides)
        {
            if (_sideSplits[side] is not { } line)
                continue;
            var (dx, dy) = (Utils.SideOffsetX(side), Utils.SideOffsetY(side));
            // The column just inside the edge. With width 12, 7.8 slots seen and no scroll, the
            // right side gives floor(6 + 3.9) = 9 and the left floor(6 - 3.9) = 2; SetSlotCoord
            // also looks at the neighbour beyond.
            var column = (int)MathF.Floor(field.width * 0.5f + dx * seen.X * 0.5f - scrolled.X / slot);
            var row = (int)MathF.Floor(field.height * 0.5f + dy * seen.Y * 0.5f - scrolled.Y / slot);
            for (var i = 0; i < line.Children.Count; i++)
                line.Children[i].Get<WallSplitter>()?.SetSlotCoord(dx == 0 ? new(i, row) : new(column, i), _fieldIdx, side);
            // The lines hang under the folder that scrolls, so taking the scroll away across the
            // line pins it to the window. Along the line the position stays 0, which keeps the
            // marks on their slots.
            line.LocalPosition = dx == 0 ? new(0, window.Y * dy / 2 - scrolled.Y, 0) : new(window.X * dx / 2 - scrolled.X, 0, 0);
            if (arrows[side] is not { } arrow)
                continue;
            // IsVisible changes as soon as a mark is told, before its fade, so the marks must be
            // set first.
            arrow.SetVisible(line.Children.Any(static mark => mark.Get<WallSplitter>() is { IsVisible: true }));
            arrow.Object.LocalPosition = Utils.SideVector(side) * (ArrowDistance + (dx == 0 ? window.Y : window.X) / 2) - scrolled;
        }
    }

    public override void OnFieldShowing()
    {
        isFieldShowing = true;
        OnFieldUpdated(FieldAssistant.main.fields[_fieldIdx]);
        isFieldShowing = false;
    }

    public override void OnFieldHiding()
    {
        foreach (var side in Utils.straightSides)
        {
            arrows[side]?.SetVisible(false);
            foreach (var mark in _sideSplits[side]?.Children ?? [])
                mark.Get<WallSplitter>()?.SetVisible(false);
        }
    }
}
