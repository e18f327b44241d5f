namespace Lirra.Game;

/// <summary>The button on the same object ends the game.</summary>
public sealed class QuitButton : Component
{
    protected override void OnStart() => Get<Button>()!.onClick.Add(ServiceAssistant.main.Quit);
}
