namespace Lirra.Game;

/// <summary>
/// Pages in a row or a column. A drag moves them, and when it ends or its swing has run down the nearest page settles in
/// the middle of the viewport. Pages away from the middle are smaller and fainter.
/// </summary>
public sealed partial class ScrollCarousel : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    public enum MovementType { Unrestricted, Elastic, Clamped }

    public enum Direction { Horizontal, Vertical }

    /// <summary>Some carousel ended a drag or began to move to another page.</summary>
    public static event Action OnPageScrolled = static () => { };

    /// <summary>Every frame in which this one is neither dragged nor turned by the wheel.</summary>
    public event Action onLayoutStillEvent = static () => { };

    public MovementType movementType = MovementType.Elastic;
    public Direction direction;

    /// <summary>Its children are the pages.</summary>
    public Box? content;

    public Box? viewport;

    /// <summary>Seconds of springing back from beyond an end.</summary>
    public float elasticity = 0.1f;

    public bool inertia = true;

    /// <summary>What is left of the speed after a second of coasting.</summary>
    public float decelerationRate = 0.135f;

    /// <summary>Units a turn of the wheel.</summary>
    public float scrollSensitivity = 1;

    /// <summary>Scale of pages far from the middle.</summary>
    public float minScale = 0.8f;

    /// <summary>Units a second below which a coasting carousel picks its page.</summary>
    public float inertiaDumpFactor = 200;

    /// <summary>One drag moves one page at most.</summary>
    public bool singlePage;

    public Button? prevPageButton, nextPageButton;

    /// <summary>Whether the player may turn pages.</summary>
    [Authored] public bool EnabledPageSwitching { get; set; } = true;

    Vector2 _pointerStartLocalCursor, _contentStartPosition, _pointerDelta;
    bool _dragging, _scrolling, _dumpOnPage, _hasRebuiltLayout;

    /// <summary>It has just been opened or turned: it stands at the page asked for, and doesn't run past the others.</summary>
    bool _isOpening;

    Vector2 _velocity, _prevPosition, _pagePosition;
    Rect _viewBounds, _contentBounds, _prevViewBounds, _prevContentBounds;

    // The page it is at or moves to, and the one asked for: when they differ, it sets out as soon as no finger holds it.
    int _currentPageNumber = -1, _nextPageNumber;

    int Axis => (int)direction;
    IReadOnlyList<GameObject> Pages => content.Exists() ? content.Object.Children : [];

    public bool IsActive() => IsActiveAndEnabled && content.Exists() && viewport.Exists();

    public int GetPageNumber() => _currentPageNumber;

    public void SetPageNumber(int pageNumber) => _nextPageNumber = Math.Max(0, Math.Min(pageNumber, Pages.Count - 1));

    public void NextPage()
    {
        if (EnabledPageSwitching && _currentPageNumber < Pages.Count - 1)
            SetPageNumber(_currentPageNumber + 1);
    }

    public void PreviousPage()
    {
        if (EnabledPageSwitching && _currentPageNumber > 0)
            SetPageNumber(_currentPageNumber - 1);
    }

    /// <summary>Turns the row into a column or back; the page asked for is centred anew.</summary>
    public void SetDirection(Direction dir)
    {
        if (direction == dir)
            return;
        UpdateBounds();
        if (content.Exists())
        {
            var place = content.AnchoredPosition;
            place[Axis] = 0;
            content.AnchoredPosition = place;
        }
        direction = dir;
        (_currentPageNumber, _isOpening) = (-1, true);
    }

    protected override void OnEnable()
    {
        Layout.Afterwards(OnLayoutBuilt);
        _isOpening = true;
        if (!IsActive())
            return;
        _pagePosition = Vector2.Zero;
        // A drag that was going on when it was hidden has no end of its own.
        _dragging = _dumpOnPage = false;
        UpdateButtons();
    }

    protected override void OnDisable() => _hasRebuiltLayout = false;

    void OnLayoutBuilt()
    {
        if (!IsActive())
            return;
        _hasRebuiltLayout = true;
        UpdateBounds();
        Remember();
        ReturnToPage();
    }

    void UpdateButtons()
    {
        if (prevPageButton.Exists())
            prevPageButton.Object.IsActive = _currentPageNumber > 0;
        if (nextPageButton.Exists())
            nextPageButton.Object.IsActive = _currentPageNumber < Pages.Count - 1;
    }
}
