namespace Lirra.Game;

/// <summary>
/// Place and shape of an element in one orientation. In templates only what differs from the element's own values needs to
/// be written: <c>&lt;portrait anchoredPosition="0,-80"/&gt;</c>. Offsets win over size and position.
/// </summary>
public sealed class RectTransformData
{
    public Vector2? offsetMax, offsetMin, pivot, sizeDelta, anchoredPosition, anchorMax;
    public Vector3? anchoredPosition3D;
    public Vector2? anchorMin;
    public Quaternion? localRotation;
    public Vector3? localScale;
    public ScreenOrientationUI.Order childrenOrder;
    public LayoutGroupData? layoutGroupData;

    /// <summary>Takes what is not written from the element as it is now.</summary>
    public void Complete(Box box)
    {
        pivot ??= box.Pivot;
        anchorMin ??= box.AnchorMin;
        anchorMax ??= box.AnchorMax;
        if (offsetMin != null || offsetMax != null)
        {
            offsetMin ??= box.OffsetMin;
            offsetMax ??= box.OffsetMax;
            sizeDelta = offsetMax - offsetMin;
            anchoredPosition = offsetMin + sizeDelta * pivot;
        }
        sizeDelta ??= box.SizeDelta;
        anchoredPosition ??= anchoredPosition3D is { } place ? new(place.X, place.Y) : box.AnchoredPosition;
        anchoredPosition3D ??= new(anchoredPosition.Value, box.Object.LocalPosition.Z);
        offsetMin = anchoredPosition - sizeDelta * pivot;
        offsetMax = offsetMin + sizeDelta;
        localRotation ??= box.Object.LocalRotation;
        localScale ??= box.Object.LocalScale;
    }

    public static RectTransformData Of(Box box)
    {
        var data = new RectTransformData();
        data.Complete(box);
        return data;
    }

    public void Apply(Box box, bool ignorePosition)
    {
        box.Pivot = pivot!.Value;
        box.SizeDelta = sizeDelta!.Value;
        if (!ignorePosition)
        {
            (box.AnchorMin, box.AnchorMax) = (anchorMin!.Value, anchorMax!.Value);
            box.AnchoredPosition = anchoredPosition!.Value;
            box.Object.LocalPosition = box.Object.LocalPosition with { Z = anchoredPosition3D!.Value.Z };
            box.Object.LocalScale = localScale!.Value;
        }
        box.Object.LocalRotation = localRotation!.Value;
    }
}
