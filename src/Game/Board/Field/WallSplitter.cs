namespace Lirra.Game;

/// <summary>A mark on the edge of the part of a large field that is in view: here the field goes on.</summary>
public sealed class WallSplitter : Component
{
    const float FadeSpeed = 8;

    SpriteView _spriteRenderer = null!;
    Vector2 _size;
    int2? _coord;
    bool _visible;
    Routine? fade;

    protected override void OnCreate()
    {
        _spriteRenderer = Get<SpriteView>()!;
        _size = _spriteRenderer.DrawnSize;
        _spriteRenderer.Color = Color.Clear;
    }

    public bool IsVisible => _visible;

    public Vector2 GetSize() => _size;

    /// <summary>Shows the mark where the edge of the view crosses slots.</summary>
    public void SetSlotCoord(int2? coord, int fieldIdx, Side side)
    {
        if (coord == _coord)
            return;
        _coord = coord;
        SetVisible(coord is { } at && (Slot.fields[fieldIdx].ContainsKey(at) || Slot.fields[fieldIdx].ContainsKey(at + side)));
    }

    public void SetVisible(bool visible)
    {
        if (_visible == visible)
            return;
        _visible = visible;
        fade?.Stop();
        fade = StartRoutine(VisibleRoutine(visible));
    }

    IEnumerator VisibleRoutine(bool visible)
    {
        var (from, to) = (_spriteRenderer.Color, visible ? Color.White : Color.Clear);
        for (var t = 0f; t < 1;)
        {
            t += Clock.Delta * FadeSpeed;
            _spriteRenderer.Color = Color.Lerp(from, to, t);
            yield return null;
        }
    }
}
