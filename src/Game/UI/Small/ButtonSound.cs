/*
 * Adds a click handler to its object's button, if any, that plays soundName through
 * AudioAssistant.
 */
namespace Lirra.Game;

/// <summary>The sound of a button.</summary>
public sealed class ButtonSound : Component
{
    public string soundName = "ButtonClick";

    protected override void OnStart() => Get<Button>()?.onClick.Add(OnClick);

    public void OnClick() => AudioAssistant.main.OrNone()?.Shot(soundName);
}
