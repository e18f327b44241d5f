namespace Lirra.Game;

/// <summary>
/// A feature of the game: a plain object that <see cref="MechanicsAssistant"/> hosts. It gets the four calls below in the host's
/// order and runs its routines on the host.
/// </summary>
public abstract class IMechanic
{
    /// <summary>Once, in the host's creation step: the player's profile is loaded.</summary>
    public virtual void Awake() { }

    /// <summary>Once, before the first frame.</summary>
    public virtual void Start() { }

    public virtual void OnApplicationFocus(bool focus) { }

    /// <summary>The player's profile has been replaced by another.</summary>
    public virtual void Reload() { }

    protected Routine StartCoroutine(IEnumerator routine) => MechanicsAssistant.main.StartRoutine(routine);

    protected void StopCoroutine(Routine? routine) => MechanicsAssistant.main.StopRoutine(routine);
}
