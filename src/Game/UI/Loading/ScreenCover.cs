namespace Lirra.Game;

/// <summary>Scales a picture with all that stands in it, so that it covers the screen whatever its shape.</summary>
public sealed class ScreenCover : Component, IResized
{
    /// <summary>What stays in view where the picture is too high: its foot at 0, its middle at 0.5, its top at 1.</summary>
    public float keeps = 0.5f;

    protected override void OnEnable()
    {
        UIAssistant.onScreenResize += Fit;
        Fit();
    }

    protected override void OnDisable() => UIAssistant.onScreenResize -= Fit;

    public void OnResized() => Fit();

    void Fit()
    {
        if (Object.Box is not { Parent: { } area } box)
            return;
        var room = area.Size / box.Size;
        var scale = MathF.Max(room.X, room.Y);
        Object.LocalScale = new(scale);
        box.AnchoredPosition = new(0, (box.Size.Y * scale - area.Size.Y) * (0.5f - keeps));
    }
}
