namespace Lirra.Game;

// What the player may touch while the lesson runs.
public abstract partial class ITutorial
{
    const string InputTag = "Tutorial";

    List<Selectable>? _uiSelectables;
    bool _isUIInput = true;

    /// <summary>The board.</summary>
    protected static bool IsFieldInput
    {
        get => ControlAssistant.main.InputEnabled;
        set => ControlAssistant.main.InputEnabled = value;
    }

    /// <summary>The map.</summary>
    protected static bool IsLocationInput { set => ServiceAssistant.main.SetSharedWorldInputState(value, InputTag); }

    /// <summary>
    /// Bars and windows. Locked is what can be seen at that moment: what the lesson itself shows later works. All that was locked
    /// works afterwards.
    /// </summary>
    protected bool IsUIInput
    {
        get => _isUIInput;
        set
        {
            if (value && _uiSelectables == null)
                return;
            SetInteractable(true);
            _uiSelectables = value ? null : [.. Scenes.Loaded.Prepend(Scenes.Survivors).SelectMany(static scene => scene.Roots)
                .SelectMany(static root => root.GetAllBelow<Selectable>())];
            SetInteractable(false);
            _isUIInput = value;
        }
    }

    void SetInteractable(bool value)
    {
        foreach (var control in _uiSelectables ?? [])
            if (control.Exists())
                control.Lock(!value);
    }

    /// <summary>Whatever moves in and out unlocks its buttons; the lesson locks them again.</summary>
    void CheckInputState()
    {
        if (!_isUIInput)
            SetInteractable(false);
    }

    /// <summary>While the rest is locked.</summary>
    protected void EnableUIInput(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            if (FindButton(name) is { } control)
            {
                control.Interactable = true;
                _uiSelectables?.Remove(control);
            }
    }

    protected static bool HasButton(string name) => FindButton(name) != null;

    /// <summary>On the object of that name or below it.</summary>
    static Button? FindButton(string name) => GameObject.Find(name)?.GetBelow<Button>();
}
