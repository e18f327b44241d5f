namespace Lirra.Runtime;

/// <summary>Opacity and use of everything on and below its object.</summary>
public sealed class FadeGroup : Component
{
    float alpha = 1;
    bool interactable = true, ignoreAbove;

    [Authored]
    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value)
                return;
            alpha = value;
            Spread();
        }
    }

    /// <summary>Off: all controls below are disabled.</summary>
    [Authored]
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            TellControls();
        }
    }

    /// <summary>Off: the pointer goes through everything below.</summary>
    [Authored] public bool BlocksPointer { get; set; } = true;

    /// <summary>Groups further up have no say from here on.</summary>
    [Authored]
    public bool IgnoreAbove
    {
        get => ignoreAbove;
        set
        {
            ignoreAbove = value;
            Spread();
            TellControls();
        }
    }

    /// <summary>Whether the groups on and above an object let its controls be used.</summary>
    public static bool IsUsable(GameObject item) => Ask(item, static group => group.interactable);

    /// <summary>Whether the groups on and above an object let it take the pointer.</summary>
    public static bool TakesPointer(GameObject item) => Ask(item, static group => group.BlocksPointer);

    static bool Ask(GameObject item, Func<FadeGroup, bool> question)
    {
        for (var at = item; at != null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is FadeGroup { IsActiveAndEnabled: true } group)
                {
                    if (!question(group))
                        return false;
                    if (group.ignoreAbove)
                        return true;
                }
        return true;
    }

    void Spread()
    {
        if (!IsActiveAndEnabled)
            return;
        var above = 1f;
        for (var at = Object.Parent; at != null; at = at.Parent)
            if (at.Get<FadeGroup>() is { IsActiveAndEnabled: true } group)
            {
                above *= group.alpha;
                if (group.ignoreAbove)
                    break;
            }
        InterfaceTree.Fade(Object, above);
    }

    void TellControls()
    {
        if (Object is { IsActiveInTree: true })
            foreach (var control in Object.GetAllBelow<Selectable>())
                control.Refresh();
    }

    protected override void OnEnable()
    {
        Spread();
        TellControls();
    }

    // The groups above count again for what lies below.
    protected override void OnDisable()
    {
        if (!Object.IsActiveInTree)
            return;
        Layout.TreeChanged();
        TellControls();
    }
}
