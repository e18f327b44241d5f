/*
 * Runs an endless routine that tweens the object's scale up and down. It starts when the object is
 * enabled, stops when KelvoButton reports a press and starts afresh, delay included, on release.
 * The handlers are added and removed in pairs, so enabling again doesn't double them.
 */
namespace Lirra.Game;

/// <summary>A button that breathes to be noticed, and holds still while it is pressed.</summary>
public sealed class PumpButton : Component
{
    /// <summary>Seconds before the first swell, and of each swell.</summary>
    public float animDelay = 0.5f, animLen = 1;

    public float maxScale = 1.1f, minScale = 0.9f;

    KelvoButton _button = null!;
    Routine? _animRoutine;

    protected override void OnCreate() => _button = Get<KelvoButton>()!;

    protected override void OnEnable()
    {
        _button.OnButtonPressed.Add(StopAnimation);
        _button.OnButtonReleased.Add(PlayAnimation);
        PlayAnimation();
    }

    protected override void OnDisable()
    {
        _button.OnButtonPressed.Remove(StopAnimation);
        _button.OnButtonReleased.Remove(PlayAnimation);
    }

    public void PlayAnimation()
    {
        // Ends a routine still running, so that two never pull at the scale together.
        StopAnimation();
        _animRoutine = StartRoutine(AnimateRoutine());
    }

    public void StopAnimation() => _animRoutine?.Stop();

    IEnumerator AnimateRoutine()
    {
        const float near = 0.01f;
        yield return Wait.Seconds(animDelay);
        while (true)
        {
            Tween.Scale(Object, maxScale, animLen);
            // Waits for the scale, not the time: with the defaults it turns at about 1.09 and
            // 0.91.
            while (Object.LocalScale.X < maxScale - near)
                yield return null;
            Tween.Scale(Object, minScale, animLen);
            while (Object.LocalScale.X > minScale + near)
                yield return null;
        }
    }
}
