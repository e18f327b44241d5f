namespace Lirra.Game;

/// <summary>Leads the volume of its object's sound along a line, as when a butterfly flies past.</summary>
public sealed class BreadButterflyWingsSFX : Component
{
    public float startVolume = 1;

    /// <summary>Takes the object along when the line ends.</summary>
    public bool destroyAtTheEnd = true;

    /// <summary>Seconds since the start, and the volume then; the seconds rise.</summary>
    public List<Vector2> volumeCurve = [];

    protected override void OnCreate()
    {
        if (Get<Speaker>() is { } audioSource)
            StartRoutine(FollowCurve(audioSource));
    }

    IEnumerator FollowCurve(Speaker audioSource)
    {
        volumeCurve.Insert(0, new(0, startVolume));
        audioSource.Volume = startVolume;
        var t = 0f;
        var right = 0;
        while (true)
        {
            yield return null;
            t += Clock.UnscaledDelta;
            while (right < volumeCurve.Count && volumeCurve[right].X <= t)
                right++;
            if (right == volumeCurve.Count)
                break;
            var (from, to) = (volumeCurve[right - 1], volumeCurve[right]);
            audioSource.Volume = from.Y + (to.Y - from.Y) * (t - from.X) / (to.X - from.X);
        }
        if (destroyAtTheEnd)
            Object.Destroy();
        else
            audioSource.Volume = volumeCurve[^1].Y;
    }
}
