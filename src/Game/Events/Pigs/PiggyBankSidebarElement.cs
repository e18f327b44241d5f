using System.Globalization;

namespace Lirra.Game;

/// <summary>The pig beside the map, with what is in it.</summary>
public sealed class PiggyBankSidebarElement : Component
{
    public Label countText = null!;

    protected override void OnEnable()
        => countText.Text = (MechanicsAssistant.main.safes.GetSafe(SafeType.PiggyBank)?.GetResourceCount(Inventory.gold) ?? 0).ToString(CultureInfo.InvariantCulture);

    public void OnClick() => PiggyBankPopup.Show();
}
