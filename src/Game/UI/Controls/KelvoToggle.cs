/*
 * Holds an on/off state that clicks, submits, code, the group or an animated opacity can touch.
 * Changes go through Set, which asks the group, fades the mark against the control's target and
 * tells onValueChanged. Enabling registers the switch with its group, and disabling takes it out
 * and turns it off without an event. The pressed look is separate: PressEffect runs it and calls
 * back into SetValue.
 */
namespace Lirra.Game;

/// <summary>The game's switch. In a group at most one is on.</summary>
public class KelvoToggle : Selectable, IPointerClick, ISubmit
{
    public enum ToggleTransition { None, Fade }

    public sealed class ToggleEvent : News<bool>;

    const float FadeTime = 0.1f;

    // All switches that are brighter than usual share it, and so the brightness last set.
    static Material? _material;

    public ToggleTransition toggleTransition = ToggleTransition.Fade;

    /// <summary>Marks the state "on"; the control's target fades the other way.</summary>
    public Graphic? graphic;

    [Authored] KelvoToggleGroup? m_Group;
    [Authored] bool m_IsOn;

    /// <summary>Tells the new state.</summary>
    public readonly ToggleEvent onValueChanged = new();

    readonly PressEffect effect;
    Vector3 _nativeScale = Vector3.One;
    List<Graphic> _graphics = [];
    float seenAlpha = 1;

    public KelvoToggle() => effect = new(this, () => _nativeScale, SetValue);

    public bool isOn
    {
        get => m_IsOn;
        set => Set(value, true);
    }

    public KelvoToggleGroup? group
    {
        get => m_Group;
        set
        {
            // On an inactive switch this only stores the group; OnEnable registers it later.
            SetToggleGroup(value, true);
            PlayEffect(true);
        }
    }

    public void Set(bool value) => Set(value, true);

    /// <param name="sendCallback">false to mirror a stored setting without telling anybody</param>
    public void Set(bool value, bool sendCallback)
    {
        // Besides saving work, this ends the calls that come back from the group, which sets the
        // others to off whether or not they were on.
        if (m_IsOn == value)
            return;
        m_IsOn = value;
        // The new state is already stored, so the group counts it. Turning off the only switch
        // that is on finds none on; unless the group allows that, it goes back on, and the event
        // then tells true. Turning on A while B is on makes the group call B.Set(false), which
        // holds because A already counts as on. B's event comes before A's.
        if (m_Group.Exists() && IsActiveAndEnabled && (m_IsOn || !m_Group.AnyTogglesOn() && !m_Group.allowSwitchOff))
        {
            m_IsOn = true;
            m_Group.NotifyToggleOn(this);
        }
        PlayEffect(toggleTransition == ToggleTransition.None);
        if (sendCallback)
            onValueChanged.Invoke(m_IsOn);
    }

    /// <summary>
    /// With setMemberValue false only the registration changes and m_Group stays, so a disabled
    /// switch finds its group again when enabled.
    /// </summary>
    void SetToggleGroup(KelvoToggleGroup? newGroup, bool setMemberValue)
    {
        var before = m_Group;
        before.OrNone()?.UnregisterToggle(this);
        if (setMemberValue)
            m_Group = newGroup;
        if (!newGroup.Exists() || !IsActiveAndEnabled)
            return;
        newGroup.RegisterToggle(this);
        // Must follow the registration, since NotifyToggleOn throws for a switch that isn't in the
        // list. On enabling, the group equals the one before, so the second test lets the notice
        // through.
        if (m_IsOn && (newGroup != before || !setMemberValue))
            newGroup.NotifyToggleOn(this);
    }

    void PlayEffect(bool instant)
    {
        if (!graphic.Exists())
            return;
        var duration = instant ? 0 : FadeTime;
        TargetGraphic?.FadeTo(m_IsOn ? 0 : 1, duration, unscaled: true);
        foreach (var mark in graphic.Object.GetAllBelow<Graphic>(inactive: true))
            mark.FadeTo(m_IsOn ? 1 : 0, duration, unscaled: true);
    }

    void InternalToggle()
    {
        // Only input is held back here; code that calls Set can change a switch that isn't
        // interactable.
        if (IsActiveAndEnabled && IsInteractable)
            Set(!m_IsOn, true);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Primary)
            InternalToggle();
    }

    public void OnSubmit() => InternalToggle();

    protected override void OnStateChanged(ControlState state, bool instant)
    {
        effect.Show(state);
        base.OnStateChanged(state, instant);
    }

    protected override void OnCreate()
    {
        _nativeScale = Object.LocalScale;
        // A copy, so that tinting doesn't colour the UI/Default material itself; the first switch
        // created makes it for all.
        _material ??= Material.Find("UI/Default").Copy();
        _graphics = Object.GetAllBelow<Graphic>();
        base.OnCreate();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SetToggleGroup(m_Group, false);
        PlayEffect(true);
    }

    protected override void OnStart() => PlayEffect(true);

    // Hidden and shown again, a switch comes back off.
    protected override void OnDisable()
    {
        m_IsOn = false;
        SetToggleGroup(null, false);
        base.OnDisable();
    }

    /// <summary>A clip that moved the mark's opacity can't change the state: the state is shown, and told, anew.</summary>
    protected override void LateStep()
    {
        if (!graphic.Exists() || graphic.Object.Pose.Alpha is var alpha && alpha == seenAlpha)
            return;
        seenAlpha = alpha;
        var shown = graphic.Alpha * alpha > 0.001f;
        if (shown == m_IsOn)
            return;
        // Takes the state the mark shows, only so that Set sees a change back. If the switch is on
        // and a clip hides the mark, m_IsOn becomes false, Set(true) restores it, fades the mark
        // in and tells true. In a group that needs one on and has none, a switch that was off ends
        // up on instead.
        m_IsOn = shown;
        Set(!shown, true);
    }

    void SetValue(float value)
    {
        if (value == 1)
            foreach (var item in _graphics)
                item.OrNone()?.GivenMaterial = null;
        else
        {
            foreach (var item in _graphics)
                if (item.Exists())
                    item.Material = _material!;
            _material!.Color = new(value, value, value);
        }
        // PressEffect starts its next fade from this value, so it must follow what is shown.
        effect.Value = value;
    }
}
