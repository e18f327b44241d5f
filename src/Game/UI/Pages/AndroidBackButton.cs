namespace Lirra.Game;

/// <summary>
/// Lets the back key, Escape on a keyboard, press the button on the same object. With several windows open only the front one
/// hears the key, so one press never closes two, and nobody does while a window still moves. What covers a control, or locks
/// it, keeps the key from it as it keeps fingers.
/// </summary>
public sealed class AndroidBackButton : Component
{
    static readonly List<AndroidBackButton> listening = [];

    Button? button;

    protected override void OnCreate() => button = Get<Button>();

    protected override void OnEnable() => listening.Add(this);

    protected override void OnDisable() => listening.Remove(this);

    protected override void Step()
    {
        if (!Keyboard.WentDown(Key.Escape) || Tutorial.IsActive() || CPanel.uiAnimation > 0 || Front() != this)
            return;
        Keyboard.Take(Key.Escape);
        button!.onClick.Invoke();
    }

    /// <summary>Whether the key is for what lies behind the interface.</summary>
    public static bool ReachesTheWorld
        => Front() == null && ServiceAssistant.main.uiCanvas.TakesPointer
            && Picking.InterfaceAt(new(Screen.Width / 2f, Screen.Height / 2f)) == null;

    static AndroidBackButton? Front()
    {
        AndroidBackButton? front = null;
        foreach (var one in listening)
            if (one.button.Exists() && one.button.Interactable && (front == null || IsBefore(front.Object, one.Object)))
                front = one;
        return front.Exists() && CanBeReached(front.Object) ? front : null;
    }

    /// <summary>By a pointer, in the control's middle. Its own window doesn't cover it.</summary>
    static bool CanBeReached(GameObject control)
    {
        if (control.GetAbove<Canvas>() is not { Root.TakesPointer: true, SeenBy: { } camera } || control.Box is not { } box)
            return false;
        Span<Vector3> corners = stackalloc Vector3[4];
        box.WorldCorners(corners);
        return Picking.InterfaceAt(camera.ToScreen((corners[0] + corners[2]) / 2)) is not { } hit || Window(hit) == Window(control) || IsBefore(hit, control);
    }

    /// <summary>What lies directly on a canvas around the object.</summary>
    static GameObject Window(GameObject item) => item.Parent is { } parent && parent.Get<Canvas>() == null ? Window(parent) : item;

    /// <summary>Whether the other comes later in the tree, and so is drawn over the first.</summary>
    static bool IsBefore(GameObject first, GameObject other)
    {
        for (var depth = Depth(first) - Depth(other); depth != 0; depth += depth > 0 ? -1 : 1)
            if (depth > 0)
                first = first.Parent!;
            else
                other = other.Parent!;
        while (first.Parent != other.Parent)
            (first, other) = (first.Parent!, other.Parent!);
        return first.SiblingIndex <= other.SiblingIndex;
    }

    static int Depth(GameObject item) => item.Parent is { } parent ? Depth(parent) + 1 : 0;
}
