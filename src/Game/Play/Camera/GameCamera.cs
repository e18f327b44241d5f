namespace Lirra.Game;

/// <summary>Frames the board of a level and moves it: at its start and end, between fields, and over fields larger than the screen.</summary>
public sealed partial class GameCamera : Component
{
    static GameCamera? current;

    public static GameCamera main => current.OrNone()!;

    /// <summary>What a large field's mask shows beyond the visible window, in world units.</summary>
    public float maskMargin;

    /// <summary>The camera moved or changed its size.</summary>
    public static event Action OnCameraUpdated = static () => { };

    /// <summary>A field was moved, or its mask changed.</summary>
    public static event Action<Field> OnFieldUpdated = static _ => { };

    /// <summary>Other slots lie in the visible window than before.</summary>
    public static event Action OnVisibleRectChanged = static () => { };

    public bool IsFieldVisible { get; set; }

    /// <summary>The board comes or goes; nothing falls until it is over.</summary>
    public bool IsAnimating { get; set; }

    /// <summary>A large field is shown from end to end before play.</summary>
    public bool IsPanoraming { get; set; }

    /// <summary>Lower left slot of the visible window of a large field.</summary>
    public int2 OriginCoord { get; set; }

    public Vector2 MaskOffset { get; set; }

    protected override void OnCreate() => current = this;

    public void ShowFields() => OnCameraUpdated();
    public void HideFields() => OnVisibleRectChanged();
    public void UpdateCameraPosition(Field field) => OnFieldUpdated(field);
}
