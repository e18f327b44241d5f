namespace Lirra.Game;

/// <summary>
/// Opens windows that are told what to show. A page has one window: a second call for it waits until the first has closed.
/// Other pages open on top. The window asks for its arguments when it appears.
/// </summary>
public sealed class Windows : AssistantSingleton<Windows>
{
    /// <summary>Of the window that is open, or was the last.</summary>
    readonly Dictionary<PageType, object> arguments = [];

    /// <summary>Who wants the page; the first has it.</summary>
    readonly Dictionary<PageType, List<Turn>> turns = [];

    sealed class Turn
    {
        public bool IsShown;
    }

    /// <param name="closed">called when the player has left the window, however that came about</param>
    /// <returns>ends when the window has closed: <c>yield return Windows.Show(…)</c></returns>
    public static Routine Show(PageType page, object arguments, Action? closed = null) => main.StartRoutine(main.TurnRoutine(page, arguments, closed));

    /// <summary>What the page's window was told to show; null when it was opened without a word.</summary>
    public static T? Arguments<T>(PageType page) where T : class => main.Exists() ? main.arguments.GetValueOrDefault(page) as T : null;

    /// <summary>Whether a window of the page is open or waits for its turn.</summary>
    public static bool IsWanted(PageType page) => main.Exists() && main.turns.TryGetValue(page, out var waiting) && waiting.Count > 0;

    /// <summary>Whether the player still has to do with one of the pages: it is there, on its way, waits for its turn, or comes back.</summary>
    public static bool IsOpen(params ReadOnlySpan<PageType> pages)
    {
        if (CPanel.uiAnimation > 0)
            return true;
        foreach (var page in pages)
            if (IsWanted(page) || UIAssistant.main.IsPageOpen(page))
                return true;
        return false;
    }

    /// <summary>Ends when the player has left all of the pages.</summary>
    public static IEnumerator Closed(params PageType[] pages)
    {
        while (IsOpen(pages))
            yield return null;
    }

    IEnumerator TurnRoutine(PageType page, object given, Action? closed)
    {
        if (!turns.TryGetValue(page, out var waiting))
            turns[page] = waiting = [];
        var turn = new Turn();
        waiting.Add(turn);
        while (!IsNext())
            yield return null;
        turn.IsShown = true;
        arguments[page] = given;
        UIAssistant.main.ShowPage(page);
        while (waiting.Contains(turn) && UIAssistant.main.IsPageOpen(page))
            yield return null;
        waiting.Remove(turn);
        closed?.Invoke();

        // Who calls because a window closes finds its turn still in the list.
        bool IsNext()
        {
            if (waiting[0].IsShown && !UIAssistant.main.IsPageOpen(page))
                waiting.RemoveAt(0);
            return waiting[0] == turn && UIAssistant.main.Enabled;
        }
    }
}
