/*
 * Remembers the layout group's top padding at creation, then rewrites it as that value plus an
 * extra, on enabling and when Step sees another screen size. Without a layout group it changes
 * nothing.
 */
namespace Lirra.Game;

/// <summary>Adds the screen's unsafe border, a notch for instance, to the top padding of the element's layout.</summary>
public sealed class SafeAreaPaddings : Component
{
    public bool offsetHorizontal, offsetVertical;

    Vector2 _screenSize;
    LayoutGroup? _layoutGroup;
    int _originalOffset;

    static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    protected override void OnCreate()
    {
        _layoutGroup = Get<LayoutGroup>();
        _screenSize = ScreenSize;
        _originalOffset = _layoutGroup?.Padding.Top ?? 0;
    }

    protected override void OnEnable() => Refresh();

    protected override void Step()
    {
        if (_screenSize != ScreenSize)
            Refresh();
    }

    void Refresh()
    {
        _screenSize = ScreenSize;
        if (!_layoutGroup.Exists())
            return;
        var extra = 0f;
        if (Screen.IsPortrait && offsetVertical)
            extra = (Screen.Width - Screen.SafeArea.Z) * 0.5f;
        else if (!Screen.IsPortrait && offsetHorizontal)
            extra = (Screen.Height - Screen.SafeArea.W) * 0.5f;
        // Added to the original padding, so repeated refreshes do not pile up. The cast cuts off
        // fractions: 10 and an extra of 12.5 give 22.
        _layoutGroup.Padding = _layoutGroup.Padding with { Top = _originalOffset + (int)extra };
    }
}
