namespace Lirra.Runtime.Synthesis;

static class Stereo
{
    /// <summary>The factors that put a sound at its place, equally loud everywhere.</summary>
    /// <param name="gain">In decibels.</param>
    /// <param name="pan">-1 left, 0 middle, 1 right.</param>
    public static (float Left, float Right) Place(double gain, double pan)
    {
        double factor = Math.Pow(10, gain / 20) * Math.Sqrt(2), angle = (Math.Clamp(pan, -1, 1) + 1) * Math.PI / 4;
        return ((float)(factor * Math.Cos(angle)), (float)(factor * Math.Sin(angle)));
    }
}
