namespace Lirra.Game;

/// <summary>One live text: who computes it and who wants to hear of changes.</summary>
public sealed class UIWordsDelegates(UIWordsDelegates.Word word, List<UIWordsDelegates.EventDelegate> events)
{
    public delegate string Word();

    public delegate void EventDelegate(string value);

    public readonly Word word = word;
    public readonly List<EventDelegate> events = events;

    public UIWordsDelegates(Word word) : this(word, []) { }
}
