namespace Lirra.Game;

/// <summary>
/// Bobs beside something and points at it. It goes for good when its time is up, when its target or its page is hidden, or
/// when whoever made it says so.
/// </summary>
public sealed class HintArrow : Component
{
    /// <summary>Hidden targets are forgiven for so long, in seconds.</summary>
    const float Patience = 1;

    /// <summary>Radians a second, and units of the canvas.</summary>
    public float frequency = 7, amplitude = 13;

    public Vector2 offset;

    /// <summary>Seconds; 0 for as long as it is wanted.</summary>
    public float duration;

    /// <summary>It lives only while this page is in front.</summary>
    public PageType PageOnly { get; set; }

    Side _direction;
    GameObject? _target;
    Box _rectTransform = null!;
    int2 _sideOffset;
    Vector3 _arrowObjectOffset, _arrowSelfOffset, _animationPosition;
    float _time, _durationCooldownTime;
    bool _isDestroying;

    /// <summary>The side of the target on which the arrow stands.</summary>
    public Side direction
    {
        get => _direction;
        set
        {
            if (_direction == value)
                return;
            _direction = value;
            UpdateValues();
        }
    }

    public GameObject? target
    {
        get => _target.OrNone();
        set
        {
            if (_target == value)
                return;
            _target = value;
            UpdateValues();
        }
    }

    public void ResetDurationCooldown() => _durationCooldownTime = 0;

    public void Redraw() => UpdateValues();

    public void Destroy()
    {
        _isDestroying = true;
        Object.Destroy();
    }

    protected override void OnCreate() => _rectTransform = Get<Box>()!;

    protected override void OnEnable() => UpdateValues();

    protected override void OnDisable()
    {
        if (!_isDestroying)
            Destroy();
    }

    /// <summary>Measures target and arrow anew.</summary>
    public void UpdateValues()
    {
        _sideOffset = Utils.SideOffset(_direction);
        var side = new Vector3(_sideOffset.x, _sideOffset.y, 0);
        if (target is { } seen && _rectTransform != null)
        {
            _arrowObjectOffset = new Vector3(SizeOf(seen), 0) * side / 2;
            _arrowSelfOffset = new Vector3(_rectTransform.Size, 0) * side / 2;
        }
        _animationPosition = default;
        Object.Angle = Utils.SideToAngle(_direction) - 90;
    }

    /// <summary>In units of the canvas; for things of the map in those of the world.</summary>
    Vector2 SizeOf(GameObject seen)
    {
        if (seen.GetBelow<Renderer>(inactive: true) is { } picture)
        {
            var size = new Vector2(picture.Bounds.Size.X, picture.Bounds.Size.Y);
            return IsOnMap(seen) ? size : size / ParentScale;
        }
        return seen.Box?.Size ?? default;
    }

    Vector2 ParentScale => Object.Parent is { WorldScale: { X: not 0, Y: not 0 } scale } ? new(scale.X, scale.Y) : Vector2.One;

    /// <summary>Things of the map are seen by a camera of their own.</summary>
    static bool IsOnMap(GameObject seen) => seen.Layer == Location.MapLayer;

    void AnimateArrowValues()
    {
        _time += Clock.Delta;
        _animationPosition = MathF.Sin(frequency * _time) * amplitude * new Vector3(_sideOffset.x, _sideOffset.y, 0);
    }

    protected override void LateStep()
    {
        if (target is { } seen)
        {
            AnimateArrowValues();
            var shift = _arrowSelfOffset + _animationPosition + new Vector3(offset, 0);
            if (IsOnMap(seen))
            {
                if (Location.main?.mainCamera.OrNone() is not { } camera)
                {
                    Destroy();
                    return;
                }
                var at = camera.ToScreen(seen.Position + _arrowObjectOffset);
                Object.Position = Camera.Main!.ToWorld(at, Object.Position.Z);
            }
            else
            {
                Object.Position = seen.Position;
                shift += _arrowObjectOffset;
            }
            Object.LocalPosition += shift;
        }
        CheckAndDestroy();
    }

    void CheckAndDestroy()
    {
        if (target is { IsActiveInTree: false } && _durationCooldownTime >= Patience)
        {
            Destroy();
            return;
        }
        _durationCooldownTime += Clock.Delta;
        if (duration > 0 && _durationCooldownTime >= duration || PageOnly != PageType.None && UIAssistant.main.GetCurrentPage() != PageOnly)
            Destroy();
    }
}
