/*
 * Holds the enabled switches that registered themselves and lets at most one stay on. A switch
 * that turns on calls NotifyToggleOn, which sets the others off through their own Set, so their
 * events fire too. Switches in turn ask AnyTogglesOn and allowSwitchOff before they let themselves
 * go off.
 */
namespace Lirra.Game;

/// <summary>Keeps the switches of a group from being on together.</summary>
public sealed class KelvoToggleGroup : Component
{
    [Authored] bool m_AllowSwitchOff;
    readonly List<KelvoToggle> m_Toggles = [];

    /// <summary>Whether all may be off.</summary>
    public bool allowSwitchOff
    {
        get => m_AllowSwitchOff;
        set => m_AllowSwitchOff = value;
    }

    public void RegisterToggle(KelvoToggle toggle)
    {
        if (!m_Toggles.Contains(toggle))
            m_Toggles.Add(toggle);
    }

    public void UnregisterToggle(KelvoToggle toggle) => m_Toggles.Remove(toggle);

    /// <summary>Switches all others off.</summary>
    public void NotifyToggleOn(KelvoToggle? toggle)
    {
        if (!toggle.Exists() || !m_Toggles.Contains(toggle))
            throw new ArgumentException($"KelvoToggle {toggle} is not part of KelvoToggleGroup {this}");
        // A copy, since a listener may enable or disable switches and so change the list during
        // the loop.
        foreach (var other in m_Toggles.ToArray())
            if (other != toggle)
                other.Set(false, true);
    }

    public bool AnyTogglesOn() => m_Toggles.Exists(toggle => toggle.isOn);

    public IEnumerable<KelvoToggle> ActiveToggles() => m_Toggles.Where(toggle => toggle.isOn);

    public void SetAllTogglesOff()
    {
        var allowed = m_AllowSwitchOff;
        // Without this the last switch to go off would find no other on and turn itself back on.
        // The group's own setting returns afterwards.
        m_AllowSwitchOff = true;
        foreach (var toggle in m_Toggles.ToArray())
            toggle.Set(false, true);
        m_AllowSwitchOff = allowed;
    }
}
