/*
 * Picks one random animation at each enabling and keeps to it, looking every frame whether it
 * still plays and starting it again, unlooped, when it doesn't.
 */
namespace Lirra.Game;

/// <summary>A lot's picture that moves: one of its animations, again and again.</summary>
public sealed class LotIcon : Component
{
    public SkeletonGraphic? skeletonGraphic;
    public string[] startingAnimations = [];

    protected override void OnEnable() => StartRoutine(AnimationRoutine());

    IEnumerator AnimationRoutine()
    {
        // Without a skeleton or a name to pick from, the routine ends here.
        if (!skeletonGraphic.Exists() || startingAnimations.Length == 0)
            yield break;
        var animation = startingAnimations.GetRandom()!;
        while (true)
        {
            if (!SpineUtils.IsPlaying(skeletonGraphic, animation))
                SpineUtils.Play(skeletonGraphic, animation, isLoop: false);
            yield return null;
        }
    }
}
