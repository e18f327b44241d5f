namespace Lirra.Game;

/// <summary>
/// Frames the board of a level. Every field is seen at the same size, so that the largest fits the screen. The camera flies from
/// field to field; a field larger than its window is moved behind its mask instead.
/// </summary>
public sealed partial class GameCamera : Component
{
    static GameCamera? current;

    public static GameCamera main => current.OrNone()!;

    /// <summary>What a large field's mask shows beyond the visible window, in world units.</summary>
    public float maskMargin;

    /// <summary>Shifts the view of every field, in world units.</summary>
    public Vector2 _cameraOffset;

    /// <summary>The camera moved or changed its size.</summary>
    public static event Action OnCameraUpdated = static () => { };

    /// <summary>A field was moved, or its mask changed.</summary>
    public static event Action<Field> OnFieldUpdated = static _ => { };

    /// <summary>Other slots lie in the visible window than before.</summary>
    public static event Action OnVisibleRectChanged = static () => { };

    /// <summary>Pieces show their effects only while the board is seen.</summary>
    public bool IsFieldVisible { get; set; }

    /// <summary>The board comes or goes; nothing falls until it is over.</summary>
    public bool IsAnimating { get; set; }

    /// <summary>A large field is shown from end to end before play.</summary>
    public bool IsPanoraming { get; set; }

    /// <summary>Lower left slot of the visible window of a large field.</summary>
    public int2 OriginCoord { get; set; }

    /// <summary>How far the window is shifted for the sake of the walls at the field's edge.</summary>
    public Vector2 MaskOffset { get; set; }

    Field? _cameraField;
    Camera fieldCamera = null!;

    /// <summary>Slots outside the window are switched off, not only covered.</summary>
    bool manageSlotView;

    bool isResized;

    static float SlotOffset => ProjectParameters.main.slot_offset;

    protected override void OnCreate()
    {
        current = this;
        fieldCamera = Get<Camera>()!;
        UIAssistant.onScreenResize += OnScreenResize;
    }

    protected override void OnDestroy() => UIAssistant.onScreenResize -= OnScreenResize;

    public void OnScreenResize() => isResized = true;

    // Pages arrange themselves for the new screen in their own steps, and the board's place is measured after them.
    protected override void LateStep()
    {
        if (!isResized)
            return;
        isResized = false;
        if (FieldArea.main == null || _cameraField == null)
            return;
        Canvas.UpdateAll();
        UpdateCameraPosition(_cameraField);
    }

    /// <summary>Half the view's height with which the largest board that levels may have fits into its area.</summary>
    public float GetTargetSize()
    {
        var (area, settings) = (FieldArea.main, ProjectParameters.main);
        var byWidth = SlotOffset * settings.max_field_width * (area.ScreenSize.X / area.Size.X) * .5f * Screen.Height / Screen.Width;
        var byHeight = SlotOffset * settings.max_field_height * (area.ScreenSize.Y / area.Size.Y) * .5f;
        return MathF.Max(byWidth, byHeight);
    }

    /// <summary>Where the camera stands for a field at the world's centre: its middle then appears in the middle of the area.</summary>
    public Vector3 GetTargetPosition()
    {
        var size = GetTargetSize();
        var aside = -2 * FieldArea.main.Position / FieldArea.main.ScreenSize;
        return new(aside.X * size * Screen.Width / Screen.Height, aside.Y * size, -10);
    }

    public void UpdateCameraPosition(Field field)
    {
        FieldArea.main.UpdateParameters();
        fieldCamera.Size = GetTargetSize();
        Object.Position = GetTargetPosition() + new Vector3(field.offset + _cameraOffset, 0);
        OnCameraUpdated();
    }

    // The window of a large field

    /// <summary>From the field's centre to that of the window with this lower left slot.</summary>
    public Vector2 TransformedCoordinate(int2 origin, Field field) => SlotOffset * new Vector2(
        (field.viewport_width - 1) * .5f + origin.x - (field.width - 1) * .5f,
        (field.viewport_height - 1) * .5f + origin.y - (field.height - 1) * .5f);

    /// <summary>The lower left slot of the window that lies against a side of the field.</summary>
    public int2 GetOriginOffset(Field field, FieldSide side)
    {
        var direction = GetFieldSideDirection(side);
        return new(Along(field.width, field.viewport_width, direction.X), Along(field.height, field.viewport_height, direction.Y));

        static int Along(int length, int window, float direction)
            => direction > 0 ? length - window : direction < 0 ? 0 : length - (length + window) / 2;
    }

    /// <summary>Moves a window back into the field.</summary>
    public int2 GetCorrectOriginForField(int2 origin, Field field) => field.GetCorrectAnchor(origin);

    /// <summary>How much larger than the window its mask is: at the field's edge the outer wall belongs to it.</summary>
    public Vector2 GetMaskOversize(Field field, int2 origin, out Vector2 offset)
    {
        offset = Vector2.Zero;
        if (!manageSlotView)
            return new(2 * SlotOffset);
        var (x, shiftX) = Along(field.width, field.viewport_width, origin.x);
        var (y, shiftY) = Along(field.height, field.viewport_height, origin.y);
        offset = new(shiftX, shiftY);
        return new(x, y);

        (float, float) Along(int length, int window, int from)
        {
            var (larger, shift) = (maskMargin, 0f);
            if (from == 0)
                (larger, shift) = (larger + Wall.thickness, shift - Wall.thickness * .5f);
            if (from + window == length)
                (larger, shift) = (larger + Wall.thickness, shift + Wall.thickness * .5f);
            return (larger, shift);
        }
    }

    static FieldSide Opposite(FieldSide side) => side switch
    {
        FieldSide.Top => FieldSide.Bottom,
        FieldSide.Bottom => FieldSide.Top,
        FieldSide.Right => FieldSide.Left,
        FieldSide.Left => FieldSide.Right,
        FieldSide.TopRight => FieldSide.BottomLeft,
        FieldSide.TopLeft => FieldSide.BottomRight,
        FieldSide.BottomRight => FieldSide.TopLeft,
        FieldSide.BottomLeft => FieldSide.TopRight,
        _ => FieldSide.Center,
    };

    /// <summary>Shows a large field at its far end, from where the view travels to the place at which play begins.</summary>
    public void SetFieldStartPosition(Field field)
    {
        if (!field.IsPanorama())
            return;
        if (field.camera_origin == FieldSide.None && field.anchors is { Count: > 0 } anchors && anchors.TrueForAll(static anchor => anchor.path.Count > 0))
            OriginCoord = GetCorrectOriginForField(anchors[^1].path[^1], field);
        else
        {
            if (field.camera_origin == FieldSide.None)
                Log.Error("Field does not have camera_origin or anchors points");
            OriginCoord = GetOriginOffset(field, Opposite(field.camera_origin));
        }
        var oversize = GetMaskOversize(field, OriginCoord, out var offset);
        MaskOffset = offset;
        field.mask!.size += oversize;
        field.folder!.LocalPosition = WindowPosition(field, OriginCoord, offset);
        OnFieldUpdated(field);
    }

    /// <summary>Where the field has to lie behind its mask for its window to appear in the middle.</summary>
    Vector3 WindowPosition(Field field, int2 origin, Vector2 wallOffset) => new(-(TransformedCoordinate(origin, field) + wallOffset), 0);

    public void SetVisibleField(Field field, bool visible)
    {
        foreach (var slot in field.slots.Values)
            slot.outsideOfView = !visible;
        if (visible)
            OnVisibleRectChanged();
    }

    public void SetVisibleRect(Field field, int2 origin, int width, int height)
    {
        foreach (var slot in field.slots.Values)
            slot.outsideOfView = !slot.IsSlotBelongToRectangle(origin, width, height);
        OnVisibleRectChanged();
    }

    public void HideSlotsViewOutsideRect(Field field, int2 origin)
    {
        foreach (var slot in field.slots.Values)
            if (!field.IsCoordInVewPortRect(slot.coord, origin))
                slot.view.Hide();
    }

    public void ShowSlotsVeiwInsideRect(Field field, int2 origin)
    {
        foreach (var slot in field.slots.Values)
            if (field.IsCoordInVewPortRect(slot.coord, origin))
                slot.view.Show();
    }

    static bool WentDownOnBoard => Pointer.WentDown && !Pointer.IsOverInterface(Pointer.Mouse) && !Pointer.IsOverInterface(0);
}
