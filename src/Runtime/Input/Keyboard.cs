namespace Lirra.Runtime;

/// <summary>The keys as they are in this frame. A device's back button counts as <see cref="Key.Escape"/>.</summary>
public static class Keyboard
{
    static readonly int keyCount = Enum.GetValues<Key>().Length;
    static readonly bool[] down = new bool[keyCount], went = new bool[keyCount];
    static readonly List<Key> strokes = [];
    static readonly List<(Key Key, bool Down)> queue = [];
    static readonly System.Text.StringBuilder typing = new();
    static bool anyThisFrame;

    public static bool IsDown(Key key) => down[(int)key];

    /// <summary>Pressed in this frame.</summary>
    public static bool WentDown(Key key) => went[(int)key];

    /// <summary>The keys pressed in this frame, with those held so long that they repeat, in their order.</summary>
    public static IReadOnlyList<Key> Strokes => strokes;

    /// <summary>Keeps a key that went down in this frame from all who ask later.</summary>
    public static void Take(Key key) => went[(int)key] = false;

    /// <summary>The characters typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>Somebody writes: the window asks the system for characters, and on devices without keys for a keyboard.</summary>
    public static bool WantsText { get; internal set; }

    /// <summary>For the window: a key changed. Held keys that repeat are fed as down again.</summary>
    public static void Feed(Key key, bool isDown)
    {
        if (key != Key.None)
            queue.Add((key, isDown));
    }

    /// <summary>For the window: characters were typed.</summary>
    public static void FeedText(string text) => typing.Append(text);

    internal static void Advance()
    {
        if (anyThisFrame)
        {
            Array.Clear(went);
            strokes.Clear();
            Typed = "";
            anyThisFrame = false;
        }
        if (queue.Count == 0 && typing.Length == 0)
            return;
        anyThisFrame = true;
        foreach (var (key, isDown) in queue)
        {
            ref var state = ref down[(int)key];
            if (isDown)
            {
                went[(int)key] |= !state;
                strokes.Add(key);
            }
            state = isDown;
        }
        queue.Clear();
        Typed = typing.ToString();
        typing.Clear();
    }

    internal static void Release()
    {
        queue.Clear();
        typing.Clear();
        Advance();
        Array.Clear(down);
    }
}
