namespace Lirra.Game;

// Keeps the player's fingers off the screen while something plays. Each lock has any number of holders, known by their tags,
// and stays until the last of them lets go.
public sealed partial class ServiceAssistant
{
    readonly List<string> _uiInputTags = [], _worldInputTags = [];

    /// <summary>Lets go of the interface (true) or locks it.</summary>
    public void SetSharedUIInputState(bool enableInput, string tag) => Share(_uiInputTags, enableInput, tag, EnableUIInput);

    /// <summary>The same for the map.</summary>
    public void SetSharedWorldInputState(bool enableInput, string tag) => Share(_worldInputTags, enableInput, tag, EnableWorldInput);

    static void Share(List<string> tags, bool enableInput, string tag, Action<bool> enable)
    {
        if (enableInput)
            tags.Remove(tag);
        else if (tags.Contains(tag))
            return;
        else
            tags.Add(tag);
        if (!enableInput || tags.Count == 0)
            enable(enableInput);
    }

    public void EnableUIInput(bool enabled)
    {
        EnableUIElement(uiBackgroundCanvas, enabled);
        EnableUIElement(uiCanvas, enabled);
        EnableUIElement(uiOverlayCanvas, enabled);
    }

    public void EnableUIElement(Canvas? canvas, bool enabled)
    {
        if (canvas.Exists())
            canvas.TakesPointer = enabled;
    }

    public void EnableWorldInput(bool enable)
    {
        if (Location.main is { } location)
            location.InputEnabled = enable;
    }
}
