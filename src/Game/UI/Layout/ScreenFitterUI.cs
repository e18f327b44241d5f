namespace Lirra.Game;

/// <summary>Keeps an element within the screen less a margin, by a smaller size or by a smaller scale.</summary>
public sealed class ScreenFitterUI : Component
{
    /// <summary>What stays free on both sides together.</summary>
    public Vector2 paddings;

    public bool changeSizeByScaling;

    Vector2 _initialScale, _sizeDelta;
    Canvas? _canvas;

    protected override void OnCreate() => _initialScale = new(Object.LocalScale.X, Object.LocalScale.Y);

    protected override void OnEnable()
    {
        _sizeDelta = Object.Box!.Size;
        Fit();
    }

    protected override void OnStart()
    {
        Fit();
        UIAssistant.onScreenResize += Fit;
    }

    protected override void OnDestroy() => UIAssistant.onScreenResize -= Fit;

    void Fit()
    {
        var box = Object.Box!;
        _canvas ??= GetAbove<Canvas>();
        if (!_canvas.Exists())
            return;
        Object.LocalScale = new(_initialScale, 0);
        var room = new Vector2(Screen.Width, Screen.Height) / _canvas.ScaleFactor - paddings;
        var size = Vector2.Min(_sizeDelta, room);
        if (changeSizeByScaling)
        {
            var scale = MathF.Min(size.X / box.Size.X, size.Y / box.Size.Y);
            Object.LocalScale = new(scale, scale, 1);
        }
        else if (size != box.SizeDelta)
            box.SizeDelta = size;
    }
}
