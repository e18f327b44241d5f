namespace Lirra.Game;

/// <summary>A figure in a window: comes in, and then does one thing after another, as it likes.</summary>
public sealed class LivelyFigure : Component
{
    public string[] startAnimations = [], idleAnimations = [];

    /// <summary>Seconds until it comes in.</summary>
    public float delay;

    protected override void OnEnable()
    {
        var figure = Get<SkeletonGraphic>()!;
        figure.State.Clear();
        figure.SetupPose();
        StartRoutine(Live(figure));
    }

    IEnumerator Live(SkeletonGraphic figure)
    {
        figure.Enabled = delay <= 0;
        yield return Wait.Seconds(delay);
        figure.Enabled = true;
        for (var next = startAnimations.GetRandom(); ; next = idleAnimations.GetRandom())
        {
            if (next != null)
                SpineUtils.Play(figure, next, isLoop: false);
            do
                yield return null;
            while (SpineUtils.IsPlaying(figure));
        }
    }
}
