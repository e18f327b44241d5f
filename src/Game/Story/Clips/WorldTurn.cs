namespace Lirra.Game;

/// <summary>Turns a round world in a scene of the story. Afterwards it is as before.</summary>
public sealed class WorldTurn : TimelineClip
{
    /// <summary>0 looks at the first level, 1 at the last.</summary>
    public float start, end;

    RoundWorldController? world;
    float before;

    protected override bool IsAboutNobody => true;
    protected override bool Holds => true;

    protected override void Open()
    {
        world = Location.main?.Get<RoundWorldController>();
        before = world?.progress ?? 0;
    }

    protected override void Step() => world.OrNone()?.progress = start + (end - start) * EasingFunctions.easeInOutQuad(Share);
    protected override void Close() => world.OrNone()?.progress = before;
}
