namespace Lirra.Game;

/// <summary>One of the panels that take turns in the settings window.</summary>
public abstract class ISettingsPanel : Component
{
    public void SetActive(bool active) => Object.IsActive = active;

    /// <summary>Back to the first panel.</summary>
    public void OnButtonBack() => GetAbove<SettingsPopup>()!.SwitchDefaultPanel();
}
