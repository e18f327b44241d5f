/*
 * Measures how much power a window of stereo sound has at each frequency. The constructor does the
 * work: it fades the window in and out, transforms it and keeps one power for each line of the
 * spectrum, spaced by the sample rate divided by the size. The other members only read these
 * powers and convert between lines and Hz with the same spacing. Stretches outside the sound count
 * as silence, so a window may start before it or end after it.
 */
using System.Numerics;

using Lirra.Runtime.Synthesis;

namespace Lirra.Sounds;

/// <summary>How the power of a stretch of sound spreads over the frequencies.</summary>
sealed class Spectrum
{
    readonly double[] power;
    readonly double width;

    /// <param name="size">A power of two.</param>
    public Spectrum(Samples sound, int start, int size)
    {
        var values = new Complex[size];
        for (var i = 0; i < size; i++)
        {
            var at = start + i;
            // Fades to 0 at the edges, as a hard cut would spread power over frequencies that are
            // not in the sound.
            var window = 0.5 - 0.5 * Math.Cos(2 * Math.PI * i / size);
            if (at >= 0 && at < sound.Length)      // left and right as one complex number: both are counted
                values[i] = new Complex(sound.Left[at], sound.Right[at]) * window;
        }
        Transform(values);
        width = (double)sound.Rate / size;
        power = new double[size / 2];
        for (var i = 1; i < power.Length; i++)
        {
            // For a complex input the lines i and size - i differ. Only their sum holds the full
            // power of left and right, without the two cancelling out when they are in opposite
            // phase.
            double here = values[i].Magnitude, mirrored = values[size - i].Magnitude;
            power[i] = (here * here + mirrored * mirrored) / size;
        }
    }

    public double Total => power.Sum();

    /// <summary>The frequency on both sides of which lies half of the power, weighed in octaves.</summary>
    public double Centre
    {
        get
        {
            double sum = 0, weighed = 0;
            for (var i = 1; i < power.Length; i++)
            {
                sum += power[i];
                // Averages the logarithms, so equal power at 100 and 400 Hz gives 200 and not 250.
                weighed += power[i] * Math.Log2(i * width);
            }
            // The tiny addend avoids 0 / 0 in silence, which then gives 1 Hz.
            return Math.Pow(2, weighed / (sum + 1e-30));
        }
    }

    public double Between(double from, double to)
    {
        double sum = 0;
        var last = Math.Min(power.Length - 1, (int)(to / width));
        for (var i = Math.Max(1, (int)(from / width)); i <= last; i++)
            sum += power[i];
        return sum;
    }

    /// <summary>The strongest frequency within a semitone, read between the lines of the spectrum.</summary>
    public double Nearest(double frequency)
    {
        // The limits leave a neighbour on either side of the strongest line, which the
        // interpolation needs.
        int from = Math.Max(1, (int)(frequency / 1.06 / width)), to = Math.Min(power.Length - 2, (int)(frequency * 1.06 / width) + 1);
        var top = Enumerable.Range(from, to - from + 1).MaxBy(i => power[i]);
        double below = Math.Log(power[top - 1] + 1e-30), here = Math.Log(power[top] + 1e-30), above = Math.Log(power[top + 1] + 1e-30);
        // Lays a parabola through the logarithms of three lines and takes its peak: 1, 2 and 1.5
        // put it 0.17 of a line above the middle one.
        return (top + 0.5 * (below - above) / (below - 2 * here + above)) * width;
    }

    /// <summary>
    /// Fast Fourier transform in place; the halving only works out when the length is a power of
    /// two.
    /// </summary>
    static void Transform(Complex[] values)
    {
        var size = values.Length;
        for (int i = 1, j = 0; i < size; i++)
        {
            // Counts j upwards with its bits reversed: for size 8 it runs 4, 2, 6, 1, 5, 3, 7. The
            // condition i < j swaps a pair once instead of swapping it back later.
            var bit = size >> 1;
            for (; (j & bit) != 0; bit >>= 1)
                j ^= bit;
            j ^= bit;
            if (i < j)
                (values[i], values[j]) = (values[j], values[i]);
        }
        // Joins finished transforms of half the length into one of the full length, from pairs up
        // to the whole array. This relies on the reversed order made above.
        for (var length = 2; length <= size; length *= 2)
        {
            var turn = Complex.FromPolarCoordinates(1, -2 * Math.PI / length);
            for (var start = 0; start < size; start += length)
            {
                var factor = Complex.One;
                for (var i = start; i < start + length / 2; i++, factor *= turn)
                {
                    var (even, odd) = (values[i], values[i + length / 2] * factor);
                    (values[i], values[i + length / 2]) = (even + odd, even - odd);
                }
            }
        }
    }
}
