namespace Lirra.Runtime;

/// <summary>
/// A hand for tests and demonstrations: does to the input what a person does, from the next frame on. A press and its
/// release are two frames.
/// </summary>
public static class Injected
{
    public static void Move(Vector2 pixel) => Pointer.FeedMove(pixel);

    public static void Press(Vector2 pixel, PointerButton button = PointerButton.Primary)
    {
        Pointer.FeedMove(pixel);
        Pointer.FeedButton(button, true);
    }

    public static void Release(PointerButton button = PointerButton.Primary) => Pointer.FeedButton(button, false);

    public static void Click(Vector2 pixel)
    {
        Press(pixel);
        Release();
    }

    public static void Wheel(Vector2 turns) => Pointer.FeedWheel(turns);
    public static void Touch(int finger, TouchPhase phase, Vector2 pixel) => Pointer.FeedTouch(finger, phase, pixel);

    /// <summary>Strikes a key: down in the next frame and up again.</summary>
    public static void Key(Key key)
    {
        Keyboard.Feed(key, true);
        Keyboard.Feed(key, false);
    }

    public static void Text(string typed) => Keyboard.FeedText(typed);
}
