/*
 * Translates SDL events into calls on Pointer and Keyboard. Take handles one event at a time: it
 * picks a case by type, brings positions into pixels with y pointing up, maps SDL's buttons and
 * keys to the runtime's own, and drops events that fit no case. Update goes the other way and
 * switches SDL's text input on or off to follow Keyboard.WantsText. The remembered state is
 * static, so it holds for the whole process and not for a single window.
 */
using SDL;

namespace Lirra.Runtime;

/// <summary>Hands what the system tells the window on to pointer and keyboard.</summary>
static unsafe class WindowInput
{
    /// <summary>Nanoseconds in which no hand presses a button twice.</summary>
    const ulong Instant = 50_000_000;

    /// <summary>
    /// What SDL was last told about text input, so that Update calls it only on a change.
    /// </summary>
    static bool isWriting;
    /// <summary>
    /// SDL's time, in nanoseconds, of the last press that was let through, whichever button it was.
    /// </summary>
    static ulong lastPress;

    public static void Take(SDL_Window* window, in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Pointer.FeedMove(ToPixel(window, happened.motion.x, happened.motion.y));
                break;
            // Must stand before the general button case, which would take the press otherwise. A
            // dropped press doesn't renew lastPress: after one at 0 ms, a press at 30 ms is
            // dropped, but one at 60 ms counts again.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.clicks > 1 && happened.button.timestamp - lastPress < Instant:
                break;                  // under X11, SDL tells a very short click twice, such as a tap on some touchpads
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (happened.button.down)
                    lastPress = happened.button.timestamp;
                // The position goes first, so that the button acts where the event happened even
                // if no motion came before it. Buttons that ToButton doesn't know still move the
                // pointer.
                Pointer.FeedMove(ToPixel(window, happened.button.x, happened.button.y));
                if (ToButton(happened.button.Button) is { } button)
                    Pointer.FeedButton(button, happened.button.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Pointer.FeedWheel(new(happened.wheel.x, happened.wheel.y));       // in the direction that the player set up
                break;
            // The condition holds for all four types, so a trackpad's fingers match no case and
            // are ignored.
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION or SDL_EventType.SDL_EVENT_FINGER_UP
                or SDL_EventType.SDL_EVENT_FINGER_CANCELED when !IsTrackpad(happened.tfinger.touchID):
                var phase = happened.Type switch
                {
                    SDL_EventType.SDL_EVENT_FINGER_DOWN => TouchPhase.Began,
                    SDL_EventType.SDL_EVENT_FINGER_MOTION => TouchPhase.Moved,
                    SDL_EventType.SDL_EVENT_FINGER_UP => TouchPhase.Ended,
                    _ => TouchPhase.Canceled,
                };
                // SDL gives fingers as shares of the window from its upper left corner, so no
                // density is needed. On a screen of 800 x 600, (0.25, 0.25) becomes (200, 450).
                Pointer.FeedTouch((long)happened.tfinger.fingerID, phase, new(happened.tfinger.x * Screen.Width, (1 - happened.tfinger.y) * Screen.Height));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                // Keys without a counterpart arrive as Key.None, and repeats of a held key are
                // passed on like first presses.
                Keyboard.Feed(ToKey(happened.key.key), happened.key.down);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT when happened.text.GetText() is { } text:
                Keyboard.FeedText(text);
                break;
        }
    }

    /// <summary>Asks for characters only while somebody writes: on some devices that brings up a keyboard.</summary>
    public static void Update(SDL_Window* window)
    {
        // Without this check SDL would be asked again at each call.
        if (isWriting == Keyboard.WantsText)
            return;
        isWriting = Keyboard.WantsText;
        if (isWriting)
            SDL3.SDL_StartTextInput(window);
        else
            SDL3.SDL_StopTextInput(window);
    }

    /// <summary>A Mac also tells where fingers lie on its trackpad, while they move the pointer.</summary>
    static bool IsTrackpad(SDL_TouchID device) => SDL3.SDL_GetTouchDeviceType(device)
        is SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE or SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_RELATIVE;

    /// <summary>
    /// Mouse positions come in window units from the upper left corner. With a density of 2 and a
    /// screen 1200 pixels high, (100, 50) becomes (200, 1100).
    /// </summary>
    static Vector2 ToPixel(SDL_Window* window, float x, float y)
    {
        var density = SDL3.SDL_GetWindowPixelDensity(window);
        return new(x * density, Screen.Height - y * density);
    }

    static PointerButton? ToButton(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => PointerButton.Primary,
        SDLButton.SDL_BUTTON_RIGHT => PointerButton.Secondary,
        SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
        _ => null,
    };

    /// <summary>
    /// The ranges near the end count on from Key.A, Key.D0 and Key.F1, so those members must stay
    /// consecutive and in order: SDLK_C lies 2 after SDLK_A and gives Key.A + 2.
    /// </summary>
    static Key ToKey(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL => Key.Control,
        SDL_Keycode.SDLK_LALT or SDL_Keycode.SDLK_RALT => Key.Alt,
        SDL_Keycode.SDLK_LGUI or SDL_Keycode.SDLK_RGUI => Key.Command,
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        _ => Key.None,
    };
}
