/*
 * Fades parts of the interface by changing their alpha over time. UIFadeTo and UIFade look up what
 * to fade through a FadedPart when they start, then blend through it on each update; UIFadeTo
 * begins at the alpha it finds, UIFade at a fixed one. UImageFadeTo works on an Image's colour
 * directly. Each needs StartWithTarget before LerpAction.
 */
namespace Lirra.Game.CC;

/// <summary>What a fade of the interface drives.</summary>
public enum UISetup
{
    noUIObject = 0,
    canvasRenderer = 1,
    canvasGroup = 2,
}

/// <summary>Finds what fades: the object's own picture, else its group.</summary>
sealed class FadedPart
{
    Graphic? canvasRenderer;
    FadeGroup? canvasGroup;

    public UISetup UIMode { get; private set; }

    /// <summary>
    /// Has to run before Alpha is used. If the first search finds neither part, it logs an error
    /// and UIMode remains noUIObject, so Alpha reads 0 and ignores writes.
    /// </summary>
    public void Find(GameObject target)
    {
        // The order matters: an object with both parts fades its own picture, not its group.
        if (target.TryGet(out canvasRenderer))
            UIMode = UISetup.canvasRenderer;
        else if (target.TryGet(out canvasGroup))
            UIMode = UISetup.canvasGroup;
        else
            Log.Error("This object doesn't have CanvasRenderer or CanvasGroup");
    }

    public float Alpha
    {
        get => UIMode switch { UISetup.canvasRenderer => canvasRenderer!.Alpha, UISetup.canvasGroup => canvasGroup!.Alpha, _ => 0 };
        set
        {
            if (UIMode == UISetup.canvasRenderer)
                canvasRenderer!.Alpha = value;
            else if (UIMode == UISetup.canvasGroup)
                canvasGroup!.Alpha = value;
        }
    }

    /// <summary>
    /// The clamp keeps alpha between the two ends when an easing overshoots. From 0.2 to 1, t = 0.5
    /// gives 0.6 and t = 1.1 gives 1.
    /// </summary>
    public void Blend(float from, float to, float t) => Alpha = from + (to - from) * Math.Clamp(t, 0, 1);
}

public sealed class UIFadeTo(float duration, float alphaEndp) : ActionInterval(duration)
{
    readonly FadedPart part = new();
    float startAlpha;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        part.Find(inTarget);
        // Read only after Find, which decides where the alpha comes from.
        startAlpha = part.Alpha;
    }

    public override void LerpAction(float t) => part.Blend(startAlpha, alphaEndp, t);
    public override Action Reverse() => throw new NotImplementedException("A fade can't be played backwards");
    public override Action Clone() => throw new NotImplementedException("A fade can't be copied");
}

/// <summary>From one end to the other, whatever it was before.</summary>
public abstract class UIFade(float duration, float startAlpha, float endAlpha) : ActionInterval(duration)
{
    readonly FadedPart part = new();

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        part.Find(inTarget);
        // Set at once, so the old alpha doesn't show until the first update.
        part.Alpha = startAlpha;
    }

    public override void LerpAction(float t) => part.Blend(startAlpha, endAlpha, t);
    /// <summary>
    /// Returns null where UIFadeTo throws, so a caller that wants to reverse or copy a fade has to
    /// check the result.
    /// </summary>
    public override Action? Reverse() => null;
    public override Action? Clone() => null;
}

public sealed class UIFadeIn(float duration) : UIFade(duration, 0, 1);

public sealed class UIFadeOut(float duration) : UIFade(duration, 1, 0);

/// <summary>Fades the colour of one image.</summary>
public sealed class UImageFadeTo : ActionInterval
{
    readonly float endAlpha;
    float startAlpha;
    Image? image;

    /// <param name="duration">a duration of 0 stays 0: the action is then over before it shows</param>
    public UImageFadeTo(float duration, float alphaEnd) => (this.duration, endAlpha) = (duration, alphaEnd);

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        // Without an image the action still runs its time, and LerpAction changes nothing.
        if (!inTarget.TryGet(out image))
            return;
        startAlpha = image.Color.A;
        Log.Info("Breakpoint Tracking");
    }

    public override void LerpAction(float t)
    {
        if (image.Exists())
            image.Color = image.Color.WithAlpha(startAlpha + (endAlpha - startAlpha) * Math.Clamp(t, 0, 1));
    }

    public override Action Reverse() => throw new NotImplementedException("A fade can't be played backwards");
    public override Action Clone() => throw new NotImplementedException("A fade can't be copied");
}
