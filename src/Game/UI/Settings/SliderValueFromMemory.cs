namespace Lirra.Game;

/// <summary>Shows a stored number on the slider of the same object.</summary>
public sealed class SliderValueFromMemory : Component
{
    public string key = "";

    Slider slider = null!;

    protected override void OnCreate() => slider = Get<Slider>()!;

    protected override void OnEnable() => slider.Value = Preferences.GetFloat(key);
}
