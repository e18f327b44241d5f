namespace Lirra.Runtime;

// Letters that move one by one.
public sealed partial class Label
{
    // Later than any animation, also that of a text that is longer when it is set anew.
    const float Over = 1e6f;

    LetterAnimation? shown;
    float time;
    (int Layout, float Time)? posed;

    /// <summary>What <see cref="PlayAnimation"/> plays by number.</summary>
    public List<LetterAnimation> animations = [];

    /// <summary>An animation plays, or waits for its delay.</summary>
    public bool IsAnimating => shown != null && time < Over && IsActiveAndEnabled;

    /// <summary>An animation came to its end; not when it was reset or replaced.</summary>
    public event Action? AnimationEnded;

    /// <summary>Plays an animation from its start. Until the delay has passed the letters stand as at its start.</summary>
    public void PlayAnimation(int index = 0, float delay = 0)
    {
        if (index < 0 || index >= animations.Count)
            return;
        shown = animations[index];
        (time, posed) = (-delay, null);
    }

    /// <summary>Ends the animation without a notice; the letters stand as without any.</summary>
    public void ResetAnimation()
    {
        shown = null;
        foreach (ref var letter in Laid.Letters)
            letter.Rest();
    }

    /// <summary>Jumps to the animation's last pose and tells that it ended.</summary>
    public void EndAnimation() => Go(Over);

    void Go(float to)
    {
        if (shown == null || time == Over)
            return;
        time = to;
        if (time < shown.Length(Laid.Letters.Length))
            return;
        time = Over;
        AnimationEnded?.Invoke();
    }

    // Asked for when the letters are looked at, so that a text set anew in the same frame is posed too.
    void Pose(TextLayout laid)
    {
        var letters = laid.Letters;
        if (shown == null || posed == (laid.Version, time))
            return;
        shown.Pose(letters, time);
        posed = (laid.Version, time);
    }

    protected override void Animate() => Go(time + Clock.Delta);
}
