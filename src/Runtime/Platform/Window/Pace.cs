namespace Lirra.Runtime;

/// <summary>
/// How long each frame may take. A machine that can't keep up gets every second frame, evenly, instead of now one and now two;
/// as soon as it has been quick enough for a while, it gets them all again. Where all that moves does so slowly, half of them look the same.
/// </summary>
sealed class Pace
{
    /// <summary>Frames that count as late or in time, in shares of a frame at the full rate.</summary>
    const double Late = 1.25, Quick = 1.1;

    /// <summary>Seconds for which it must have been quick; twice as many after each time that it proved too slow at once.</summary>
    const double Patience = 1, MostPatience = 32;

    /// <summary>Heights of the screen a second up to which something is slow, and seconds for which all must have been.</summary>
    const double CalmSpeed = 0.15, CalmAfter = 0.5;

    /// <summary>Share of late frames lately.</summary>
    double strain;

    double quickFor, fullFor = double.MaxValue, patience = Patience, calmFor;

    public bool IsHalved { get; private set; }

    /// <summary>Nothing has moved quickly for a while, and nobody has touched anything.</summary>
    public bool IsCalm => calmFor > CalmAfter;

    /// <param name="seconds">since the last frame</param>
    /// <param name="movement">how far the quickest thing has moved meanwhile, in heights of the screen</param>
    public void Note(double seconds, double movement, bool isTouched)
        => calmFor = isTouched || movement > CalmSpeed * seconds ? 0 : calmFor + seconds;

    /// <param name="rate">frames a second, as wanted</param>
    /// <param name="used">seconds that the last frame took, without the rest after it</param>
    /// <returns>seconds from the last frame's begin to the next</returns>
    public double Next(int rate, double used)
    {
        var full = 1.0 / Math.Max(1, rate);
        if (IsHalved)
        {
            quickFor = used < Quick * full ? quickFor + 2 * full : 0;
            if (quickFor > patience)
                (IsHalved, strain, fullFor) = (false, 0, 0);
        }
        else
        {
            strain += ((used > Late * full ? 1 : 0) - strain) / 8;
            fullFor += full;
            if (strain > 0.5)
            {
                patience = fullFor < 4 * patience ? Math.Min(2 * patience, MostPatience) : Patience;
                (IsHalved, quickFor) = (true, 0);
            }
        }
        return IsHalved || IsCalm ? 2 * full : full;
    }
}
