/*
 * Moves each layer together with a copy that lies one layer length further along the scroll
 * direction, wrapping the offset at that length. Initialize makes the copies and speed shares once
 * and must run before Scroll, to which subclasses pass the total offset, not a step.
 */
namespace Lirra.Game;

/// <summary>Layers that slide past without end: each is followed by a copy of itself. The largest is the fastest.</summary>
public abstract class ParallaxScrollerBase : Component
{
    public enum Direction { Horizontal = 0, Vertical = 1 }

    public ParallaxLayer[] layers = [];
    public Direction scrollDirection;

    GameObject[]? _duplicates;
    /// <summary>
    /// Indexed like layers and _duplicates, so layers must keep its number and order after
    /// Initialize.
    /// </summary>
    Vector2[] _parallaxCoefficients = [];

    protected override void OnCreate() => Initialize();

    public void Initialize()
    {
        if (_duplicates != null)
            return;
        _duplicates = [.. layers.Select(layer => layer.Object.Copy(layer.Object.Parent))];
        var largest = FindMaxLayersBounds();
        _parallaxCoefficients = [.. layers.Select(layer => SizeOf(layer) / largest)];
    }

    public Vector2 FindMaxLayersBounds() => layers.Aggregate(Vector2.Zero, static (largest, layer) => Vector2.Max(largest, SizeOf(layer)));

    public void Scroll(Vector3 scrollOffset)
    {
        for (var i = 0; i < layers.Length; i++)
        {
            var (size, share) = (SizeOf(layers[i]), _parallaxCoefficients[i]);
            // A layer 20 wide beside one of 40 has share 0.5: offset 50 gives 25, wrapped to 5,
            // and its copy stands at 25. Negative offsets wrap to negative places.
            var place = new Vector3(Wrap(scrollOffset.X * share.X, size.X), Wrap(scrollOffset.Y * share.Y, size.Y), scrollOffset.Z);
            layers[i].Object.LocalPosition = place;
            _duplicates![i].LocalPosition = place + (scrollDirection == Direction.Horizontal ? new Vector3(size.X, 0, 0) : new(0, size.Y, 0));
        }
    }

    static Vector2 SizeOf(ParallaxLayer layer) => layer.GetBounds().Size is var size ? new(size.X, size.Y) : default;

    /// <summary>Never a whole length away, on the side to which it goes.</summary>
    static float Wrap(float offset, float length) => offset % length;
}
