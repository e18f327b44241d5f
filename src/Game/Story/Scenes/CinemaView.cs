namespace Lirra.Game;

/// <summary>The page over a scene: its button, and three quick taps, skip it.</summary>
public sealed class CinemaView : Component, IPointerDown
{
    /// <summary>Seconds in which the button appears, and goes.</summary>
    const float FadeTime = 0.5f, LeaveTime = 0.25f;

    public GameObject skipButton = null!;
    public bool skipByTrippleTouch = true;

    /// <summary>Seconds from the first to the third tap.</summary>
    public float touchTolerance = 1;

    bool _isSkipping, _isSkipable;
    double _touchStart = double.NegativeInfinity;
    int _touchesIncrement;

    protected override void OnEnable()
    {
        (_isSkipable, _isSkipping) = (false, false);
        StartRoutine(SkipButtonRoutine());
    }

    IEnumerator SkipButtonRoutine()
    {
        skipButton.IsActive = false;
        if (PlayableActivator.GetActivePlayable() is { } playable)
        {
            _isSkipable = playable.IsSkipable;
            if (!_isSkipable)
                yield break;
            yield return Wait.Seconds(playable.skipDelay);
        }
        skipButton.IsActive = true;
        CC.Action.Run(skipButton, new CC.UIFadeIn(FadeTime));
    }

    /// <summary>The scene goes over into the map: nothing is left to skip.</summary>
    public void Leave()
    {
        if (skipButton.IsActive && !_isSkipping)
            CC.Action.Run(skipButton, new CC.Sequence(new CC.UIFadeOut(LeaveTime), new CC.Call(static button => button.IsActive = false)));
        _isSkipping = true;
    }

    public void OnSkipButton()
    {
        if (_isSkipping)
            return;
        _isSkipping = true;
        PlayableActivator.GetActivePlayable()?.SkipPlayableWithFade();
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!_isSkipable || !skipByTrippleTouch)
            return;
        if (Clock.UnscaledNow - _touchStart >= touchTolerance)
            (_touchStart, _touchesIncrement) = (Clock.UnscaledNow, 1);
        else if (++_touchesIncrement == 3)
            OnSkipButton();
    }
}
