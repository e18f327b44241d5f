namespace Lirra.Game;

/// <summary>Scales a picture with all that stands in it, so that it covers the screen whatever its shape.</summary>
public sealed class ScreenCover : Component, IResized
{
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
        Object.LocalScale = new(MathF.Max(room.X, room.Y));
    }
}
