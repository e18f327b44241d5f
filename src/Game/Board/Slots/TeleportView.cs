/*
 * Fades a portal's sprite in and out, stops its idle particles while it is hidden, and plays a
 * sound on touch.
 */
namespace Lirra.Game;

/// <summary>One of the two portals of a teleport.</summary>
public sealed class TeleportView : ISlotElementView, ITouch
{
    public SpriteView sprite = null!;

    /// <summary>Its glow while nothing passes.</summary>
    public ParticleView? idle;

    Routine? showCoroutine, hideCoroutine;
    /// <summary>
    /// Holds the opacity last reached, from which the next fade starts.
    /// </summary>
    Color color;

    protected override void OnCreate() => color = sprite.Color;

    public override void IgnoreMask()
    {
        SkipMasking.SkipObject(Object);
        foreach (var particles in Object.GetAllBelow<ParticleView>(inactive: true))
            particles.MaskInteraction = MaskInteraction.None;
    }

    public override void Show()
    {
        idle.OrNone()?.Play();
        // The opposite fade must end first, or both would write the sprite's colour each frame.
        hideCoroutine?.Stop();
        showCoroutine = StartRoutine(Fade(color.A, 1, showDuration));
    }

    public override void Hide()
    {
        idle.OrNone()?.Stop(clear: true);
        showCoroutine?.Stop();
        hideCoroutine = StartRoutine(Fade(color.A, 0, hideDuration));
    }

    /// <summary>Goes on from the opacity that a broken-off fade has reached.</summary>
    IEnumerator Fade(float from, float to, float duration)
    {
        var direction = to > from ? 1 : -1;
        // The sign lets one test serve both ways: from 0.4 to 0 it is -1 * (0 - 0.4) = 0.4, so the
        // loop runs until alpha reaches or passes 0. That takes 0.4 of the duration.
        for (var alpha = from; direction * (to - alpha) > 0; alpha += direction * Clock.Delta / duration)
        {
            sprite.Color = color = color.WithAlpha(alpha);
            yield return null;
        }
        // Sets the exact end value, which the last step may have passed.
        sprite.Color = color = color.WithAlpha(to);
    }

    public void OnTouch() => AudioAssistant.main.Shot("TeleportTouch");
}
