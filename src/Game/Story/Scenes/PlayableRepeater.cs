namespace Lirra.Game;

/// <summary>Plays a stretch of a scene again and again until somebody goes on.</summary>
public sealed class PlayableRepeater : Component
{
    public Director? loopDirector;

    /// <summary>Seconds of the scene.</summary>
    public float loopTimeStart, loopTimeFinish;

    bool _repeating;

    protected override void OnEnable() => _repeating = true;

    public void Continue() => _repeating = false;

    protected override void Step()
    {
        if (_repeating && loopDirector is { IsGone: false, IsPlaying: true } && loopDirector.Time >= loopTimeFinish)
            loopDirector.Time = loopTimeStart;
    }
}
