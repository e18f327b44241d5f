namespace Lirra.Runtime;

// Letters that move one by one.
public sealed partial class Label
{
    LetterAnimation? shown;
    float time, length;
    int posedLayout = -1;

    /// <summary>What <see cref="PlayAnimation"/> plays by number.</summary>
    public List<LetterAnimation> animations = [];

    /// <summary>An animation plays, or waits for its delay.</summary>
    public bool IsAnimating => shown != null && time < length && IsActiveAndEnabled;

    /// <summary>An animation came to its end; not when it was reset or replaced.</summary>
    public event Action? AnimationEnded;

    /// <summary>Plays an animation from its start. Until the delay has passed the letters stand as at its start.</summary>
    public void PlayAnimation(int index = 0, float delay = 0)
    {
        if (index < 0 || index >= animations.Count)
            return;
        shown = animations[index];
        time = -delay;
        length = shown.Length(Letters.Length);
        Pose();
    }

    /// <summary>Ends the animation without a notice; the letters stand as without any.</summary>
    public void ResetAnimation()
    {
        shown = null;
        foreach (ref var letter in Letters)
            letter.Rest();
    }

    /// <summary>Jumps to the animation's last pose and tells that it ended.</summary>
    public void EndAnimation() => Go(length);

    void Go(float to)
    {
        if (shown == null || time >= length)
            return;
        time = to;
        if (time < length)
            return;
        Pose();
        AnimationEnded?.Invoke();
    }

    void Pose()
    {
        if (shown == null)
            return;
        shown.Pose(Letters, MathF.Min(time, length));
        posedLayout = layout.Version;
    }

    // Drawing asks for the pose, so that text set anew in the same frame is in it too.
    void Pose(TextLayout laid)
    {
        if (shown != null && (time < length || posedLayout != laid.Version))
            Pose();
    }

    protected override void Animate() => Go(time + Clock.Delta);
}
