namespace Lirra.Game;

/// <summary>A part of a window that comes in on its own, after its own delay.</summary>
public abstract class DelayedAnimationUI : Component
{
    /// <summary>Seconds.</summary>
    public float delay, fadeDuration;

    public FadeGroup? canvasGroup;

    /// <summary>Nothing for a part that is switched off.</summary>
    public void Play()
    {
        if (Object.IsActiveInTree)
            StartRoutine(PlayRoutine());
    }

    /// <summary>Waits the delay, then starts the part.</summary>
    public abstract IEnumerator PlayRoutine();

    /// <summary>Puts the part back to before its entrance.</summary>
    public virtual void Hide()
    {
        if (canvasGroup.Exists())
            canvasGroup.Alpha = 0;
    }

    public void FadeIn()
    {
        if (canvasGroup.Exists())
            Tween.Value(canvasGroup, canvasGroup.Alpha, 1, fadeDuration, alpha => canvasGroup.Alpha = alpha);
    }
}
