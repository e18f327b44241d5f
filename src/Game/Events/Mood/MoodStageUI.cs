namespace Lirra.Game;

/// <summary>One mood in the row of all.</summary>
public sealed class MoodStageUI : Component
{
    public int stageNumber;

    /// <summary>One of the two is shown: the first while the player is in this mood.</summary>
    public GameObject? activeArrow, inactiveArrow;

    /// <summary>Moves the mood that the player is in.</summary>
    public LinearAnimatior? linearAnimator;

    public void ResetStage() => Show(isActive: false);
    public void UpdateStage() => Show(isActive: MechanicsAssistant.main.mood.Level == stageNumber);

    void Show(bool isActive)
    {
        activeArrow?.IsActive = isActive;
        inactiveArrow?.IsActive = !isActive;
        linearAnimator?.Enabled = isActive;
    }
}
