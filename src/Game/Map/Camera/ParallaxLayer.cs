namespace Lirra.Game;

/// <summary>A part of the map's picture at its own distance. Its <see cref="BoxBounds2D"/> tells how far it moves: one as large as the map stands still in the world.</summary>
public sealed class ParallaxLayer : Component
{
    BoxBounds2D? _bounds;

    public Bounds GetBounds() => (_bounds ??= Get<BoxBounds2D>()!).bounds;

    protected override void OnDisable() => GetAbove<ParallaxController>()?.SetDirty();
}
