namespace Lirra.Game;

/// <summary>The heroine on the map.</summary>
public sealed class PlayerController : Component
{
    static PlayerController? current;

    protected override void OnCreate() => current = this;

    /// <summary>Null when the loaded location has no heroine.</summary>
    public static PlayerController? main => current.OrNone();

    [NotAuthored] public IWorldController? worldController;

    /// <summary>The close-up while the window of a won level is open.</summary>
    public void BeginWinAnimation() { }
    public void EndWinAnimation(bool forceEnd) { }
}
