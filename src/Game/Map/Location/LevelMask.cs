namespace Lirra.Game;

/// <summary>Shows its children from a current level on, or until it.</summary>
public sealed class LevelMask : Component
{
    public int levelNumber;

    /// <summary>Until it.</summary>
    public bool not;

    protected override void OnEnable() => SetVisible(ProfileAssistant.main.local_profile.CurrentLevel >= levelNumber != not);

    public void SetVisible(bool visible)
    {
        foreach (var child in Object.Children)
            child.IsActive = visible;
    }
}
