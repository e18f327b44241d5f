namespace Lirra.Game;

/// <summary>A part of a window that comes in on its own, after its own delay.</summary>
public abstract class DelayedAnimationUI : Component
{
    public float delay, fadeDuration;

    public void Play() => StartRoutine(PlayRoutine());

    /// <summary>Waits the delay, then starts the part.</summary>
    public abstract IEnumerator PlayRoutine();

    /// <summary>Puts the part back to before its entrance.</summary>
    public virtual void Hide() { }

    public void FadeIn() { }
}
