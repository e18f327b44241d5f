/*
 * Fills one race row with a reward picture, an avatar with its medal and a progress slider. The
 * slider's target is kept apart from its shown value, so a glide can notice a newer target and a
 * disabled row can jump to its own. The avatar has to be set before its medal, since the place is
 * not remembered.
 */
namespace Lirra.Game;

/// <summary>A row in the list of a race.</summary>
public sealed class LeaderboardRecord : Component
{
    public GameObject rewardHolder = null!, avatarHolder = null!;

    /// <summary>Marks the player's row.</summary>
    public GameObject fillRect = null!;

    public FadeGroup canvasGroup = null!;
    public Slider slider = null!;

    /// <summary>Seconds.</summary>
    [Range(0.1f, 2f)] public float sliderUpdateTime = 0.3f;

    [Authored] ClipPlayer animation = null!;
    [AnimationsList(nameof(animation))] public string resetAnimation = "", collectRewardAnimation = "", fadeInAnimation = "";

    RaceAvatar? _avatarInstance;
    float _sliderValue;

    public void SetReward(RaceReward? reward)
    {
        DestroyReward();
        if (reward?.prefabUi is { } picture)
            picture.Copy(rewardHolder).Get<RaceRewardUi>()?.SetText(reward.rewardText);
    }

    public void DestroyReward() => rewardHolder.DestroyChilds();

    /// <summary>
    /// With a null template the holder stays empty and later medal calls do nothing.
    /// </summary>
    public void SetAvatar(GameObject? template, bool enableEffects)
    {
        avatarHolder.DestroyChilds();
        _avatarInstance = template?.Copy(avatarHolder).Get<RaceAvatar>();
        _avatarInstance?.SetEffectsActive(enableEffects);
    }

    public void SetMedal(int place) => _avatarInstance?.SetPlace(place);

    public void SetNormalizedProgress(float progress, bool immediate, float delay)
    {
        // Compares with the last target, not the shown value, so repeating a target neither
        // restarts the glide nor replays the reward clip.
        if (progress == _sliderValue)
            return;
        _sliderValue = progress;
        if (!immediate && Object.IsActiveInTree)
        {
            StartRoutine(ProgressRoutine(progress, delay));
            return;
        }
        slider.Value = progress;
        // Takes the clip's last pose at once, without playing it.
        if (progress == 1)
            animation.Sample(collectRewardAnimation, animation.Length(collectRewardAnimation));
    }

    IEnumerator ProgressRoutine(float progress, float delay)
    {
        yield return Wait.Seconds(delay);
        // Stops just short of the target: for 0.5, once the slider reaches 0.49. A newer target
        // also ends this loop.
        for (var speed = 0f; slider.Value < progress - 0.01f && progress == _sliderValue;)
        {
            slider.Value = Smoothing.Damp(slider.Value, progress, ref speed, sliderUpdateTime, Clock.Delta);
            yield return null;
        }
        if (progress == 1)
            animation.Play(collectRewardAnimation);
    }

    protected override void OnDisable()
    {
        // A glide cut short would otherwise leave the slider partway.
        slider.Value = _sliderValue;
        SetTrailActive(false);
    }

    public void Hide() => canvasGroup.Alpha = 0;

    public void FadeIn()
    {
        canvasGroup.Alpha = 1;
        animation.Play(fadeInAnimation);
    }

    public void Reset() => animation.Play(resetAnimation);
    public void SetTrailActive(bool active) => fillRect.IsActive = active;
}
