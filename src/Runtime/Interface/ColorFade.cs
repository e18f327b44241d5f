/*
 * Works out the colour from the clock whenever Now is read; Start and Set only store the ends, the
 * length and, for a fade, its clock.
 */
namespace Lirra.Runtime;

/// <summary>A colour that goes evenly to another one; it costs nothing until it is looked at.</summary>
struct ColorFade(Color start)
{
    Color from = start, to = start;
    double begin;
    float length;
    bool unscaled;

    public Color Now
    {
        get
        {
            if (length <= 0)
                return to;
            // Begun at 10 with length 0.5, a read at 10.2 gives 0.4.
            var part = (float)((unscaled ? Clock.UnscaledNow : Clock.NowExact) - begin) / length;
            if (part < 1)
                return Color.Lerp(from, to, part);
            length = 0;
            return to;
        }
    }

    public void Set(Color color) => (from, to, length) = (color, color, 0);

    public void Start(Color target, float seconds, bool unscaled)
    {
        if (seconds <= 0)
        {
            Set(target);
            return;
        }
        (from, to, length, this.unscaled) = (Now, target, seconds, unscaled);
        // Must follow the assignment above, whose Now still needs the old begin to yield the
        // colour on show.
        begin = unscaled ? Clock.UnscaledNow : Clock.NowExact;
    }
}
