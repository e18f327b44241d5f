namespace Lirra.Game;

// When a level's targets are reached.
public sealed partial class SessionAssistant
{
    /// <param name="failed">the level can't be won any more</param>
    public bool IsTargetReached(FieldTarget fieldTarget, out bool failed) => throw new NotImplementedException();

    /// <summary>Whether the target belongs to the level and is still open.</summary>
    public bool IsTargetActive(FieldTarget fieldTarget) => fieldTarget != FieldTarget.None && (unreachedSessionTargets & fieldTarget) == fieldTarget;

    /// <summary>Whether the current field has nothing more to give for any open target.</summary>
    public bool NoTargetsOnField() => throw new NotImplementedException();
}
