namespace Lirra.Game;

/// <summary>A feature that may have something to show when the map is at rest. Its turn is its line in <see cref="ServiceAssistant.StepsOfPass"/>.</summary>
public interface IService
{
    /// <summary>Ends when its windows have closed; at once when there is nothing to show.</summary>
    IEnumerator ServiceRoutine();
}
