namespace Lirra.Game;

/// <summary>How buttons and switches answer to a finger: they shrink and brighten, and spring back when it leaves.</summary>
sealed class PressEffect(Selectable control, Func<Vector3> nativeScale, Action<float> setValue)
{
    const float PressedScale = 0.9f, PressedValue = 1.4f, Quick = 0.1f, SpringTime = 1, SpringPeriod = 0.3f;

    bool _pressed;

    /// <summary>The brightness last applied.</summary>
    public float Value { get; set; } = 1;

    public void Show(ControlState state)
    {
        if (!control.Object.IsActiveInTree)
            return;
        if (state == ControlState.Pressed)
            PressButton();
        else if (state is ControlState.Normal or ControlState.Highlighted)
            ReleaseButton();
    }

    void PressButton()
    {
        if (_pressed)
            return;
        var shrink = new CC.EaseSinOut(new CC.ScaleTo(Quick, nativeScale() * PressedScale));
        CC.Action.StopAllActions(control.Object);
        CC.Action.Run(control.Object, shrink);
        _pressed = true;
        FadeValue(Quick, PressedValue);
    }

    // A press that still shrinks goes on below the spring and ends long before it.
    void ReleaseButton()
    {
        if (!_pressed)
            return;
        CC.Action.Run(control.Object, new CC.EaseElasticOut(new CC.ScaleTo(SpringTime, nativeScale()), SpringPeriod));
        _pressed = false;
        FadeValue(Quick, 1);
    }

    void FadeValue(float duration, float value) => control.StartRoutine(FadeValueRoutine(duration, value));

    IEnumerator FadeValueRoutine(float duration, float value)
    {
        var start = Value;
        for (var t = 0f; t < 1;)
        {
            t = MathF.Min(1, t + Clock.Delta / duration);
            setValue(start + (value - start) * t);
            yield return null;
        }
    }
}
