namespace Lirra.Game;

/// <summary>The settings window of the map: panels that take turns. It always opens on the first.</summary>
public sealed class SettingsPopup : Component
{
    public ISettingsPanel[] panels = [];

    protected override void OnEnable() => SwitchDefaultPanel();

    public void SwitchPanel(ISettingsPanel panel)
    {
        foreach (var one in panels)
            one.SetActive(one == panel);
    }

    public void SwitchDefaultPanel()
    {
        if (panels.Length > 0)
            SwitchPanel(panels[0]);
    }
}
