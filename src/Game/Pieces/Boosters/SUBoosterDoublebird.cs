/*
 * Raises Ladybird.ladyReplicates for the running level and shows one take-off over the board. The
 * base class calls SpawnBooster when the board rests. Afterwards only the figure is hidden and the
 * object stays, because OnDestroy puts the number back to 0.
 */
namespace Lirra.Game;

/// <summary>Ladybirds of this level bring others along. It stays as long as the level is played.</summary>
public sealed class SUBoosterDoublebird : SUBoosterBase
{
    /// <summary>How many come along with each.</summary>
    public int replicateCount = 1;

    /// <summary>The take-off over the board.</summary>
    public SkeletonView skeletonAnimation = null!;

    bool isLeaving;

    protected override void OnCreate() => skeletonAnimation.Object.IsActive = false;

    protected override void Step()
    {
        if (isLeaving || SessionAssistant.main.isPlaying)
            return;
        // Step may run again before the delayed destruction; the flag keeps that from being
        // ordered twice.
        isLeaving = true;
        Object.Destroy(.5f);
    }

    protected override void OnDestroy() => Ladybird.ladyReplicates = 0;

    public override void SpawnBooster()
    {
        Ladybird.ladyReplicates = replicateCount;
        StartRoutine(TakeOff());
    }

    IEnumerator TakeOff()
    {
        var figure = skeletonAnimation.Object;
        AudioAssistant.main.Shot("LadybirdTakeoff");
        figure.IsActive = true;
        figure.Position = FieldArea.main.Object.Position with { Z = 0 };
        var isOver = false;
        SpineUtils.Play(skeletonAnimation, "double", false, e =>
        {
            if (e.type == SpineEventType.Event && e.e!.Name == "bang")
                AudioAssistant.main.Shot("LadybirdTakeoff");
            // Once true it stays true, so an event after Complete can't undo it.
            isOver |= e.type == SpineEventType.Complete;
        });
        PlaySpawnEffect(figure.Position);
        while (!isOver)
            yield return null;
        figure.IsActive = false;
    }
}
