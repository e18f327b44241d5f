namespace Lirra.Game;

/// <summary>A button that also tells when a finger comes down on it and leaves.</summary>
public class ButtonEx : Button
{
    /// <summary>True on press, false on release.</summary>
    public event Action<bool>? onPointerTouch;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        onPointerTouch?.Invoke(true);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        onPointerTouch?.Invoke(false);
        base.OnPointerUp(pointer);
    }
}
