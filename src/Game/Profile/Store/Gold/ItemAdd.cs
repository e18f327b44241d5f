namespace Lirra.Game;

/// <summary>A button that gives something for nothing.</summary>
public sealed class ItemAdd : Component
{
    public string itemID = "";
    public int count;

    protected override void OnCreate() => Get<Button>()?.onClick.Add(() => ProfileAssistant.main.local_profile[itemID] += count);
}
