namespace Lirra.Game;

/// <summary>A small bubble that runs along the edge of a larger one, on the side of whoever talks.</summary>
public sealed class MoveAlongRectangleUI : Component
{
    /// <summary>Units from the goal within which it is there at once, and units a second by which it else comes nearer.</summary>
    public float threshold = 20, thresholdDelta = 20;

    public Box objectToMoveAlong = null!;

    /// <summary>How far outside the edge, in the larger one's units.</summary>
    public float extent;

    /// <param name="dir">to the talker, in pixels</param>
    /// <param name="actualObjectSize">of the larger one, in pixels</param>
    public void Evaluate(Vector2 dir, Vector2 actualObjectSize)
    {
        if (Camera.Main is not { } camera || dir == Vector2.Zero)
            return;
        var outside = extent * actualObjectSize.X / MathF.Max(1, objectToMoveAlong.Rect.Width);
        var half = actualObjectSize / 2 + new Vector2(outside);
        var middle = camera.ToScreen(objectToMoveAlong.Object.Position) + new Vector2(0, actualObjectSize.Y / 2);
        // Where the ray to the talker leaves the larger one.
        var reach = MathF.Min(half.X / MathF.Max(1e-4f, MathF.Abs(dir.X)), half.Y / MathF.Max(1e-4f, MathF.Abs(dir.Y)));
        var goal = camera.ToWorld(middle + dir * reach, Object.Position.Z);
        var way = goal - Object.Position;
        var unit = Object.WorldScale.X;
        var most = thresholdDelta * unit * Clock.Delta;
        Object.Position = way.Length() > threshold * unit ? Object.Position + way * MathF.Min(1, most / way.Length()) : goal;
        Object.LocalPosition = Object.LocalPosition with { Z = 0 };
    }
}
