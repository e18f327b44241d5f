/*
 * Turns drags and the wheel into positions of the content and carries it on once the finger has
 * left. The pointer handlers move it at once, while LateStep chooses each frame between setting
 * out for the page asked for, coasting or springing back, and settling. They share _velocity, the
 * two page numbers and _pagePosition, which is still to be reached while _dumpOnPage is set. Moves
 * made here go through SetContentAnchoredPosition, which refreshes the bounds that CalculateOffset
 * relies on.
 */
namespace Lirra.Game;

// How the carousel moves.
public sealed partial class ScrollCarousel
{
    public void OnPotentialDrag(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Primary && EnabledPageSwitching)
            _velocity = Vector2.Zero;
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Primary || !IsActive() || !EnabledPageSwitching)
            return;
        // Later positions are counted from the two starting points taken here and not from the
        // last event, so small errors don't add up during the drag.
        UpdateBounds();
        _pointerStartLocalCursor = pointer.PressedIn(viewport!);
        _contentStartPosition = content!.AnchoredPosition;
        _dragging = true;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Primary || !_dragging || !EnabledPageSwitching || !IsActive())
            return;
        _pointerDelta = pointer.In(viewport!) - _pointerStartLocalCursor;
        var position = _contentStartPosition + _pointerDelta;
        var offset = CalculateOffset(position - content!.AnchoredPosition);
        // First the content is put back to its end, then an elastic one is let out again by what
        // Smoothing.Stretch makes of the excess. Clamped content stays at the end, and for
        // unrestricted content the offset is zero.
        position += offset;
        if (movementType == MovementType.Elastic)
            for (var axis = 0; axis < 2; axis++)
                if (offset[axis] != 0)
                    position[axis] -= Smoothing.Stretch(offset[axis], _viewBounds.Size[axis]);
        SetContentAnchoredPosition(position);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Primary || !_dragging)
            return;
        _dragging = false;
        if (!EnabledPageSwitching)
        {
            // Forbidden meanwhile: the finger has left all the same.
            ReturnToPage();
            return;
        }
        // Must come before _pointerDelta is cleared: with singlePage the direction of the drag
        // decides the page.
        CheckDumpFactor();
        _pointerDelta = Vector2.Zero;
        OnPageScrolled();
    }

    public void OnScroll(PointerEvent pointer)
    {
        if (!IsActive())
            return;
        UpdateBounds();
        var (x, y) = (pointer.Scroll.X, pointer.Scroll.Y);
        // The stronger axis of the wheel drives the carousel whichever way it lies: a row given
        // (0, 1) moves by -1 times scrollSensitivity.
        var step = direction == Direction.Horizontal
            ? new Vector2(MathF.Abs(y) > MathF.Abs(x) ? -y : x, 0)
            : new Vector2(0, MathF.Abs(y) < MathF.Abs(x) ? x : -y);
        _scrolling = true;
        var position = content!.AnchoredPosition + step * scrollSensitivity;
        if (movementType == MovementType.Clamped)
            position += CalculateOffset(position - content.AnchoredPosition);
        SetContentAnchoredPosition(position);
        UpdateBounds();
    }

    protected override void LateStep()
    {
        if (!content.Exists())
            return;
        if (!_dragging && !_scrolling)
            onLayoutStillEvent();
        if (!_hasRebuiltLayout)
            Canvas.UpdateAll();
        UpdateBounds();
        var time = Clock.UnscaledDelta;
        var offset = CalculateOffset(Vector2.Zero);
        if (!_dragging)
        {
            // A number that has no page yet waits here until the content has enough children. A
            // view of another size needs a new place for the same page.
            if (_currentPageNumber != _nextPageNumber && _nextPageNumber < Pages.Count)
                StartMove();
            else if (_viewBounds != _prevViewBounds)
                ReturnToPage();
            // Settling waits until the content lies within its ends and has no speed. ReturnToPage
            // clears the speed, which lets it begin.
            if (offset != Vector2.Zero || _velocity != Vector2.Zero)
                Coast(offset, time);
            else if (_dumpOnPage)
                Settle(time);
        }
        else if (inertia)
            _velocity = Vector2.Lerp(_velocity, (content.AnchoredPosition - _prevPosition) / time, MathF.Min(1, time * 10));
        if (_viewBounds != _prevViewBounds || _contentBounds != _prevContentBounds || content.AnchoredPosition != _prevPosition)
            Remember();
        _scrolling = _isOpening = false;
    }

    void StartMove()
    {
        // Set first, because ReturnToPage, UpdateButtons and listeners of OnPageScrolled read the
        // current number.
        _currentPageNumber = _nextPageNumber;
        ReturnToPage();
        UpdateButtons();
        OnPageScrolled();
    }

    /// <summary>Sets out for the place that centres the current page.</summary>
    void ReturnToPage()
    {
        if (!viewport.Exists() || _currentPageNumber < 0 || _currentPageNumber >= Pages.Count)
            return;
        // The content must move by the gap between the page and the view's centre: at -100, with
        // the centre at 0 and the page at 300, it goes to -400.
        _pagePosition = content!.AnchoredPosition + _viewBounds.Center - viewport.ToLocal(Pages[_currentPageNumber].Position);
        _velocity = Vector2.Zero;
        _dumpOnPage = true;
        if (_isOpening)
            SetContentAnchoredPosition(_pagePosition);
    }

    void Coast(Vector2 offset, float time)
    {
        var position = content!.AnchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            var speed = _velocity[axis];
            if (movementType == MovementType.Elastic && offset[axis] != 0)
            {
                position[axis] = Smoothing.Damp(position[axis], position[axis] + offset[axis], ref speed, _scrolling ? elasticity * 3 : elasticity, time);
                // Speeds under one unit a second become zero, or LateStep would keep coasting
                // instead of settling.
                _velocity[axis] = MathF.Abs(speed) < 1 ? 0 : speed;
            }
            else if (inertia)
            {
                // Raising the rate to the elapsed time makes the slowing independent of the frame
                // rate: at 0.135 a speed of 1000 is 135 after a second, in however many frames.
                speed *= MathF.Pow(decelerationRate, time);
                _velocity[axis] = speed = MathF.Abs(speed) < 1 ? 0 : speed;
                position[axis] += speed * time;
                // A single page is chosen by the drag alone, which is over.
                if (!singlePage)
                    CheckDumpFactor();
            }
            else
                _velocity[axis] = 0;
        }
        if (movementType == MovementType.Clamped)
            position += CalculateOffset(position - content.AnchoredPosition);
        SetContentAnchoredPosition(position);
    }

    void Settle(float time)
    {
        // A frame of a sixtieth of a second covers a sixth of the way left, and one of a tenth or
        // longer arrives at once.
        var position = Vector2.Lerp(content!.AnchoredPosition, _pagePosition, MathF.Min(1, time * 10));
        SetContentAnchoredPosition(position);
        if (Vector2.DistanceSquared(position, _pagePosition) < 1e-10f)
            _dumpOnPage = false;
    }

    void CheckDumpFactor()
    {
        if (Pages.Count == 0)
            return;
        if (!singlePage)
        {
            if (MathF.Abs(_velocity.X) >= inertiaDumpFactor || MathF.Abs(_velocity.Y) >= inertiaDumpFactor)
                return;
            _nextPageNumber = FindNearestPageNum();
            // Another page is left to LateStep, which sees that the numbers differ. The current
            // one would go unnoticed there, so its return starts here.
            if (_nextPageNumber == _currentPageNumber)
                ReturnToPage();
            return;
        }
        // Past either end the current number alone is moved: then it differs from the page asked for, and the carousel slides back.
        // The next page of a row lies to the right, that of a column below.
        var step = _pointerDelta[Axis] < 0 == (direction == Direction.Horizontal) ? 1 : -1;
        // A row dragged by -50 has a step of 1, and so has a column dragged by 50.
        var target = _currentPageNumber + step;
        if (target < 0 || target >= Pages.Count)
            _currentPageNumber = target;
        else
            _nextPageNumber = target;
    }

    void UpdateBounds()
    {
        if (!viewport.Exists())
            return;
        _viewBounds = viewport.Rect;
        _contentBounds = default;
        if (!content.Exists())
            return;
        Span<Vector3> corners = stackalloc Vector3[4];
        content.WorldCorners(corners);
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var point = viewport.ToLocal(corner);
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        }
        var (center, size) = ((low + high) / 2, high - low);
        // The content may rest a quarter of the view beyond each end before the ends hold it.
        if (!singlePage)
            size[Axis] += _viewBounds.Size[Axis] / 2;
        for (var axis = 0; axis < 2; axis++)
            if (_viewBounds.Size[axis] > size[axis])
            {
                // Content smaller than the view counts as large as the view, and grows away from
                // its pivot: with a view of 400, a size of 300 and a pivot of 0 the centre moves
                // by 50 and the lower edge stays.
                center[axis] -= (_viewBounds.Size[axis] - size[axis]) * (content.Pivot[axis] - 0.5f);
                size[axis] = _viewBounds.Size[axis];
            }
        _contentBounds = new(center - size / 2, size);
    }

    /// <summary>How far the content must be put back after a step, so that no end shows.</summary>
    Vector2 CalculateOffset(Vector2 delta)
    {
        var offset = Vector2.Zero;
        if (movementType == MovementType.Unrestricted)
            return offset;
        // A negative low means that the lower end has come inside the view, a positive high that
        // the upper end has. With a view from 0 to 400 and content from 20 to 920, low is -20 and
        // the content goes back by 20.
        var low = _viewBounds.Min[Axis] - (_contentBounds.Min[Axis] + delta[Axis]);
        var high = _viewBounds.Max[Axis] - (_contentBounds.Max[Axis] + delta[Axis]);
        // A row is held at its start first, a column at its top.
        if (direction == Direction.Horizontal)
            offset.X = low < -0.001f ? low : high > 0.001f ? high : 0;
        else
            offset.Y = high > 0.001f ? high : low < -0.001f ? low : 0;
        return offset;
    }

    void SetContentAnchoredPosition(Vector2 position)
    {
        var now = content!.AnchoredPosition;
        position[1 - Axis] = now[1 - Axis];
        if (position != now)
        {
            content.AnchoredPosition = position;
            UpdateBounds();
        }
        UpdateScale();
    }

    /// <summary>Beyond this squared distance from the middle a page counts as far away.</summary>
    float Cap => Pages[0].Box is { } first ? first.SizeDelta[1 - Axis] * first.SizeDelta[1 - Axis] * 0.5f : 0;

    float DistanceToMiddle(GameObject page, float cap)
    {
        var point = viewport!.ToLocal(page.Position);
        var away = point[Axis] - _viewBounds.Center[Axis];
        // Squared and cut off at cap, so that pages beyond it count as equally far.
        return MathF.Min(cap, away * away);
    }

    int FindNearestPageNum()
    {
        if (Pages.Count == 0 || !viewport.Exists())
            return 0;
        var cap = Cap;
        var (nearest, least) = (0, float.MaxValue);
        for (var i = 0; i < Pages.Count; i++)
            if (DistanceToMiddle(Pages[i], cap) is var distance && distance < least)
                (nearest, least) = (i, distance);
        return nearest;
    }

    void UpdateScale()
    {
        // Without a positive cap the pages keep their scale, since the nearness below is divided
        // by it.
        if (Pages.Count == 0 || !viewport.Exists() || Cap is not (> 0 and var cap))
            return;
        for (var i = 0; i < Pages.Count; i++)
        {
            var page = Pages[i];
            // If the first page's SizeDelta across the axis is 400, cap is 80000: a page 200 away
            // has a nearness of 0.5 and, with a minScale of 0.8, a scale of 0.9 and an alpha of
            // 0.75.
            var nearness = 1 - DistanceToMiddle(page, cap) / cap;
            page.LocalScale = new(minScale + nearness * (1 - minScale));
            if (page.Get<FadeGroup>() is { } group)
                group.Alpha = 0.5f + 0.5f * nearness;
        }
    }

    void Remember() => (_prevPosition, _prevViewBounds, _prevContentBounds) = (content!.AnchoredPosition, _viewBounds, _contentBounds);
}
