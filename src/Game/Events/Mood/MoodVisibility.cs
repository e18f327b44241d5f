namespace Lirra.Game;

/// <summary>Shows its object in levels that count for the mood.</summary>
public class MoodVisibility : Component
{
    public virtual void Refresh()
        => Object.IsActive = MechanicsAssistant.main.mood.IsMoodActive && LevelProfileUtils.Current?.LevelType != LevelProfile.Type.Secret;
}
