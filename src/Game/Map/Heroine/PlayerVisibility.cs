/*
 * Relays the visibility changes of its object's renderer through a static event, so listeners need
 * no reference to the heroine.
 */
namespace Lirra.Game;

/// <summary>Tells whether the heroine's figure can be seen.</summary>
public sealed class PlayerVisibility : Component
{
    static Renderer? _renderer;

    /// <summary>
    /// The empty handler keeps the event from being null when raised.
    /// </summary>
    public static event Action<bool> OnVisiblityChanged = static _ => { };

    public static bool IsVisible => _renderer is { IsGone: false, IsVisible: true };

    protected override void OnCreate()
    {
        _renderer = Get<Renderer>();
        _renderer!.VisibilityChanged += visible => OnVisiblityChanged(visible);
    }

    protected override void OnEnable() => OnVisiblityChanged(IsVisible);
}
