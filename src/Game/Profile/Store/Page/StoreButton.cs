namespace Lirra.Game;

/// <summary>Leads to the shop when the button on the same object is pressed.</summary>
public sealed class StoreButton : Component
{
    /// <summary>For the statistics of sales.</summary>
    public string sourceType = "";

    protected override void OnStart() => Get<Button>()!.onClick.Add(() => Store.ShowStore(sourceType));
}
