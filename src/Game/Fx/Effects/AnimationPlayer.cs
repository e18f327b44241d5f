namespace Lirra.Game;

/// <summary>Plays a clip again and again, with a pause between.</summary>
public sealed class AnimationPlayer : Component
{
    public ClipPlayer? anim;
    [AnimationsList(nameof(anim))] public string animationName = "";

    /// <summary>Seconds from the end to the next start.</summary>
    public float delay = 5;

    protected override void OnEnable() => StartRoutine(PlayRoutine());

    IEnumerator PlayRoutine()
    {
        var player = anim.OrNone() ?? Get<ClipPlayer>();
        while (player.Exists())
        {
            player.Play(animationName);
            while (player.Exists() && player.IsPlayingClip(animationName))
                yield return null;
            yield return Wait.Seconds(delay);
        }
    }
}
