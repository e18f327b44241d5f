/*
 * Drives a slider that shows an amount against a maximum, and writes whole numbers on two of its
 * marks. SetMaxValue has to come before SetIntermediateValue, because the middle mark is placed by
 * dividing by Slider.Maximum. SetValue either jumps to the amount or starts a routine that moves
 * there over updateTime.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>How full a pig is, with marks where it may be broken and where it is full.</summary>
public sealed class PiggyBankSlider : Component
{
    public sealed class ScaleCoins
    {
        public GameObject beginCoin = null!, endCoin = null!, intermediateCoin = null!;
    }

    public ScaleCoins scaleCoins = new();

    /// <summary>Seconds.</summary>
    public float updateTime = 1;

    Slider? _slider;

    Slider Slider => _slider ??= Get<Slider>()!;

    public void SetValue(float value, bool animate)
    {
        // A run still under way would go on writing its own values over the new one.
        StopRoutines();
        if (animate)
            StartRoutine(ValueRoutine(value));
        else
            Slider.Value = value;
    }

    /// <summary>Stops at the target, also when that is the end.</summary>
    IEnumerator ValueRoutine(float target)
    {
        var from = Slider.Value;
        for (var t = 0f; t < 1; t += Clock.Delta / updateTime)
        {
            Slider.Value = float.Lerp(from, target, t);
            yield return null;
        }
        Slider.Value = target;
    }

    public void SetMaxValue(float value)
    {
        Slider.Maximum = value;
        SetText(scaleCoins.endCoin, value);
    }

    public void SetIntermediateValue(float value)
    {
        var (begin, end) = (scaleCoins.beginCoin.LocalPosition, scaleCoins.endCoin.LocalPosition);
        // Linear between the end marks: with X from 0 to 200 and a maximum of 1000, a value of 600
        // lands at 120.
        scaleCoins.intermediateCoin.LocalPosition = begin with { X = begin.X + (end.X - begin.X) * value / Slider.Maximum };
        SetText(scaleCoins.intermediateCoin, value);
    }

    static void SetText(GameObject mark, float value) => mark.GetBelow<Label>()!.Text = value.ToString("0", CultureInfo.InvariantCulture);
}
