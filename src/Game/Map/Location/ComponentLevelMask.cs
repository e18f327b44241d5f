namespace Lirra.Game;

/// <summary>Removes components for good once the player is beyond a level, or until then.</summary>
public sealed class ComponentLevelMask : Component
{
    public List<Component> components = [];
    public int activeUntil;

    /// <summary>They are there only beyond it.</summary>
    public bool not;

    protected override void OnEnable() => Refresh();

    public void Refresh()
    {
        if ((int)ProfileAssistant.main.local_profile.CurrentLevel <= activeUntil != not)
            return;
        foreach (var component in components)
            component.OrNone()?.Destroy();
        components.Clear();
    }
}
