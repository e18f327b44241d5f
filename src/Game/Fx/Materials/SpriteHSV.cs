namespace Lirra.Game;

/// <summary>Gives one picture another hue, more or less colour and light: red mushrooms and blue ones from one drawing.</summary>
public sealed class SpriteHSV : MaterialEffect
{
    internal static readonly int _hueId = MaterialValues.Id("_Hue"), _saturationId = MaterialValues.Id("_Saturation"), _valueId = MaterialValues.Id("_Value");

    /// <summary>Degrees around the circle of colours.</summary>
    [Range(-360, 360)] public float hue;

    /// <summary>1: as drawn.</summary>
    [Range(0f, 1f)] public float saturation = 1;

    [Range(0f, 2f)] public float value = 1;

    protected override string Usual => "FX/HSV";

    // Clips may drive the values.
    protected override void Step() => Refresh();

    public override void Refresh()
    {
        if (Picture?.Values is not { } values)
            return;
        values.SetFloat(_hueId, hue);
        values.SetFloat(_saturationId, saturation);
        values.SetFloat(_valueId, value);
    }
}
