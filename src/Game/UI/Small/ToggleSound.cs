/*
 * Plays one of two sounds when the object's KelvoToggle changes its value; without such a toggle
 * nothing is attached.
 */
namespace Lirra.Game;

/// <summary>The sounds of a switch.</summary>
public sealed class ToggleSound : Component
{
    public string on = "ButtonClick", off = "ButtonClick";

    protected override void OnStart() => Get<KelvoToggle>()?.onValueChanged.Add(OnToggleClick);

    public void OnToggleClick(bool value) => AudioAssistant.main.OrNone()?.Shot(value ? on : off);
}
