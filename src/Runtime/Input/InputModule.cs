/*
 * Carries each pointer's state from frame to frame and calls the listeners on the objects it
 * concerns. Run first advances the devices, then has the current module tell the selected object
 * about keys and work through the fingers, or the mouse when there are none. For each pointer Move
 * comes first, because Press, Release and the wheel choose their objects from the Hit it sets.
 * Taker finds the object for an event, and Tell calls its listeners and logs what they throw, so
 * that one failing listener stops neither the others nor the clearing of state.
 */
namespace Lirra.Runtime;

/// <summary>
/// Turns mouse, fingers and keys into what controls are told. One works at a time: the last enabled, or a usual one when a
/// scene has none. Each event goes to the front-most picture under the pointer that takes it, and from there up the tree
/// to the first object with a component for it.
/// </summary>
public class InputModule : Component
{
    static readonly InputModule usual = new();
    static readonly List<InputModule> enabled = [];

    readonly List<PointerEvent> pointers = [];
    /// <summary>
    /// Fingers that ended in the last frame. They stay in pointers until the next ProcessTouches,
    /// so IsOverInterface can still answer for them during the frame in which they lift.
    /// </summary>
    readonly List<PointerEvent> leaving = [];
    /// <summary>
    /// May still refer to an object that no longer exists, so read it through Selected.
    /// </summary>
    GameObject? selected;

    public static InputModule Current => enabled.Count > 0 ? enabled[^1] : usual;

    /// <summary>Pixels that a pressed pointer may stray before it counts as dragging, at 96 dots per inch.</summary>
    [Authored] public float DragThreshold { get; set; } = 10;

    /// <summary>Who gets the keyboard, for instance an input field being written in.</summary>
    public GameObject? Selected
    {
        get => selected.OrNone();
        set
        {
            if (selected == value)
                return;
            // The field changes before anyone is told, so listeners that ask for Selected find the
            // new object. The old one hears of it first.
            var before = selected;
            selected = value;
            if (before.Exists())
                Tell<ISelected>(before, static listener => listener.OnSelected(false));
            if (value.Exists())
                Tell<ISelected>(value, static listener => listener.OnSelected(true));
        }
    }

    public bool IsOverInterface(int id)
    {
        foreach (var pointer in pointers)
            if (pointer.Id == id)
                return pointer.Hit.Exists();
        return false;
    }

    /// <summary>The frame's input, before anything else of the frame.</summary>
    internal static void Run()
    {
        // Runs in each frame without focus, so keys fed meanwhile are dropped and not saved up for
        // later.
        if (!Frame.IsFocused)
        {
            Reset();
            return;
        }
        Pointer.Advance();
        Keyboard.Advance();
        Current.Process();
    }

    /// <summary>Lets go of everything: the window lost the focus, or the game ended.</summary>
    internal static void Reset()
    {
        Pointer.Release();
        Keyboard.Release();
        Current.CancelAll();
    }

    /// <summary>Once a frame while the window has the focus.</summary>
    protected virtual void Process()
    {
        if (Selected is { } listener)
        {
            // Keys come before pointers: a press that selects another object in this frame brings
            // it keys from the next. OnKeys can use Keyboard.Take on Enter to keep OnSubmit from
            // being called.
            Tell<IKeys>(listener, static one => one.OnKeys());
            if (Keyboard.WentDown(Key.Enter))
                Tell<ISubmit>(listener, static one => one.OnSubmit());
        }
        if (ProcessTouches())
            LetGoOfMouse();
        else
            ProcessMouse();
    }

    /// <summary>Its button is up while fingers are on the screen: else the next press would count as the same one.</summary>
    void LetGoOfMouse()
    {
        foreach (var pointer in pointers)
            if (pointer.Id == Pointer.Mouse && !Pointer.ButtonIsDown(pointer.Button))
            {
                // With nothing pressed this tells nobody, so it may run in each frame that has
                // fingers.
                Release(pointer, click: false);
                return;
            }
    }

    /// <returns>whether there was any finger</returns>
    protected virtual bool ProcessTouches()
    {
        // Done before this frame's touches, so a finger that comes back under an old id starts
        // with a fresh PointerEvent.
        foreach (var pointer in leaving)
            pointers.Remove(pointer);
        leaving.Clear();
        for (var i = 0; i < Pointer.Touches.Count; i++)
            ProcessTouch(Pointer.Touches[i]);
        return Pointer.Touches.Count > 0;
    }

    /// <summary>A cancelled touch lets the control go without a click.</summary>
    protected virtual void ProcessTouch(Touch touch)
    {
        // A finger that ends is still moved and dragged first, so its last stretch reaches the
        // control. The exit follows the release, as there is nothing left that hovers.
        var pointer = PointerOf(touch.Id);
        Move(pointer, touch.Position, touch.Delta);
        if (touch.Phase == TouchPhase.Began)
            Press(pointer, PointerButton.Primary);
        else
            Drag(pointer);
        if (touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled))
            return;
        Release(pointer, click: touch.Phase == TouchPhase.Ended);
        Leave(pointer, null);
        leaving.Add(pointer);
    }

    protected void ProcessMouse()
    {
        var pointer = PointerOf(Pointer.Mouse);
        Move(pointer, Pointer.MousePosition, Pointer.MouseDelta);
        // Presses come before releases: if a frame reports both for one button, it still makes a
        // whole click.
        for (var button = PointerButton.Primary; button <= PointerButton.Middle; button++)
            if (Pointer.ButtonWentDown(button))
                Press(pointer, button);
        Drag(pointer);
        // Only the button that began the press ends it. With Primary held on a control, Middle
        // going down is refused by Press, and its going up is ignored here.
        for (var button = PointerButton.Primary; button <= PointerButton.Middle; button++)
            if (Pointer.ButtonWentUp(button) && pointer.Button == button)
                Release(pointer, click: true);
        if (Pointer.Wheel == default)
            return;
        pointer.Scroll = Pointer.Wheel;
        Tell<IScroll>(Taker<IScroll>(pointer.Hit), pointer, static (one, pointer) => one.OnScroll(pointer));
    }

    PointerEvent PointerOf(int id)
    {
        foreach (var pointer in pointers)
            if (pointer.Id == id)
                return pointer;
        var added = new PointerEvent(id);
        pointers.Add(added);
        return added;
    }

    static void Move(PointerEvent pointer, Vector2 position, Vector2 delta)
    {
        (pointer.Position, pointer.Delta) = (position, delta);
        pointer.Hit = InterfaceTree.Hit(position, out var camera);
        // Over nothing the last camera is kept, so a drag that strays off the interface still has
        // one.
        if (pointer.Hit != null)
            pointer.Camera = camera;
        Leave(pointer, pointer.Hit);
        Enter(pointer, pointer.Hit);
    }

    /// <summary>Tells all that the pointer is no longer over.</summary>
    static void Leave(PointerEvent pointer, GameObject? now)
    {
        // Runs backwards because RemoveAt shifts what follows.
        for (var i = pointer.Entered.Count - 1; i >= 0; i--)
        {
            var item = pointer.Entered[i];
            // Moving from a button to its neighbour in the same panel leaves the button but not
            // the panel. When now is null, everything is left.
            if (item.Exists() && item.IsActiveInTree && now?.IsWithin(item) == true)
                continue;
            pointer.Entered.RemoveAt(i);
            if (item.Exists())
                Tell<IPointerExit>(item, pointer, static (one, pointer) => one.OnPointerExit(pointer));
        }
    }

    /// <summary>
    /// Parents are entered too, each once for as long as the pointer stays within. An object
    /// without an IPointerEnter is not noted here, so it gets no OnPointerExit either.
    /// </summary>
    static void Enter(PointerEvent pointer, GameObject? now)
    {
        for (var at = now; at != null; at = at.Parent)
            if (at.Get<IPointerEnter>() != null && !pointer.Entered.Contains(at))
            {
                pointer.Entered.Add(at);
                Tell<IPointerEnter>(at, pointer, static (one, pointer) => one.OnPointerEnter(pointer));
            }
    }

    void Press(PointerEvent pointer, PointerButton button)
    {
        // The first press holds the pointer until it is released; other buttons are ignored
        // meanwhile.
        if (pointer.Pressed != null || pointer.IsDragging)
            return;
        (pointer.Button, pointer.PressPosition, pointer.DragsAtOnce) = (button, pointer.Position, false);
        // A press where nothing takes ISelected gives null and so clears the selection.
        var writer = Taker<ISelected>(pointer.Hit);
        if (writer != Selected)
            Selected = writer;
        pointer.ClickTarget = Taker<IPointerClick>(pointer.Hit);
        // An object that only takes clicks still counts as pressed, so it is told OnPointerUp if
        // it listens for that.
        pointer.Pressed = Taker<IPointerDown>(pointer.Hit) ?? pointer.ClickTarget;
        pointer.DragCandidate = Taker<IDrag>(pointer.Hit);
        // DragsAtOnce was reset above, so a listener that sets it here does so for this press
        // alone.
        Tell<IPotentialDrag>(pointer.DragCandidate, pointer, static (one, pointer) => one.OnPotentialDrag(pointer));
        Tell<IPointerDown>(pointer.Pressed, pointer, static (one, pointer) => one.OnPointerDown(pointer));
    }

    void Drag(PointerEvent pointer)
    {
        if (pointer.DragCandidate is not { } candidate)
            return;
        // A candidate that is gone or switched off ends the drag without OnEndDrag, and this press
        // can't start another.
        if (!candidate.Exists() || !candidate.IsActiveInTree)
        {
            pointer.DragCandidate = pointer.Dragged = null;
            pointer.IsDragging = false;
            return;
        }
        if (!pointer.IsDragging)
        {
            // The threshold grows with the screen's density: 10 is 10 pixels at 96 dots per inch
            // and 20 at 192. With DragsAtOnce half a pixel is enough at any density.
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < (pointer.DragsAtOnce ? 0.5f : DragThreshold * Screen.Dpi / 96))
                return;
            pointer.IsDragging = true;
            pointer.Dragged = candidate;
            // What was pressed inside a dragged list is let go, and not clicked.
            if (pointer.Pressed != candidate)
                LetGo(pointer);
            // Once dragged, a press can't end as a click, even if the pointer comes back to where
            // it began.
            pointer.ClickTarget = null;
            Tell<IBeginDrag>(candidate, pointer, static (one, pointer) => one.OnBeginDrag(pointer));
        }
        if (pointer.Delta != default)
            Tell<IDrag>(pointer.Dragged, pointer, static (one, pointer) => one.OnDrag(pointer));
    }

    static void Release(PointerEvent pointer, bool click)
    {
        // A click needs the same taker under the pointer at release as at the press. It is settled
        // before OnPointerUp, whose listeners may change the tree.
        var clicked = click && pointer.ClickTarget is { } target && target == Taker<IPointerClick>(pointer.Hit) ? target : null;
        LetGo(pointer);
        pointer.ClickTarget = null;
        Tell<IPointerClick>(clicked, pointer, static (one, pointer) => one.OnPointerClick(pointer));
        if (pointer.IsDragging)
            Tell<IEndDrag>(pointer.Dragged, pointer, static (one, pointer) => one.OnEndDrag(pointer));
        // Cleared after OnEndDrag, so its listeners still find what was dragged.
        pointer.IsDragging = false;
        pointer.Dragged = pointer.DragCandidate = null;
    }

    static void LetGo(PointerEvent pointer)
    {
        var pressed = pointer.Pressed;
        // Cleared before the call, so a listener that disables this module doesn't cause a second
        // OnPointerUp.
        pointer.Pressed = null;
        Tell<IPointerUp>(pressed, pointer, static (one, pointer) => one.OnPointerUp(pointer));
    }

    void CancelAll()
    {
        // Works on a copy, since a listener may get here again and clear the list.
        foreach (var pointer in pointers.ToArray())
        {
            Release(pointer, click: false);
            Leave(pointer, null);
            pointer.Hit = null;
        }
        pointers.Clear();
        leaving.Clear();
        // A selection that still exists is kept, so an input field has the keyboard again when the
        // focus returns.
        if (selected != null && !selected.Exists())
            selected = null;
    }

    /// <summary>The first object from there upwards that has a component for it.</summary>
    static GameObject? Taker<T>(GameObject? from) where T : class
    {
        // Disabled components are passed over: a press on a disabled button inside a list goes on
        // to the list.
        for (var at = from.OrNone(); at != null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is T && component.IsActiveAndEnabled)
                    return at;
        return null;
    }

    static void Tell<T>(GameObject? item, PointerEvent pointer, Action<T, PointerEvent> what) where T : class
    {
        if (!item.Exists())
            return;
        var components = item.ComponentList;
        // On an active object disabled components are skipped. On one that was switched off all
        // are told, so a control that vanishes while held still hears of its release and exit.
        // Going by index allows listeners to add or remove components.
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T listener && (components[i].IsActiveAndEnabled || !item.IsActiveInTree))
                try
                {
                    what(listener, pointer);
                }
                catch (Exception error)
                {
                    Log.Error(components[i], error);
                }
    }

    static void Tell<T>(GameObject item, Action<T> what) where T : class
    {
        // Unlike the one for pointers, this also tells disabled components. The copy lets
        // listeners change the object's components.
        foreach (var component in item.Components.ToArray())
            if (component is T listener)
                try
                {
                    what(listener);
                }
                catch (Exception error)
                {
                    Log.Error(component, error);
                }
    }

    protected override void OnEnable() => enabled.Add(this);

    protected override void OnDisable()
    {
        // Controls are let go first, as this module will send them nothing more once it is out of
        // the list.
        CancelAll();
        enabled.Remove(this);
    }
}
