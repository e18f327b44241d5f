/*
 * Adds the booster's total to the session's moves as soon as it is spawned, and fires the
 * CurrentMoves event with the new sum, so the adding has to come first.
 */
namespace Lirra.Game;

/// <summary>More moves from the start.</summary>
public sealed class SUBoosterMoves : SUBoosterBase
{
    protected override bool IsReported => false;

    public override void SpawnBooster()
    {
        targetPosition = MovesCounterAnimator.main?.Object.Position ?? Vector3.Zero;
        EventsAssistant.main.Event.AddExtraMoves.Invoke();
        var session = SessionAssistant.main;
        session.MovesCount += total;
        AudioAssistant.main.Shot("MovesIncrement");
        UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, session.MovesCount);
        PlaySpawnEffect(targetPosition);
        Object.Destroy();
    }
}
