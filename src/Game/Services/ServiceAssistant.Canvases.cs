namespace Lirra.Game;

public sealed partial class ServiceAssistant
{
    /// <summary>Over the map and below every bar and window: speech bubbles, arrows that point at something.</summary>
    public Canvas uiBackgroundCanvas = null!;

    /// <summary>Bars and windows.</summary>
    public Canvas uiCanvas = null!;

    /// <summary>Above all others: tooltips.</summary>
    public Canvas uiOverlayCanvas = null!;

    /// <summary>Sees the canvases.</summary>
    public Camera uiCamera = null!;
}
