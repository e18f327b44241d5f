namespace Lirra.Game;

/// <summary>Leads to the shop when the button on the same object is pressed.</summary>
public sealed class StoreButton : Component
{
    /// <summary>For the statistics of sales.</summary>
    public string sourceType = "";

    /// <summary>Before the button's click is heard, in whose place the shop sounds.</summary>
    protected override void OnCreate() => Get<Button>()!.onClick.Add(() => Store.ShowStore(sourceType));
}
