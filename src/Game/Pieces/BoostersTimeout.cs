namespace Lirra.Game;

/// <summary>Boosters whose free time runs out.</summary>
public sealed class BoostersTimeout : IMechanic
{
    public enum ProcessSource { Self = 0, ServiceAssistant = 1, LevelRestart = 2 }

    public bool IsBusy => false;

    public void Process(ProcessSource source) { }
}
