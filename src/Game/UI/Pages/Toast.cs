/*
 * Plays its clip as soon as it is enabled, checks each frame whether it still runs, then destroys
 * its own object.
 */
namespace Lirra.Game;

/// <summary>A notice that lives for one playing of its clip.</summary>
public sealed class Toast : Component
{
    public ClipPlayer? toastAnimation;
    public Label? toastText;

    bool _isAnimating;

    public void SetText(string text) => toastText!.Text = text;

    protected override void OnEnable() => StartRoutine(LiveRoutine());

    IEnumerator LiveRoutine()
    {
        _isAnimating = true;
        toastAnimation!.Play();
        while (toastAnimation.IsPlaying)
            yield return null;
        Object.Destroy();
        _isAnimating = false;
    }

    /// <summary>
    /// Switching off ends the routine before it reaches its own destroy call, so a half-played
    /// notice is removed here.
    /// </summary>
    protected override void OnDisable()
    {
        if (_isAnimating)
            Object.Destroy();
    }
}
