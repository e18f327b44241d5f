namespace Lirra.Game;

/// <summary>Decides which of several sources may move a figure.</summary>
public sealed class AnimationPrioritiesController : Component
{
    /// <summary>Lower ones take control from higher ones.</summary>
    public enum SourceType { None = 0, Talking = 1, Object2DInteraction = 2, Animator = 3 }

    SourceType _currentOwner;

    /// <summary>Who was just given control; the one before still holds it while this is told.</summary>
    public event Action<SourceType> OnControlGrantedEvent = static _ => { };

    public event Action OnControlReleasedEvent = static () => { };

    public bool CanGiveControlTo(SourceType source) => _currentOwner == SourceType.None || source < _currentOwner;

    public bool CaptureControl(SourceType source)
    {
        if (source == _currentOwner)
            return true;
        if (!CanGiveControlTo(source))
            return false;
        OnControlGrantedEvent(source);
        _currentOwner = source;
        return true;
    }

    public void ReleaseControl(SourceType source)
    {
        if (source != _currentOwner)
            return;
        _currentOwner = SourceType.None;
        OnControlReleasedEvent();
    }
}
