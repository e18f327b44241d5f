namespace Lirra.Game;

/// <summary>Picture and name of the player.</summary>
public sealed class PlayerInfoBar : Component
{
    public Image? avatar;
    public Label? userName;

    public void RefreshPlayerInfo() { }
}
