namespace Lirra.Game;

/// <summary>The speech bubble of somebody on the map: at the upper corner of the figure that looks to the middle of the screen.</summary>
public sealed partial class QuoteBubble : Component
{
    public enum Mode { Anchored = 0, Unanchored = 1 }

    public sealed class BubblePreset
    {
        /// <summary>The body; its lower middle is the point that is placed.</summary>
        public GameObject content = null!;

        public Label message = null!;
        public string showAnimationId = "", hideAnimationId = "";
    }

    /// <summary>Units from the edge within which small bubbles are always there.</summary>
    const float Usual = 30;

    static readonly List<QuoteBubble> open = [];

    public BubblePreset bubble = new();

    /// <summary>They lead from the talker to the bubble.</summary>
    public MoveAlongRectangleUI[] smallBubbles = [];

    GameObject? _holder;
    Vector3 _offset;
    ClipPlayer? _animation;
    bool _keepInViewport, _showing, _hiding;
    int _posModifier = 1;
    Routine? _words;
    Mode _currentMode;

    static Camera? UiCamera => Camera.Main;

    Camera? MapCamera => Location.CameraOf(_holder.OrNone());

    public void SetHolder(GameObject holder) => _holder = holder;
    public void SetOffset(Vector3 offset) => _offset = offset;
    public void KeepInViewport(bool keep) => _keepInViewport = keep;

    protected override void OnCreate() => (_animation, widest) = (Get<ClipPlayer>(), bubble.content.Box!.SizeDelta.X);

    protected override void OnEnable()
    {
        open.Add(this);
        UIAssistant.onScreenResize += OnScreenResize;
        if (_holder.Exists() && MapCamera != null)
            _posModifier = GetPosModifier();
    }

    protected override void OnDisable()
    {
        _showing = _hiding = false;
        open.Remove(this);
        UIAssistant.onScreenResize -= OnScreenResize;
    }

    void OnScreenResize() => StartRoutine(StandAnew());

    /// <summary>The map finds its new place first.</summary>
    IEnumerator StandAnew()
    {
        yield return null;
        yield return Wait.EndOfFrame;
        if (!_holder.Exists() || MapCamera == null)
            yield break;
        _posModifier = GetPosModifier();
        TakePlace(open.TakeWhile(other => other != this));
    }

    /// <summary>Neighbours may talk at the same time. Half a sentence helps nobody: of the others, those that it covers go.</summary>
    void TakePlace(IEnumerable<QuoteBubble> others)
    {
        StandAside();
        Realign();
        foreach (var older in others.Where(Covers).ToArray())
            older.Hide(false);
    }

    public void ShowMessage(string message)
    {
        Object.IsActive = true;
        _words?.Stop();
        _words = StartRoutine(ShowRoutine(message));
    }

    bool Covers(QuoteBubble other)
    {
        if (other == this)
            return false;
        var (from, to) = Area();
        var (otherFrom, otherTo) = other.Area();
        return from.X < otherTo.X && otherFrom.X < to.X && from.Y < otherTo.Y && otherFrom.Y < to.Y;
    }

    IEnumerator ShowRoutine(string message)
    {
        _showing = true;
        while (_hiding)                                         // with the words before
            yield return null;
        bubble.message.Text = message;
        Narrow();
        Canvas.UpdateAll();
        TakePlace(open);
        _animation?.Play(bubble.showAnimationId);
        while (_animation?.IsPlayingClip(bubble.showAnimationId) == true)
            yield return null;
        _showing = false;
    }

    public void Hide(bool immediate)
    {
        if (!Object.IsActiveInTree || immediate)
            Object.IsActive = false;
        else
        {
            _words?.Stop();                                     // what waits to be shown is called off, too
            _showing = false;
            if (!_hiding)
                StartRoutine(HideRoutine());
        }
    }

    IEnumerator HideRoutine()
    {
        _hiding = true;
        _animation?.Play(bubble.hideAnimationId);
        while (_animation?.IsPlaying == true)
            yield return null;
        _hiding = false;
        if (!_showing)
            Object.IsActive = false;
    }

    protected override void LateStep()
    {
        if (_holder.Exists())
            Realign();
        else
            Object.Destroy();
    }

    public void Realign()
    {
        if (_holder.Exists() && MapCamera is { } map && UiCamera is { } screen)
            ManageBubbles(map, screen);
    }

    /// <summary>1: to the right of the talker, −1: to the left.</summary>
    public int GetPosModifier() => MapCamera!.ToViewport(_holder!.Position).X > 0.5f ? -1 : 1;

    public Bounds GetHolderBounds() => _holder!.Get<Collider>()?.Bounds ?? _holder.Get<Renderer>()?.Bounds ?? default;

    public Vector3 GetAnchoredPos(Bounds bounds)
    {
        var place = bounds.Center + new Vector3(bounds.Size.X * _posModifier, bounds.Size.Y, 0) / 2 + new Vector3(_offset.X * _posModifier, _offset.Y, 0);
        return place with { Z = 0 };
    }

    /// <summary>Of the body, in pixels.</summary>
    public Vector2 GetActualSize()
    {
        var (from, to) = Area();
        return to - from;
    }

    (Vector2 From, Vector2 To) Area()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        bubble.content.Box!.WorldCorners(corners);
        return (UiCamera!.ToScreen(corners[0]), UiCamera.ToScreen(corners[2]));
    }

    void ManageBubbles(Camera map, Camera screen)
    {
        var bounds = GetHolderBounds();
        if (_keepInViewport)
            if (!map.Sees(bounds))
                _currentMode = Mode.Unanchored;
            else if (_currentMode == Mode.Unanchored)
                (_currentMode, _posModifier) = (Mode.Anchored, GetPosModifier());
        var size = GetActualSize();
        var place = PlaceOnScreen(map, bounds, size);
        Object.Position = screen.ToWorld(place, Object.Position.Z);
        Object.LocalPosition = Object.LocalPosition with { Z = 0 };
        var way = map.ToScreen(_holder!.Position) - screen.ToScreen(bubble.content.Position);
        var unit = size.X / MathF.Max(1, bubble.content.Box!.Rect.Width);
        foreach (var small in smallBubbles)
        {
            // The further ones only bridge the gap to a talker over whom it hangs higher.
            small.Object.IsActive = small.extent <= Usual || small.extent * unit < lift;
            small.Evaluate(way, size);
        }
    }

    /// <summary>Of the body's lower middle, in pixels.</summary>
    Vector2 PlaceOnScreen(Camera map, Bounds bounds, Vector2 size)
    {
        var place = map.ToScreen(GetAnchoredPos(bounds));
        if (!_keepInViewport)
            return new(place.X + shift, place.Y + lift);
        var edge = MechanicsAssistant.main.dialogues.bubbleScreenEdgeOffset / 100 * new Vector2(Screen.Width, Screen.Height);
        var (left, right) = (edge.X + size.X / 2, Screen.Width - size.X / 2 - edge.X);
        var x = Within(Within(place.X, left, right) + shift, left, right);
        var top = Shared(x - size.X / 2, x + size.X / 2, ribbon.X, ribbon.Max.X) > 0 ? ribbon.Y : Screen.Height - edge.Y;
        return new(x, Within(place.Y + lift, edge.Y, top - size.Y));
    }

    /// <summary>In the middle where both ends can't be kept.</summary>
    static float Within(float value, float low, float high) => low > high ? (low + high) / 2 : Math.Clamp(value, low, high);
}
