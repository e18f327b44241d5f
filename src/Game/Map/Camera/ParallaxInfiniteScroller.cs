namespace Lirra.Game;

/// <summary>Clouds, water: slides at its own pace.</summary>
public sealed class ParallaxInfiniteScroller : ParallaxScrollerBase
{
    /// <summary>World units a second.</summary>
    public Vector2 velocity;

    Vector3 _offset;

    protected override void Step()
    {
        _offset += new Vector3(velocity * Clock.Delta, 0);
        Scroll(_offset);
    }
}
