namespace Lirra.Game;

/// <summary>Repeats a clip of the player beside it until told to stop; the round that plays is always finished.</summary>
public sealed class AnimationHelper : Component
{
    ClipPlayer? _animation;
    bool _running;
    string _currentAnimationName = "";

    protected override void OnCreate() => _animation = Get<ClipPlayer>();

    public void PlayLoop(string animName)
    {
        _currentAnimationName = animName;
        if (!_running)
            StartRoutine(LoopRoutine());
    }

    public void StopLoop() => _currentAnimationName = "";

    public bool IsPlaying() => _currentAnimationName != "";

    IEnumerator LoopRoutine()
    {
        _running = true;
        while (_currentAnimationName != "")
        {
            _animation ??= Get<ClipPlayer>();
            _animation?.Play(_currentAnimationName);
            // At least a frame, also for a clip that is not there.
            do
                yield return null;
            while (_animation.Exists() && _animation.IsPlaying);
        }
        _running = false;
    }

    protected override void OnDisable() => _running = false;
}
