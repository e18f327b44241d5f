using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lirra.Runtime.Synthesis;

/// <summary>
/// The wave shapes that run for ever. Phases and steps are counted in turns of the wave.
/// Blocks are whole vectors long: several samples are worked out at a time.
/// </summary>
sealed class Oscillator(uint seed)
{
    static readonly Vector<float> Places = Vector.CreateSequence(0f, 1f);

    double phase, modulator;
    Chance chance = new(seed);

    public void Noise(Span<float> block)
    {
        for (var i = 0; i < block.Length; i++)
            block[i] = chance.Next();
    }

    public void Sine(Span<float> block, double step)
    {
        var turns = Turns(ref phase, step, block.Length, out var stride);
        foreach (ref var samples in MemoryMarshal.Cast<float, Vector<float>>(block))
        {
            samples = Sine(turns);
            turns += stride;
        }
    }

    /// <param name="ratio">Speed of the modulating sine against the heard one: whole numbers sound like strings and reeds, others like bells and glass.</param>
    /// <param name="index">How far it pushes: brightness.</param>
    public void Bell(Span<float> block, double step, double ratio, double index)
    {
        var push = (float)(index / (2 * Math.PI));
        var turns = Turns(ref phase, step, block.Length, out var stride);
        var pushed = Turns(ref modulator, step * ratio, block.Length, out var pushedStride);
        foreach (ref var samples in MemoryMarshal.Cast<float, Vector<float>>(block))
        {
            samples = Sine(turns + push * Sine(pushed));
            turns += stride;
            pushed += pushedStride;
        }
    }

    public void Triangle(Span<float> block, double step)
    {
        var turns = Turns(ref phase, step, block.Length, out var stride);
        foreach (ref var samples in MemoryMarshal.Cast<float, Vector<float>>(block))
        {
            samples = 4 * Peak(turns);
            turns += stride;
        }
    }

    public void Saw(Span<float> block, double step)
    {
        var turns = Turns(ref phase, step, block.Length, out var stride);
        foreach (ref var samples in MemoryMarshal.Cast<float, Vector<float>>(block))
        {
            samples = Fall(turns, (float)step);
            turns += stride;
        }
    }

    /// <param name="duty">Share of the turn spent high.</param>
    public void Pulse(Span<float> block, double step, double duty)
    {
        var turns = Turns(ref phase, step, block.Length, out var stride);
        foreach (ref var samples in MemoryMarshal.Cast<float, Vector<float>>(block))
        {
            samples = Fall(turns, (float)step) - Fall(turns + new Vector<float>((float)(1 - duty)), (float)step);
            turns += stride;
        }
    }

    /// <summary>The phases of the first samples of a block; moves the phase on to the next block.</summary>
    static Vector<float> Turns(ref double phase, double step, int length, out Vector<float> stride)
    {
        var turns = new Vector<float>((float)phase) + Places * (float)step;
        stride = new Vector<float>((float)(step * Vector<float>.Count));
        phase += step * length;
        phase -= Math.Floor(phase);
        return turns;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector<float> Sine(Vector<float> turns)
    {
        var angle = Peak(turns) * (2 * MathF.PI);
        var square = angle * angle;
        var series = new Vector<float>(-0.00019840874f) + square * 2.7525562e-6f;
        series = new Vector<float>(0.008333331f) + square * series;
        series = new Vector<float>(-0.16666667f) + square * series;
        return angle + angle * square * series;
    }

    /// <summary>Straight lines up and down between -1/4 and 1/4, starting upwards from 0.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector<float> Peak(Vector<float> turns)
    {
        var quarter = new Vector<float>(0.25f);
        turns -= quarter;
        return quarter - Vector.Abs(turns - Vector.Floor(turns + quarter + quarter));
    }

    /// <summary>A falling saw. Its jump is rounded over one sample on each side, which keeps false tones out.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector<float> Fall(Vector<float> turns, float step)
    {
        var turn = turns - Vector.Floor(turns);
        var after = Vector.Max(Vector<float>.Zero, Vector<float>.One - turn / step);
        var before = Vector.Max(Vector<float>.Zero, Vector<float>.One - (Vector<float>.One - turn) / step);
        return Vector<float>.One - turn - turn - after * after + before * before;
    }
}
