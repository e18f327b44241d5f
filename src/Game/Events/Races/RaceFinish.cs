namespace Lirra.Game;

/// <summary>The finish of a race on the map. When the race is over its ribbon tears.</summary>
public sealed class RaceFinish : Component
{
    public SkeletonView? figure;

    /// <summary>Of the figure; may be empty.</summary>
    [AnimationsList(nameof(figure))] public string finishAnimation = "";

    /// <summary>What shines until then.</summary>
    public ParticleView[] auraEffects = [];

    /// <summary>Seconds.</summary>
    public float finishEffectsDelay;

    public ParticleView[] finishEffects = [];

    bool _shouldDestroy;

    public void DestroySign()
    {
        if (!Object.IsActiveInTree)
        {
            Object.Destroy();
            return;
        }
        if (figure.Exists() && finishAnimation != "")
            SpineUtils.Play(figure, finishAnimation, isLoop: false);
        foreach (var effect in auraEffects)
            effect.Stop();
        StartRoutine(EffectsRoutine());
    }

    IEnumerator EffectsRoutine()
    {
        yield return Wait.Seconds(finishEffectsDelay);
        AudioAssistant.main.Shot("RaceRibbon");
        foreach (var effect in finishEffects)
            effect.Play();
        _shouldDestroy = true;
        Object.Destroy(3);
    }

    protected override void OnDisable()
    {
        if (_shouldDestroy)
            Object.Destroy();
    }
}
