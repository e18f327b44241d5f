namespace Lirra.Runtime;

/// <summary>One pointer's doings, as controls are told of them. The same record serves from press to release.</summary>
public sealed class PointerEvent(int id)
{
    /// <summary><see cref="Pointer.Mouse"/>, or the finger's number.</summary>
    public int Id => id;

    public PointerButton Button { get; internal set; }

    /// <summary>Pixels from the lower left corner.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 Delta { get; internal set; }

    /// <summary>Where it was pressed.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Turns of the wheel.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>The front-most thing of the interface under the pointer.</summary>
    public GameObject? Hit { get; internal set; }

    /// <summary>Who took the press.</summary>
    public GameObject? Pressed { get; internal set; }

    /// <summary>Who is being dragged, from <see cref="IBeginDrag"/> to <see cref="IEndDrag"/>.</summary>
    public GameObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>The camera through which the hit, or the pressed object, is seen.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>Set in <see cref="IPotentialDrag"/>: the drag begins with the first pixel, not only after the usual threshold.</summary>
    public bool DragsAtOnce { get; set; }

    internal GameObject? ClickTarget, DragCandidate;
    internal readonly List<GameObject> Entered = [];

    /// <summary>The pointer's place in the plane of a rectangle, in its own units.</summary>
    public Vector2 In(Box box) => At(box, Position);

    /// <summary>The same for where it was pressed.</summary>
    public Vector2 PressedIn(Box box) => At(box, PressPosition);

    Vector2 At(Box box, Vector2 pixel)
    {
        if ((Camera.OrNone() ?? Camera.Main) is not { } camera)
            return default;
        return box.ToLocal(camera.ToWorld(pixel, box.Object.Position.Z));
    }
}

/// <summary>The pointer went down on the object, or on something within it that does not take presses itself.</summary>
public interface IPointerDown { void OnPointerDown(PointerEvent pointer); }

/// <summary>The pointer that went down here went up, wherever it now is.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent pointer); }

/// <summary>Down and up on the same object, without a drag between them.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent pointer); }

/// <summary>The pointer came over the object or something within it.</summary>
public interface IPointerEnter { void OnPointerEnter(PointerEvent pointer); }

public interface IPointerExit { void OnPointerExit(PointerEvent pointer); }

/// <summary>Pressed on something that can be dragged, which may not follow.</summary>
public interface IPotentialDrag { void OnPotentialDrag(PointerEvent pointer); }

public interface IBeginDrag { void OnBeginDrag(PointerEvent pointer); }

/// <summary>The pointer moved while it drags the object.</summary>
public interface IDrag { void OnDrag(PointerEvent pointer); }

public interface IEndDrag { void OnEndDrag(PointerEvent pointer); }

public interface IScroll { void OnScroll(PointerEvent pointer); }

/// <summary>Enter was struck while the object was <see cref="InputModule.Selected"/>.</summary>
public interface ISubmit { void OnSubmit(); }

/// <summary>Hears the keys before everybody else while the object is <see cref="InputModule.Selected"/>; see <see cref="Keyboard.Take"/>.</summary>
public interface IKeys { void OnKeys(); }

/// <summary>The object became, or is no longer, the <see cref="InputModule.Selected"/> one.</summary>
public interface ISelected { void OnSelected(bool selected); }
