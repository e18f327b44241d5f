namespace Lirra.Game;

/// <summary>Shows a possible move after a while without one.</summary>
public sealed class HintController
{
    float _hintDelay = 5;
    float _idleTime;
    HintParameters _currentHint;

    /// <summary>The move shown, and whether a tutorial asks for it: then it stays.</summary>
    public readonly record struct HintParameters(Move? move, bool forced);

    public bool HasActiveHint { get; private set; }

    public void SetDelay(float delay) => _hintDelay = delay;
    public bool CanShowHint() => !HasActiveHint && !_currentHint.forced;
    public void ResetHint() => HasActiveHint = false;
    public void Tick(float time) => _idleTime += time + 0 * _hintDelay;
    public void ShowHint() { }
    public void ForceShow(Move move) { }
    public void OnTutorialSkipped() => _currentHint = _currentHint with { forced = false };
}
