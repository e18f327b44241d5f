namespace Lirra.Game;

/// <summary>Stands in the place of a price until the player can use all that is sold for it, and says from which level on.</summary>
public sealed class LotLock : Component
{
    /// <summary>With the level.</summary>
    public LocalizedString fromLevel;

    public Label levelText = null!;

    /// <summary>Says more when it is touched.</summary>
    public HintButton cover = null!;

    public GameObject[] price = [];

    public void Refresh(IEnumerable<string> items)
    {
        var level = items.Select(static id => InventoryObject.Find(id)?.minLevelNumber ?? 0).Append(0).Max();
        var isLocked = ProfileAssistant.main.local_profile.CurrentLevel < level;
        cover.Object.IsActive = isLocked;
        foreach (var part in price)
            part.IsActive = !isLocked;
        cover.SetFormatArgs([$"{level}"]);
        levelText.Text = fromLevel.Format(level);
    }
}
