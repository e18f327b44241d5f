namespace Lirra.Runtime;

public enum ScrollLimit
{
    Unrestricted,

    /// <summary>Can be pulled beyond the ends and springs back.</summary>
    Elastic,

    /// <summary>Stops at the ends.</summary>
    Clamped,
}

/// <summary>Moves a content that is larger than its window: by dragging, with the wheel, by scrollbars or from code.</summary>
public class ScrollView : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>Units a second at which a finger still meets what it is meant for.</summary>
    const float Slow = 100;

    Vector2 velocity, previous, contentAtPress, pointerAtPress;
    bool isDragging;

    [Authored] public Box? Content { get; set; }

    /// <summary>The part of the screen in which the content is seen; none for the object's own rectangle.</summary>
    [Authored] public Box? Viewport { get; set; }

    [Authored] public bool Horizontal { get; set; }
    [Authored] public bool Vertical { get; set; } = true;
    [Authored] public ScrollLimit Limit { get; set; } = ScrollLimit.Elastic;

    /// <summary>Seconds that springing back takes, about.</summary>
    [Authored] public float Elasticity { get; set; } = 0.1f;

    /// <summary>Coasts on when it is let go.</summary>
    [Authored] public bool Inertia { get; set; } = true;

    /// <summary>What is left of the speed after a second of coasting.</summary>
    [Authored] public float Deceleration { get; set; } = 0.135f;

    /// <summary>Units a turn of the wheel.</summary>
    [Authored] public float WheelStep { get; set; } = 60;

    [Authored] public Scrollbar? HorizontalBar { get; set; }
    [Authored] public Scrollbar? VerticalBar { get; set; }

    /// <summary>Units a second.</summary>
    public Vector2 Velocity
    {
        get => velocity;
        set => velocity = value;
    }

    /// <summary>The content has another place.</summary>
    public event Action? Scrolled;

    Box View => Viewport.OrNone() ?? Object.Box!;

    /// <summary>0, 0 shows the lower left end, 1, 1 the upper right.</summary>
    public Vector2 Position
    {
        get => new(Share(0), Share(1));
        set
        {
            SetShare(0, value.X);
            SetShare(1, value.Y);
        }
    }

    public void Stop() => velocity = default;

    /// <summary>Scrolls no farther than needed to show a rectangle of the content whole.</summary>
    public void Show(Box item)
    {
        if (!Content.Exists())
            return;
        var (seen, wanted) = (View.Rect, RectIn(item, View));
        var move = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
            if (wanted.Min[axis] < seen.Min[axis])
                move[axis] = seen.Min[axis] - wanted.Min[axis];
            else if (wanted.Max[axis] > seen.Max[axis])
                move[axis] = seen.Max[axis] - wanted.Max[axis];
        velocity = default;
        MoveTo(Content.AnchoredPosition + move);
    }

    bool Moves(int axis) => axis == 0 ? Horizontal : Vertical;

    float Share(int axis)
    {
        if (!Content.Exists())
            return 0;
        var (seen, content) = (View.Rect, RectIn(Content, View));
        var hidden = content.Size[axis] - seen.Size[axis];
        return hidden <= 0.01f ? axis : Math.Clamp((seen.Min[axis] - content.Min[axis]) / hidden, 0, 1);
    }

    void SetShare(int axis, float share)
    {
        if (!Content.Exists())
            return;
        var (seen, content) = (View.Rect, RectIn(Content, View));
        var hidden = MathF.Max(0, content.Size[axis] - seen.Size[axis]);
        var place = Content.AnchoredPosition;
        place[axis] += seen.Min[axis] - share * hidden - content.Min[axis];
        velocity[axis] = 0;
        MoveTo(place);
    }

    /// <summary>How far the content must move to leave no gap, after a step.</summary>
    Vector2 Overshoot(Vector2 step)
    {
        var back = Vector2.Zero;
        if (Limit == ScrollLimit.Unrestricted || !Content.Exists())
            return back;
        var (seen, content) = (View.Rect, RectIn(Content, View));
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis))
                continue;
            var (low, high) = (content.Min[axis] + step[axis], content.Max[axis] + step[axis]);
            // Content that fits stays at its start: left, or top.
            if (content.Size[axis] <= seen.Size[axis])
                back[axis] = axis == 0 ? seen.Min.X - low : seen.Max.Y - high;
            else if (low > seen.Min[axis])
                back[axis] = seen.Min[axis] - low;
            else if (high < seen.Max[axis])
                back[axis] = seen.Max[axis] - high;
        }
        return back;
    }

    static Rect RectIn(Box item, Box space)
    {
        if (item.Parent == space && item.Object.LocalRotation.IsIdentity)
        {
            // The usual case without the rounding of a way through the world.
            var (at, scale) = (item.Object.LocalPosition, item.Object.LocalScale);
            return new(new Vector2(at.X, at.Y) + item.Rect.Min * new Vector2(scale.X, scale.Y), item.Size * new Vector2(scale.X, scale.Y));
        }
        Span<Vector3> corners = stackalloc Vector3[4];
        item.WorldCorners(corners);
        var (a, b) = (space.ToLocal(corners[0]), space.ToLocal(corners[2]));
        return Rect.FromCorners(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    void MoveTo(Vector2 place)
    {
        var now = Content!.AnchoredPosition;
        if (!Horizontal)
            place.X = now.X;
        if (!Vertical)
            place.Y = now.Y;
        if (place == now)
            return;
        Content.AnchoredPosition = place;
        ShowBars();
        Scrolled?.Invoke();
    }

    void ShowBars()
    {
        ShowBar(HorizontalBar, 0);
        ShowBar(VerticalBar, 1);
    }

    void ShowBar(Scrollbar? bar, int axis)
    {
        if (!bar.Exists() || !Content.Exists())
            return;
        var length = RectIn(Content, View).Size[axis];
        bar.Size = length <= 0 ? 1 : MathF.Min(1, View.Size[axis] / length);
        bar.Set(Share(axis), tell: false);
    }

    void HorizontalMoved(float value) => SetShare(0, value);
    void VerticalMoved(float value) => SetShare(1, value);

    /// <summary>A press that stops the content is not meant for what happens to pass there.</summary>
    public virtual void OnPotentialDrag(PointerEvent pointer)
    {
        if (velocity.Length() > Slow)
            pointer.ClickTarget = pointer.Pressed = null;
        velocity = default;
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Primary || !Content.Exists())
            return;
        isDragging = true;
        // From where the drag began to count, so that the content does not jump by the threshold.
        pointerAtPress = pointer.In(View);
        contentAtPress = previous = Content.AnchoredPosition;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!isDragging || !Content.Exists())
            return;
        var place = contentAtPress + pointer.In(View) - pointerAtPress;
        var over = Overshoot(place - Content.AnchoredPosition);
        place += over;
        if (Limit == ScrollLimit.Elastic)
            for (var axis = 0; axis < 2; axis++)
                if (over[axis] != 0)
                    place[axis] -= Smoothing.Stretch(over[axis], View.Size[axis]);
        MoveTo(place);
    }

    public virtual void OnEndDrag(PointerEvent pointer) => isDragging = false;

    public virtual void OnScroll(PointerEvent pointer)
    {
        if (!Content.Exists())
            return;
        // What moves along one way only goes on with the other too: down is like right.
        var turns = pointer.Scroll;
        if (Horizontal != Vertical && MathF.Abs(turns.X) > MathF.Abs(turns.Y) != Horizontal)
            turns = new(-turns.Y, -turns.X);
        var step = -turns * WheelStep;
        MoveTo(Content.AnchoredPosition + step + Overshoot(step));
        velocity = default;
    }

    protected override void LateStep()
    {
        if (!Content.Exists())
            return;
        var delta = Clock.UnscaledDelta;
        if (isDragging)
        {
            if (Inertia)
                velocity = Vector2.Lerp(velocity, (Content.AnchoredPosition - previous) / delta, MathF.Min(1, delta * 10));
            previous = Content.AnchoredPosition;
            return;
        }
        var over = Overshoot(default);
        if (velocity == default && over.LengthSquared() < 1e-4f)
        {
            if (over != default)
                MoveTo(Content.AnchoredPosition + over);
            return;
        }
        var place = Content.AnchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            var speed = velocity[axis];
            if (Limit == ScrollLimit.Elastic && over[axis] != 0)
                place[axis] = Smoothing.Damp(place[axis], place[axis] + over[axis], ref speed, Elasticity, delta);
            else if (Inertia)
            {
                speed *= MathF.Pow(Deceleration, delta);
                place[axis] += speed * delta;
            }
            else
                speed = 0;
            velocity[axis] = MathF.Abs(speed) < 1 ? 0 : speed;
        }
        if (Limit == ScrollLimit.Clamped)
            place += Overshoot(place - Content.AnchoredPosition);
        MoveTo(place);
    }

    protected override void OnEnable()
    {
        isDragging = false;
        velocity = default;
        if (HorizontalBar.Exists())
            HorizontalBar.Changed += HorizontalMoved;
        if (VerticalBar.Exists())
            VerticalBar.Changed += VerticalMoved;
        Layout.Afterwards(ShowBars);
    }

    protected override void OnDisable()
    {
        if (HorizontalBar.Exists())
            HorizontalBar.Changed -= HorizontalMoved;
        if (VerticalBar.Exists())
            VerticalBar.Changed -= VerticalMoved;
    }
}
