namespace Lirra.Runtime;

public enum PointerButton { Primary, Secondary, Middle }

/// <summary>
/// The mouse, or the first finger, as it is in this frame; and all fingers. Positions are pixels from the lower left corner.
/// </summary>
public static class Pointer
{
    /// <summary>The mouse's id among pointers; fingers count from 0.</summary>
    public const int Mouse = -1;

    enum Kind { Move, Down, Up, Wheel, Touch }

    readonly record struct Event(Kind Kind, Vector2 Value, PointerButton Button = default, long Finger = 0, TouchPhase Phase = default);

    static readonly List<Event> queue = [];
    static readonly bool[] down = new bool[3], went = new bool[3], left = new bool[3];
    static readonly List<Touch> touches = [];
    static readonly List<long> fingers = [];
    static Vector2 mousePosition, mouseDelta;
    static bool hasClicked;

    public static Vector2 Position { get; private set; }

    /// <summary>How far it moved since the last frame.</summary>
    public static Vector2 Delta { get; private set; }

    /// <summary>Turns of the wheel in this frame: y is up, x to the right.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>The left button, or the first finger.</summary>
    public static bool IsDown => down[0];

    public static bool WentDown => went[0];

    /// <summary>Let go by the player. A touch that the system takes back, for a gesture of its own or as the palm's, is only no longer down.</summary>
    public static bool WentUp => left[0];

    /// <summary>The frame of the last <see cref="WentDown"/>.</summary>
    public static int DownFrame { get; private set; } = -1;

    public static bool ButtonIsDown(PointerButton button) => down[(int)button];
    public static bool ButtonWentDown(PointerButton button) => went[(int)button];
    public static bool ButtonWentUp(PointerButton button) => left[(int)button];

    /// <summary>Fingers on the screen, with those that left in this frame.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>No mouse moved yet, or fingers have taken over.</summary>
    public static bool IsTouch { get; private set; }

    /// <summary>Whether a pointer lies over something of the interface that takes it. The mouse counts for nothing while fingers are at work, wherever it rests.</summary>
    public static bool IsOverInterface(int id = Mouse) => !(id == Mouse && IsTouch) && InputModule.Current.IsOverInterface(id);

    /// <summary>For the window: the mouse moved.</summary>
    public static void FeedMove(Vector2 pixel) => queue.Add(new(Kind.Move, pixel));

    /// <summary>For the window: a mouse button changed.</summary>
    public static void FeedButton(PointerButton button, bool isDown) => queue.Add(new(isDown ? Kind.Down : Kind.Up, default, button));

    /// <summary>For the window: the wheel turned; one step is 1.</summary>
    public static void FeedWheel(Vector2 turns) => queue.Add(new(Kind.Wheel, turns));

    /// <summary>For the window: a finger came, moved or left. The system's own number may be any.</summary>
    public static void FeedTouch(long finger, TouchPhase phase, Vector2 pixel) => queue.Add(new(Kind.Touch, pixel, default, finger, phase));

    internal static Vector2 MousePosition => mousePosition;
    internal static Vector2 MouseDelta => mouseDelta;

    /// <summary>
    /// Takes what happened since the last frame. A pointer's press or release ends the frame for it: so that each is seen
    /// where it happened and none is lost, however quick the hand. What came after it waits for the next frame.
    /// </summary>
    internal static void Advance()
    {
        Array.Clear(went);
        Array.Clear(left);
        Wheel = Delta = default;
        hasClicked = false;
        for (var i = touches.Count - 1; i >= 0; i--)
            if (touches[i].Phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                touches.RemoveAt(i);
                fingers.RemoveAt(i);
            }
            else
                touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        var before = mousePosition;
        var taken = 0;
        while (taken < queue.Count && Take(queue[taken]))
            taken++;
        queue.RemoveRange(0, taken);
        if (WentDown)
            DownFrame = Clock.FrameCount;
        mouseDelta = mousePosition - before;
        if (!IsTouch)
            (Position, Delta) = (mousePosition, mouseDelta);
    }

    /// <returns>false when it has to wait for the next frame</returns>
    static bool Take(Event what)
    {
        if (what.Kind is Kind.Move or Kind.Down or Kind.Up && hasClicked)
            return false;
        switch (what.Kind)
        {
            case Kind.Move:
                mousePosition = what.Value;
                IsTouch = IsTouch && touches.Count > 0;
                return true;
            case Kind.Wheel:
                Wheel += what.Value;
                return true;
            case Kind.Touch:
                return TakeTouch(what);
            default:
                var button = (int)what.Button;
                var isDown = what.Kind == Kind.Down;
                if (isDown == down[button])
                    return true;
                IsTouch = false;
                hasClicked = true;
                down[button] = isDown;
                (isDown ? went : left)[button] = true;
                return true;
        }
    }

    static bool TakeTouch(Event what)
    {
        var at = fingers.IndexOf(what.Finger);
        if (at < 0)
        {
            if (what.Phase != TouchPhase.Began)
                return true;
            var id = 0;
            while (touches.Exists(other => other.Id == id))
                id++;
            touches.Add(new(id, TouchPhase.Began, what.Value, default));
            fingers.Add(what.Finger);
            LeadBy(touches[^1]);
            return true;
        }
        var touch = touches[at];
        if (touch.Phase is TouchPhase.Began or TouchPhase.Ended or TouchPhase.Canceled)
            return false;
        var phase = what.Phase is TouchPhase.Ended or TouchPhase.Canceled ? what.Phase : TouchPhase.Moved;
        touches[at] = touch = new(touch.Id, phase, what.Value, touch.Delta + what.Value - touch.Position);
        LeadBy(touch);
        return true;
    }

    static void LeadBy(Touch first)
    {
        if (first.Id != 0)
            return;
        IsTouch = true;
        (Position, Delta) = (first.Position, first.Delta);
        var isDown = first.Phase is not (TouchPhase.Ended or TouchPhase.Canceled);
        if (isDown == down[0])
            return;
        down[0] = isDown;
        if (first.Phase != TouchPhase.Canceled)
            (isDown ? went : left)[0] = true;
    }

    /// <summary>The window lost the focus: everything is let go.</summary>
    internal static void Release()
    {
        queue.Clear();
        touches.Clear();
        fingers.Clear();
        Array.Clear(down);
        Array.Clear(went);
        Array.Clear(left);
        Wheel = Delta = mouseDelta = default;
    }
}
