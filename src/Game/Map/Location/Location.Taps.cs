namespace Lirra.Game;

// Taps on the map. A finger that slides moves the map instead.
public sealed partial class Location
{
    /// <summary>Square of the pixels that a tap may slide, at 96 dots per inch.</summary>
    const float TapReach = 20;

    /// <summary>Where each finger that is down began; the mouse is finger 0.</summary>
    readonly Dictionary<int, Vector2> _fingers = [];
    readonly List<string> _inputFilter = [];
    bool _isInputEnabled;

    /// <summary>Whether taps and drags on the map are heard.</summary>
    public bool InputEnabled
    {
        get => _isInputEnabled;
        set
        {
            _isInputEnabled = value;
            if (!value)
                _fingers.Clear();
            if (Get<IWorldController>() is { } world)
                world.IsInputEnabled = value;
        }
    }

    /// <summary>Only objects of the added names hear taps, until the filter is reset.</summary>
    public void AddInputFilter(string objectName) => _inputFilter.Add(objectName);
    public void ResetInputFilter() => _inputFilter.Clear();

    bool IsFilter(string objectName) => _inputFilter.Count == 0 || _inputFilter.Contains(objectName);

    protected override void Step()
    {
        if (!_isInputEnabled)
            return;
        if (Keyboard.WentDown(Key.Escape) && !ServiceAssistant.main.IsServiceBusy() && AndroidBackButton.ReachesTheWorld)
            UIAssistant.main.ShowPage(PageType.Quit);
        if (Pointer.IsTouch)
            ReadTouches();
        else
            ReadMouse();
    }

    void ReadTouches()
    {
        if (IsPinching())
            _fingers.Clear();
        foreach (var touch in Pointer.Touches)
        {
            var isOver = Pointer.IsOverInterface(touch.Id);
            if (!_fingers.TryGetValue(touch.Id, out var start))
            {
                if (touch.Phase == TouchPhase.Began && !isOver)
                    _fingers.Add(touch.Id, touch.Position);
                continue;
            }
            if (touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled))
                continue;
            _fingers.Remove(touch.Id);
            if (touch.Phase == TouchPhase.Ended && !isOver)
                TryTap(start, touch.Position);
        }
    }

    /// <summary>One of two fingers slides: the one that rests has not tapped either.</summary>
    bool IsPinching()
    {
        if (_fingers.Count < 2)
            return false;
        foreach (var touch in Pointer.Touches)
            if (_fingers.TryGetValue(touch.Id, out var start) && HasSlid(start, touch.Position))
                return true;
        return false;
    }

    void ReadMouse()
    {
        if (Pointer.WentDown && !Pointer.IsOverInterface())
            _fingers.TryAdd(0, Pointer.Position);
        if (Pointer.WentUp && _fingers.Remove(0, out var start) && !Pointer.IsOverInterface())
            TryTap(start, Pointer.Position);
    }

    void TryTap(Vector2 start, Vector2 end)
    {
        if (!HasSlid(start, end))
            OnClicked(end);
    }

    static bool HasSlid(Vector2 start, Vector2 end) => ((end - start) * 96 / Screen.Dpi).LengthSquared() >= TapReach;

    void OnClicked(Vector2 pixel)
    {
        Tap(mainCamera, pixel);
        foreach (var child in mainCamera.Object.Children.ToArray())
            if (child.IsActive && child.Get<Camera>() is { } camera)
                Tap(camera, pixel);
    }

    /// <summary>What is hit hears it, and so does what it carries.</summary>
    void Tap(Camera camera, Vector2 pixel)
    {
        if (Picking.At(camera, pixel)?.Object is not { } hit)
            return;
        if (IsFilter(hit.Name))
        {
            hit.Send("OnClick");
            EventsAssistant.main.Event.ColliderTapped.Invoke(hit.Name);
            MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.LocationClicked, hit.Name);
        }
        foreach (var child in hit.Children.ToArray())
            if (IsFilter(child.Name))
                child.Send("OnClick");
    }
}
