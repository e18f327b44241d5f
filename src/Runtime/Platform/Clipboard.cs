using SDL;

namespace Lirra.Runtime;

/// <summary>The text that the player copies and pastes.</summary>
public static class Clipboard
{
    // Without a window there is no shared clipboard: then the program keeps the text to itself.
    static string own = "";

    public static string Text
    {
        get => SDL3.SDL_GetClipboardText() is { Length: > 0 } text ? text : own;
        set
        {
            own = value;
            SDL3.SDL_SetClipboardText(value);
        }
    }
}
