namespace Lirra.Game;

/// <summary>Draws the eye to the button of the Cheshire cat.</summary>
public sealed class MUCheshireButton : Component
{
    static MUCheshireButton? current;

    public static MUCheshireButton? main => current.OrNone();

    /// <summary>Shown while the button asks to be used.</summary>
    public GameObject? activeEffect;

    public string animationHint = "BoosterButtonHint";

    protected override void OnCreate() => current = this;

    public void PlayHintAnimation(bool isPlay)
    {
        if (Get<AnimationHelper>() is { } helper)
            if (isPlay)
                helper.PlayLoop(animationHint);
            else
                helper.StopLoop();
        if (activeEffect.Exists())
            activeEffect.IsActive = isPlay;
    }
}
