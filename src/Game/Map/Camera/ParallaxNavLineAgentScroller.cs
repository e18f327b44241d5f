namespace Lirra.Game;

/// <summary>Slides as far as somebody has gone on a path.</summary>
public sealed class ParallaxNavLineAgentScroller : ParallaxScrollerBase
{
    public NavLineAgent? navLineAgent;

    /// <summary>Who it is, when they come into the scene later.</summary>
    public string navLineAgentObjectName = "";

    /// <summary>For each world unit of the path.</summary>
    public Vector2 velocity;

    Vector3 _offset;

    protected override void OnStart() => navLineAgent ??= GameObject.Find(navLineAgentObjectName)?.Get<NavLineAgent>();

    protected override void Step()
    {
        if (!navLineAgent.Exists())
            return;
        var offset = _offset;
        if (scrollDirection == Direction.Vertical)
            offset.Y = navLineAgent.GetCurrentDistance() * velocity.Y;
        else
            offset.X = navLineAgent.GetCurrentDistance() * velocity.X;
        if (offset == _offset)
            return;
        Scroll(offset);
        _offset = offset;
    }
}
