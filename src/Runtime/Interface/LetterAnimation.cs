namespace Lirra.Runtime;

/// <summary>How the letters of a label come and go, one after the other. Times are frames, 30 a second.</summary>
public sealed class LetterAnimation
{
    /// <summary>The clip that each letter plays.</summary>
    public string clip = "";

    /// <summary>From one letter to the next.</summary>
    public float apart = 1;

    /// <summary>How long all stand still once the last has come.</summary>
    public float hold;

    /// <summary>The clip with which all letters leave together; none lets them stay.</summary>
    public string leave = "";

    /// <summary>A point of the label, in its units, from which every letter flies to its place; none lets them start there.</summary>
    public Vector2? from;

    /// <summary>How long a letter's flight takes.</summary>
    public float flight = 12;

    const float Frame = Keys.Frame;

    float Arrived(int letters)
        => Math.Max(0, letters - 1) * apart * Frame + MathF.Max(clip == "" ? 0 : MotionClip.Find(clip).Length, from == null ? 0 : flight * Frame);

    /// <summary>Seconds from the first letter's start to the end.</summary>
    internal float Length(int letters) => Arrived(letters) + hold * Frame + (leave == "" ? 0 : MotionClip.Find(leave).Length);

    internal void Pose(Span<Letter> letters, float time)
    {
        var leaving = time - Arrived(letters.Length) - hold * Frame;
        for (var i = 0; i < letters.Length; i++)
        {
            var pose = leave != "" && leaving >= 0 ? PoseOf(leave, leaving) : PoseOf(clip, time - i * apart * Frame);
            ref var letter = ref letters[i];
            (letter.Offset, letter.Scale, letter.Angle) = (pose.Offset, pose.Scale, pose.Angle);
            letter.Tint = new(pose.Brightness, pose.Brightness, pose.Brightness, pose.Alpha);
            if (from is { } start)
            {
                var left = 1 - Math.Clamp((time - i * apart * Frame) / (flight * Frame), 0, 1);
                letter.Offset += (start - letter.Position) * (left * left);
            }
        }
    }

    static Pose PoseOf(string name, float time)
    {
        if (name == "")
            return Runtime.Pose.Rest;
        foreach (var track in MotionClip.Find(name).Tracks)
            if (track.At == null)
            {
                var keys = track.Pose;
                return new(new(At(keys[(int)PoseValue.X], 0), At(keys[(int)PoseValue.Y], 0)), At(keys[(int)PoseValue.R], 0),
                    new(At(keys[(int)PoseValue.W], 1), At(keys[(int)PoseValue.H], 1)), 0, At(keys[(int)PoseValue.A], 1), At(keys[(int)PoseValue.B], 1));
            }
        return Runtime.Pose.Rest;

        float At(Keys? keys, float rest) => keys?.At(time) ?? rest;
    }
}
