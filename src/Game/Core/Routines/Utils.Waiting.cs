namespace Lirra.Game;

// Routines that wait for something. Times are seconds of the game's clock where nothing else is said.
public static partial class Utils
{
    /// <summary>Until the condition has held without a break for longer than the delay; at least one frame.</summary>
    public static IEnumerator WaitFor(Func<bool> Condition, float delay)
    {
        var held = 0f;
        while (held <= delay)
        {
            held = Condition() ? held + Clock.Delta : 0;
            yield return null;
        }
    }

    /// <summary>Like <see cref="WaitFor"/>, but ends in the very frame in which the time has passed, even the first.</summary>
    public static IEnumerator WaitForAndReturnImmediately(Func<bool> Condition, float delay)
    {
        var held = 0f;
        while ((held = Condition() ? held + Clock.Delta : 0) <= delay)
            yield return null;
    }

    /// <summary>Like <see cref="WaitFor"/>, but ends at once when the other condition holds.</summary>
    public static IEnumerator WaitForOrBreak(Func<bool> Action, Func<bool> BreakIf, float delay)
    {
        var held = 0f;
        while (held <= delay && !BreakIf())
        {
            held = Action() ? held + Clock.Delta : 0;
            yield return null;
        }
    }

    /// <summary>Like <see cref="WaitFor"/>, but counts on while the game's clock stands still.</summary>
    public static IEnumerator WaitUnscaledFor(Func<bool> Action, float delay)
    {
        var held = 0f;
        while (held <= delay)
        {
            held = Action() ? held + Clock.UnscaledDelta : 0;
            yield return null;
        }
    }

    /// <summary>Until the condition holds, or the delay has passed: then the action is done.</summary>
    public static IEnumerator WaitOrContinue(Func<bool> Action, float delay, Action? doAterDelay = null)
    {
        for (var passed = 0f; passed <= delay; passed += Clock.Delta)
        {
            if (Action())
                yield break;
            yield return null;
        }
        doAterDelay?.Invoke();
    }

    public static IEnumerator WaitAndDoAfter(IEnumerator wait, Action action)
    {
        yield return wait;
        action();
    }
}
