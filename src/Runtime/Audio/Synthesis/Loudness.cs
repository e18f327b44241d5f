using System.Runtime.Intrinsics;

namespace Lirra.Runtime.Synthesis;

/// <summary>Loudness as the ear weighs it (LUFS): low rumble counts less, the treble a little more.</summary>
sealed class Loudness
{
    const double Step = 0.1;

    readonly List<double> power = [];
    readonly Ear ear;
    readonly int length;

    public Loudness(int rate) => (ear, length) = (new(rate), (int)(rate * Step));

    public Loudness(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int rate) : this(rate) => Add(left, right);

    public Loudness(Samples sound) : this(sound.Left, sound.Right, sound.Rate) { }

    /// <summary>Goes on with the next stretch: whole tenths of a second, but for the last one.</summary>
    public void Add(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
    {
        for (var start = 0; start < left.Length; start += length)
        {
            var count = Math.Min(length, left.Length - start);
            power.Add(ear.Power(left.Slice(start, count), right.Slice(start, count)) / length);
        }
    }

    /// <summary>The loudest fifth of a second, the time over which the ear adds up: how loud a sound effect seems.</summary>
    public double Loudest => Decibels(Windows(2).Max());

    /// <summary>The whole, without its pauses: how loud a tune seems.</summary>
    public double Overall
    {
        get
        {
            double[] heard = [.. Windows(4).Where(power => Decibels(power) > -70).DefaultIfEmpty(0)];
            var gate = Decibels(heard.Average()) - 10;
            return Decibels(heard.Where(power => Decibels(power) >= gate).DefaultIfEmpty(0).Average());
        }
    }

    /// <summary>The average power of so many steps, from every step on; silence follows the sound.</summary>
    IEnumerable<double> Windows(int steps) => power.Select((_, i) => power.Skip(i).Take(steps).Sum() / steps);

    static double Decibels(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    /// <summary>The two filters of ITU-R BS.1770. Left and right go through them side by side.</summary>
    sealed class Ear
    {
        readonly double shelf0, shelf1, shelf2, shelfBack1, shelfBack2, cutBack1, cutBack2;
        Vector128<double> shelfLast, shelfBefore, cutLast, cutBefore;

        public Ear(int rate)
        {
            // A shelf that lifts the treble by 4 dB, as the head does …
            double k = Math.Tan(Math.PI * 1681.974450955533 / rate), q = 0.7071752369554196;
            double high = 1.584864701130855, middle = 1.258720930232562, scale = 1 + k / q + k * k;
            shelf0 = (high + middle * k / q + k * k) / scale;
            shelf1 = 2 * (k * k - high) / scale;
            shelf2 = (high - middle * k / q + k * k) / scale;
            shelfBack1 = 2 * (k * k - 1) / scale;
            shelfBack2 = (1 - k / q + k * k) / scale;

            // … and a high-pass, since the ear hardly counts what lies below 40 Hz.
            k = Math.Tan(Math.PI * 38.13547087602444 / rate);
            q = 0.5003270373238773;
            scale = 1 + k / q + k * k;
            cutBack1 = 2 * (k * k - 1) / scale;
            cutBack2 = (1 - k / q + k * k) / scale;
        }

        public double Power(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
        {
            Vector128<double> a1 = shelfLast, a2 = shelfBefore, b1 = cutLast, b2 = cutBefore, sum = default;
            for (var i = 0; i < left.Length; i++)
            {
                var samples = Vector128.WidenLower(Vector128.CreateScalar(left[i]).WithElement(1, right[i]));
                var first = samples - a2 * shelfBack2 - a1 * shelfBack1;
                var second = first * shelf0 + a1 * shelf1 + a2 * shelf2 - b2 * cutBack2 - b1 * cutBack1;
                var heard = second - b1 - b1 + b2;
                sum += heard * heard;
                a2 = a1;
                a1 = first;
                b2 = b1;
                b1 = second;
            }
            (shelfLast, shelfBefore, cutLast, cutBefore) = (a1, a2, b1, b2);
            return sum[0] + sum[1];
        }
    }
}
