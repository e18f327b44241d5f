namespace Lirra.Game;

/// <summary>
/// A piece of interface that makes room for windows: it slides between its own place (initial) and one aside (offset).
/// Groups on the windows send it there and back; a feature may pin it in one of the two. Its own place is where it stands when
/// it is made, so it must not be a child of a layout: put it into one that is.
/// </summary>
public sealed class DynamicElementUI : Component
{
    public enum Mode
    {
        /// <summary>Follows the windows.</summary>
        Auto = 0,

        /// <summary>Stays at its own place.</summary>
        Initial = 1,

        /// <summary>Stays aside.</summary>
        Offset = 2,
    }

    /// <summary>Shorter ways than this, in interface units, are not worth a move.</summary>
    public static float inaccuracy = 5;

    public bool animatePosition, animateScale;

    /// <summary>Seconds.</summary>
    public float animationLength, animationDelay;

    /// <summary>From the initial to the offset place.</summary>
    public Vector3 deltaPosition;

    /// <summary>How the way is spread over the time; without a curve it starts and ends softly.</summary>
    public Curve? positionCurve, scaleCurve;

    public Vector3 animatedScale = Vector3.One;

    /// <summary>Lengthens the way on screens with a notch, where the piece would else still peek out.</summary>
    public float safeAreaMultiplier = 1;

    readonly List<Selectable> _selectables = [];
    Box box = null!;
    Vector3 _initialPos, _endPosition, _lastEndPosition, _initialScale;
    Routine? _anim;
    bool _quitting, _initialized;
    bool? _lastState;
    int _actualOffset;
    Mode _mode;

    public bool IsAnimating { get; private set; }

    /// <summary>The panel that it belongs to.</summary>
    public CPanel? Holder { get; private set; }

    static bool HasSafeArea => Screen.SafeArea.Z != Screen.Width || Screen.SafeArea.W != Screen.Height;

    Vector3 Position
    {
        get => new(box.AnchoredPosition, 0);
        set => box.AnchoredPosition = new(value.X, value.Y);
    }

    protected override void OnCreate() => Initialize();

    public void Initialize()
    {
        if (_initialized)
            return;
        _initialized = true;
        box = Get<Box>()!;
        Holder = GetAbove<CPanel>();
        _initialPos = _lastEndPosition = Position;
        _initialScale = Object.LocalScale;
        Object.GetAllBelow(_selectables, inactive: true);
        _selectables.RemoveAll(static control => !control.Interactable);
    }

    public void PlayAnimation(bool initial, Vector3? customDelta = null, float? customSafeAreaMultiplier = null)
        => PlayDelayedAnimation(initial, customDelta, animationDelay, customSafeAreaMultiplier);

    public void PlayDelayedAnimation(bool initial, Vector3? customDelta, float delay, float? customSafeAreaMultiplier = null)
    {
        _lastState = initial;
        if (_mode == Mode.Auto)
            Move(initial, customDelta, delay, customSafeAreaMultiplier);
    }

    /// <summary>Puts it in one of its places at once.</summary>
    public void ResetState(bool initial, float? customSafeAreaMultiplier = null)
    {
        _lastState = initial;
        if (_mode == Mode.Auto)
            Jump(initial, customSafeAreaMultiplier);
        else
            IsAnimating = false;
    }

    /// <summary>The same, when a move would just have ended.</summary>
    public void ResetAnimation(bool reverse, float? customSafeAreaMultiplier = null)
    {
        if (Object.IsActiveInTree)
            StartRoutine(ResetLater());

        IEnumerator ResetLater()
        {
            yield return Wait.Seconds(animationLength);
            ResetState(!reverse, customSafeAreaMultiplier);
        }
    }

    /// <summary>Pins it, or lets it follow the windows again: it then goes where they last sent it.</summary>
    public void SetMode(Mode mode, bool immediate, float delay)
    {
        var initial = mode switch { Mode.Offset => false, Mode.Initial => true, _ => _lastState ?? true };
        if (_actualOffset != (initial ? 0 : -1))
            if (immediate)
                Jump(initial, null);
            else
                Move(initial, null, delay, null);
        _mode = mode;
    }

    void Move(bool initial, Vector3? customDelta, float delay, float? factor)
    {
        if (_quitting)
            return;
        Initialize();
        _actualOffset += initial ? 1 : -1;
        var offset = Scaled(customDelta ?? deltaPosition, factor);
        if (initial)
        {
            if (_lastEndPosition == _initialPos)
                _lastEndPosition += offset;
            offset = -offset;
        }
        if (animatePosition)
        {
            _endPosition = _lastEndPosition += offset;
            if (Vector3.Distance(Position, _endPosition) <= inaccuracy)
            {
                Settle();
                return;
            }
        }
        if (Object.IsActiveInTree)
        {
            if (_anim != null)
            {
                SetInteractable(true);
                _anim.Stop();
                IsAnimating = false;
            }
            _anim = StartRoutine(MoveRoutine(delay));
            return;
        }
        if (animatePosition)
            Position = _endPosition;
        if (animateScale)
            Object.LocalScale = animatedScale;
    }

    Vector3 Scaled(Vector3 offset, float? factor) => HasSafeArea ? offset * (factor ?? safeAreaMultiplier) : offset;

    IEnumerator MoveRoutine(float delay)
    {
        IsAnimating = true;
        SetInteractable(false);
        var start = Position;
        yield return Wait.RealSeconds(delay);

        for (float time = 0, part = 0; part < 1;)
        {
            time += Clock.Delta;
            part = animationLength > 0 ? Math.Clamp(time / animationLength, 0, 1) : 1;
            if (animatePosition)
                Position = start + (_endPosition - start) * Ease(positionCurve, part);
            if (animateScale)
                Object.LocalScale = _initialScale + (animatedScale - _initialScale) * Ease(scaleCurve, part);
            yield return null;
        }
        if (animatePosition)
            Position = _endPosition;
        if (animateScale)
            Object.LocalScale = animatedScale;
        SetInteractable(true);
        IsAnimating = false;
    }

    static float Ease(Curve? curve, float part) => curve?.Evaluate(part) ?? part * part * (3 - 2 * part);

    void Jump(bool initial, float? factor)
    {
        Initialize();
        _actualOffset = initial ? 0 : -1;
        Settle();
        Position = _lastEndPosition = initial ? _initialPos : _initialPos + Scaled(deltaPosition, factor);
    }

    void Settle()
    {
        StopRoutines();
        _anim = null;
        SetInteractable(true);
        IsAnimating = false;
    }

    void SetInteractable(bool interactable)
    {
        foreach (var control in _selectables)
            if (control.Exists())
                control.Lock(!interactable);
    }

    protected override void OnDisable()
    {
        if (_quitting || Object.IsActiveInTree)
            return;
        var wasAnimating = IsAnimating;
        ResetState(initial: true);
        Position = _lastEndPosition;
        if (wasAnimating)
            SetInteractable(true);
    }

    protected override void OnQuit() => _quitting = true;
}
