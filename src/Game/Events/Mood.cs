namespace Lirra.Game;

/// <summary>Levels won in a row.</summary>
public sealed class Mood : IMechanic
{
    /// <summary>Names its counter on the map.</summary>
    public string Guid => "mood";

    public int Level => 0;

    /// <summary>The level when the running level began.</summary>
    public int PreviousLevel => 0;

    /// <summary>The last win raised it.</summary>
    public bool HasMoodReward => false;

    public bool IsFirstActivation => false;
    public bool IsMoodActive => false;

    public bool IsBusy => false;

    /// <returns>whether its window opens</returns>
    public bool ProcessMood() => false;

    public void ActivateTimer() { }
    public void NextLevel() { }
    public void StartSession(LevelProfile level) { }
    public void EndSession(bool won) { }
}
