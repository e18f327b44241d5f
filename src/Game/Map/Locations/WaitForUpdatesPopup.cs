namespace Lirra.Game;

/// <summary>Tells a player who has won everything that there is more to come.</summary>
public sealed class WaitForUpdatesPopup : Component
{
    const string START = "appear", LOOP = "joy";

    public SkeletonGraphic? lirra;

    /// <summary>Seconds after which she goes over to the second animation; 0 waits for the first one's end.</summary>
    public int delay;

    protected override void OnEnable() => InitLirraAnimation();

    public void InitLirraAnimation()
    {
        if (lirra is not { IsValid: true })
            return;
        lirra.State.Set(0, START);
        lirra.State.Add(0, LOOP, loop: true, delay);
        lirra.Advance(0);
    }
}
