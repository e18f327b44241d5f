/*
 * Switches a text and a check mark independently of each other, at once or through a clip. The
 * delayed clips share AnimationRoutine, which waits, makes the group opaque and then plays.
 */
namespace Lirra.Game;

/// <summary>A stage's mark on the scale: the levels that it takes, or a tick.</summary>
public sealed class StageMarker : Component
{
    public ClipPlayer checkAnimation = null!, textAnimation = null!;
    public FadeGroup checkCanvasGroup = null!, textCanvasGroup = null!;
    public Label text = null!;
    [AnimationsList(nameof(checkAnimation))] public string showCheckAnim = "";
    [AnimationsList(nameof(textAnimation))] public string showTextAnim = "", hideTextAnim = "";

    public void SetText(string value) => text.Text = value;

    /// <summary>
    /// Animated, only the clip runs and the label's object stays active; otherwise the object is
    /// switched off too, which is why ShowText activates it again.
    /// </summary>
    public void HideText(bool animated)
    {
        if (animated)
            textAnimation.Play(hideTextAnim);
        else
            (textCanvasGroup.Alpha, text.Object.IsActive) = (0, false);
    }

    public void HideCheck() => checkCanvasGroup.Alpha = 0;

    /// <summary>
    /// With animation the text is active but transparent until the delay has passed, so it doesn't
    /// appear ahead of its clip.
    /// </summary>
    public void ShowText(bool animated, float delay)
    {
        (textCanvasGroup.Alpha, text.Object.IsActive) = (animated ? 0 : 1, true);
        if (animated)
            StartRoutine(AnimationRoutine(textCanvasGroup, textAnimation, showTextAnim, delay));
    }

    public void ShowCheck(bool animated, float delay)
    {
        checkCanvasGroup.Alpha = 1;
        if (animated)
            StartRoutine(AnimationRoutine(checkCanvasGroup, checkAnimation, showCheckAnim, delay));
    }

    static IEnumerator AnimationRoutine(FadeGroup group, ClipPlayer player, string clip, float delay)
    {
        yield return Wait.Seconds(delay);
        group.Alpha = 1;
        player.Play(clip);
    }
}
