namespace Lirra.Game;

/// <summary>What a place in a race pays, in the list.</summary>
public sealed class RaceRewardUi : Component
{
    public Label? countText;

    public void SetText(string text) => countText?.Text = text;
}
