namespace Lirra.Runtime;

/// <summary>
/// What a routine may yield: <c>null</c> (next frame), one of these, another <see cref="Routine"/> (to wait for it),
/// or an <see cref="IEnumerator"/> (to run it as its own part, which stops with it).
/// </summary>
public sealed class Wait
{
    internal enum Kind { Scaled, Real, EndOfFrame }

    internal readonly Kind What;
    internal readonly float Time;

    // What is no time at all, after a division by nothing, is over with the next frame.
    Wait(Kind what, float time) => (What, Time) = (what, float.IsNaN(time) ? 0 : time);

    public static readonly Wait EndOfFrame = new(Kind.EndOfFrame, 0);

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Scaled, seconds);

    /// <summary>Seconds that ignore the time scale.</summary>
    public static Wait RealSeconds(float seconds) => new(Kind.Real, seconds);
}
