namespace Lirra.Game;

/// <summary>Blockers made while the level is played raise what the level asks for.</summary>
public interface IIncrementTargetTotalCount
{
    void IncTotalCount(bool fireEvent);
}
