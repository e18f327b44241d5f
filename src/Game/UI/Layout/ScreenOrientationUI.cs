/*
 * Holds one set of box values and, if wanted, one of line layout settings for each orientation.
 * Refresh fills the gaps in both sets, applies the one that Slot picks and puts the children in
 * its order. It runs on enabling, on request, when the orientation setting changes and, under
 * Auto, when Step sees that the screen has turned.
 */
namespace Lirra.Game;

/// <summary>Keeps two layouts of one element, for a wide and for a high screen, and applies the one that matches.</summary>
public sealed class ScreenOrientationUI : Component
{
    public enum Orientation { Auto, Landscape, Portrait }

    public enum Order { Default, Reverse }

    [Authored] Orientation _orientation;

    /// <summary>Only pivot, size and rotation are kept.</summary>
    public bool ignorePosition;

    /// <summary>The element's row or column has settings for each orientation too.</summary>
    public bool controlLayoutGroup;

    /// <summary>
    /// Index 0 is landscape and 1 is portrait in both arrays, matching what Slot returns.
    /// </summary>
    readonly LayoutGroupData?[] _layoutGroupData = new LayoutGroupData?[2];
    readonly RectTransformData?[] _rectTransformData = new RectTransformData?[2];
    LineLayout? _layoutGroup;
    bool _currentLandscape;
    [Authored] Order _currentOrder;

    [Authored]
    public RectTransformData? landscape
    {
        get => _rectTransformData[0];
        set => _rectTransformData[0] = value;
    }

    [Authored]
    public RectTransformData? portrait
    {
        get => _rectTransformData[1];
        set => _rectTransformData[1] = value;
    }

    [Authored]
    public LayoutGroupData? landscapeGroup
    {
        get => _layoutGroupData[0];
        set => _layoutGroupData[0] = value;
    }

    [Authored]
    public LayoutGroupData? portraitGroup
    {
        get => _layoutGroupData[1];
        set => _layoutGroupData[1] = value;
    }

    int Slot => _orientation switch
    {
        Orientation.Landscape => 0,
        Orientation.Portrait => 1,
        _ => Screen.IsLandscape ? 0 : 1,
    };

    /// <summary>Another setting first keeps the present layout under the old one, then applies its own.</summary>
    public Orientation orientation
    {
        get => _orientation;
        set
        {
            if (_orientation == value)
                return;
            // The order matters: Complete fills the slot that Store reads, and Store must run
            // while Slot still means the old orientation.
            Complete();
            Store(Slot);
            _orientation = value;
            Refresh();
        }
    }

    /// <summary>The children's order in the layout in force.</summary>
    public Order childrenOrder
    {
        get => _rectTransformData[Slot]?.childrenOrder ?? Order.Default;
        set
        {
            Complete();
            _rectTransformData[Slot]!.childrenOrder = value;
            SetOrder(value);
        }
    }

    public LayoutGroupData?[] layoutGroupData
    {
        get
        {
            // Callers get the live array with no empty slot; a change to the slot in use shows at
            // the next refresh if controlLayoutGroup is set.
            for (var i = 0; i < 2; i++)
                _layoutGroupData[i] ??= new();
            return _layoutGroupData;
        }
    }

    /// <summary>Applies the layout for the screen as it is now.</summary>
    public void ForceRefresh() => Refresh();

    protected override void OnEnable() => Refresh();

    protected override void Step()
    {
        if (_orientation == Orientation.Auto && _currentLandscape != Screen.IsLandscape)
            Refresh();
    }

    void Refresh()
    {
        // Noted even when there is no box, or Step would call Refresh again each time under Auto.
        _currentLandscape = Screen.IsLandscape;
        if (Object.Box is not { } box)
            return;
        Complete();
        var data = _rectTransformData[Slot]!;
        data.Apply(box, ignorePosition);
        SetOrder(data.childrenOrder);
        if (controlLayoutGroup && Group is { } group)
            _layoutGroupData[Slot]!.Apply(group);
    }

    LineLayout? Group => _layoutGroup ??= Get<LineLayout>();

    /// <summary>What the template leaves open is as the element was made.</summary>
    void Complete()
    {
        // Both slots are filled together, before the first Apply. Otherwise the second would take
        // its missing values from an element that already wears the first layout.
        for (var i = 0; i < 2; i++)
        {
            if (Object.Box is { } box)
                (_rectTransformData[i] ??= new()).Complete(box);
            if (controlLayoutGroup && Group is { } group)
                _layoutGroupData[i] ??= LayoutGroupData.Of(group);
        }
    }

    void Store(int slot)
    {
        if (Object.Box is { } box)
        {
            var (before, now) = (_rectTransformData[slot]!, RectTransformData.Of(box));
            // A fresh reading of the box carries the default order, so the slot's own is copied
            // over.
            now.childrenOrder = before.childrenOrder;
            // Under ignorePosition this layout did not set the element's anchors, place or scale,
            // so the slot keeps its former ones instead of the element's.
            if (ignorePosition)
            {
                (now.anchorMin, now.anchorMax, now.localScale) = (before.anchorMin, before.anchorMax, before.localScale);
                (now.anchoredPosition, now.anchoredPosition3D) = (before.anchoredPosition, before.anchoredPosition3D);
                (now.offsetMin, now.offsetMax) = (before.offsetMin, before.offsetMax);
            }
            _rectTransformData[slot] = now;
        }
        if (controlLayoutGroup && Group is { } group)
            _layoutGroupData[slot] = LayoutGroupData.Of(group);
    }

    void SetOrder(Order order)
    {
        if (_currentOrder == order)
            return;
        _currentOrder = order;
        // With only two orders, a change is a reversal. The first child moves to the last place
        // not yet settled, so A B C becomes B C A and then C B A.
        for (var i = Object.Children.Count - 1; i > 0; i--)
            Object.Children[0].SiblingIndex = i;
    }
}
