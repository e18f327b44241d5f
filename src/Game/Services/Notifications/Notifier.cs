namespace Lirra.Game;

/// <param name="Repeat">from one time to the next; zero for one alone</param>
public sealed record Reminder(string Id, DateTimeOffset At, TimeSpan Repeat, string Title, string Text);

/// <summary>Shows messages where the player sees them while the game is out of sight.</summary>
public abstract class Notifier
{
    /// <summary>Whether the system lets the game show any.</summary>
    public virtual bool IsAllowed => true;

    /// <summary>Leads to where the player can allow them.</summary>
    public virtual void OpenSettings() { }

    public abstract void Show(Reminder reminder);

    /// <summary>The game ends: a system that can takes over what is due later.</summary>
    public virtual void TakeOver(IReadOnlyList<Reminder> reminders) { }

    /// <summary>The player is here: nothing taken over is to come any more.</summary>
    public virtual void Forget() { }

    /// <summary>The message whose touch started the game, if any.</summary>
    public virtual string LaunchedBy => "";
}
