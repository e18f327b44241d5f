using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// Live texts: values that labels show and that change while the game runs. Whoever changes a value fires its key; whoever
/// shows it listens, or asks with <see cref="Get"/>. Nothing is cached: a provider reads the live state on every call.
/// </summary>
public sealed partial class UIWords
{
    static UIWords? instance;

    readonly Dictionary<Keys, UIWordsDelegates> delegates = [];

    /// <summary>The registry; made on first use, so labels may ask before anything else exists.</summary>
    public static UIWords main
    {
        get
        {
            if (instance == null)
            {
                instance = new();
                instance.Initialize();
            }
            return instance;
        }
    }

    public string? LastError { get; set; }

    /// <summary>The current text, or the empty text for a key without an entry.</summary>
    public string Get(Keys key) => delegates.TryGetValue(key, out var entry) ? entry.word() : "";

    public void AttachListener(Keys key, UIWordsDelegates.EventDelegate listener)
    {
        if (delegates.TryGetValue(key, out var entry))
            entry.events.Add(listener);
    }

    /// <summary>Removes the last attached listener of the same object and method.</summary>
    public void DetachListener(Keys key, UIWordsDelegates.EventDelegate listener)
    {
        if (delegates.TryGetValue(key, out var entry) && entry.events.LastIndexOf(listener) is var at and >= 0)
            entry.events.RemoveAt(at);
    }

    /// <summary>Tells the listeners the new value, which need not be what <see cref="Get"/> answers.</summary>
    public void FireEvent(Keys key, string text)
    {
        if (!delegates.TryGetValue(key, out var entry) || entry.events.Count == 0)
            return;
        foreach (var listener in entry.events.ToArray())    // a mask that hides objects detaches their labels meanwhile
            listener(text);
    }

    public void FireEvent(Keys key, long number) => FireEvent(key, number.ToString(CultureInfo.InvariantCulture));

    public void FireEvent(Keys key)
    {
        if (delegates.TryGetValue(key, out var entry))
            FireEvent(key, entry.word());
    }

    void Register(Keys key, UIWordsDelegates.Word word) => delegates[key] = new(word);
}
