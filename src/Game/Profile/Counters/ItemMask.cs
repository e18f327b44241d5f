namespace Lirra.Game;

/// <summary>Shows or hides things by how much the player has of an item.</summary>
public sealed class ItemMask : Component
{
    public enum ComparisonOperator
    {
        Less = 0,
        Greater = 1,
        Equal = 2,
        EqualLess = 3,
        EqualGreater = 4,
    }

    public string itemID = "";

    /// <summary>What the count must be, against <see cref="value"/>.</summary>
    public ComparisonOperator mustBe;
    public int value = 1;

    /// <summary>Takes off what is still on its way to this counter.</summary>
    public InventoryItemCounter? withDifference;

    /// <summary>Switches all children of the object, too.</summary>
    public bool children = true;
    public GameObject[] show = [], hide = [];

    protected override void OnEnable()
    {
        Refresh(itemID, ProfileAssistant.main?.local_profile[itemID] ?? 0);
        EventsAssistant.main?.AddInventoryListener(itemID, Refresh);
    }

    protected override void OnDisable() => EventsAssistant.main?.RemoveInventoryListener(itemID, Refresh);

    public void Refresh(string id, long count)
    {
        if (withDifference.Exists() && withDifference.itemID == id)
            count += withDifference.GetDiff();
        SetVisible(mustBe switch
        {
            ComparisonOperator.Less => count < value,
            ComparisonOperator.Greater => count > value,
            ComparisonOperator.Equal => count == value,
            ComparisonOperator.EqualLess => count <= value,
            _ => count >= value,
        });
    }

    public void SetVisible(bool visible)
    {
        if (children)
            Masked.Switch(Object.Children, visible);
        Masked.Switch(hide, !visible);
        Masked.Switch(show, visible);
    }
}
