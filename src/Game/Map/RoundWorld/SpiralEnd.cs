namespace Lirra.Game;

/// <summary>Sits where a spiral's end meets its axis, and never turns.</summary>
public sealed class SpiralEnd : Component
{
    public Spiral spiral = null!;

    protected override void LateStep()
    {
        var size = MathF.Pow(spiral.shrink, (spiral.to - spiral.View) / spiral.turn);
        Object.Position = new(0, spiral.rise * (1 - size) / (1 - spiral.shrink) / Spiral.Unit, 0);
        Object.LocalScale = new(size);
    }
}
