namespace Lirra.Game;

/// <summary>Shows a tooltip when its object on the map is tapped.</summary>
public sealed class HintTap : Component
{
    /// <summary>What the tooltip points at, instead of the object itself.</summary>
    public GameObject? tipPosition;

    public HintUI.Side tipSide;
    public LocalizedString message;
    public string[] formatArgs = [];

    protected override void OnEnable() => EventsAssistant.main.Event.ColliderTapped.Add(OnColliderTapped);

    protected override void OnDisable() => EventsAssistant.main.OrNone()?.Event.ColliderTapped.Remove(OnColliderTapped);

    void OnColliderTapped(string name)
    {
        if (name == Object.Name)
            HintUI.ShowHint(new(tipPosition.OrNone() ?? Object, message.Format(formatArgs), tipSide));
    }
}
