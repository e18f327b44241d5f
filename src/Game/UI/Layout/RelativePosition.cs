/*
 * Remembers the element's place at creation and, in a late step where position has changed, writes
 * that place plus the offset. Place hides whether the object has a box: with one, x and y are its
 * anchored position.
 */
namespace Lirra.Game;

/// <summary>Keeps an element at its authored place plus an offset, which clips and scripts may move.</summary>
public sealed class RelativePosition : Component
{
    public Vector3 position;

    Box? _rectTransform;
    Vector3 _nativePosition, _lastPosition;

    Vector3 Place
    {
        get => _rectTransform is { } box ? new(box.AnchoredPosition, Object.LocalPosition.Z) : Object.LocalPosition;
        set
        {
            if (_rectTransform is not { } box)
            {
                Object.LocalPosition = value;
                return;
            }
            box.AnchoredPosition = new(value.X, value.Y);
            Object.LocalPosition = Object.LocalPosition with { Z = value.Z };
        }
    }

    protected override void OnCreate()
    {
        _rectTransform = Object.Box;
        _nativePosition = Place;
    }

    protected override void LateStep()
    {
        if (position == _lastPosition)
            return;
        // Starts from the native place, so a new offset replaces the last one and they do not add
        // up.
        Place = _nativePosition + position;
        _lastPosition = position;
    }
}
