namespace Lirra.Game;

/// <summary>
/// A network where the player is known. One outside takes the place of <see cref="PracticeNetwork"/> before the features start. Its
/// answers come between the game's frames.
/// </summary>
public abstract class SocialNetwork
{
    /// <param name="Error">empty when the player is signed in; else why not</param>
    public readonly record struct Answer(bool IsCancelled, string Error = "")
    {
        public bool IsSuccess => !IsCancelled && Error == "";
    }

    /// <param name="Id">by which the network knows the player</param>
    public sealed record Profile(string? Id, string? Name, string? Email);

    /// <summary>False while the network covers the game.</summary>
    public Action<bool> GameShown = static _ => { };

    /// <summary>Connects, and tells the network that the game is played.</summary>
    public virtual void Open() { }

    public virtual bool IsReady => true;
    public abstract bool IsLoggedIn { get; }

    /// <param name="permissions">what the game asks to know</param>
    public abstract void Login(string[] permissions, Action<Answer> answered);

    /// <param name="answered">null when nothing can be told</param>
    public abstract void AskProfile(Action<Profile?> answered);

    public abstract void Logout();
}
