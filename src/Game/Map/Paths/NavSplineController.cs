namespace Lirra.Game;

/// <summary>Moves its object along a flight path.</summary>
public sealed class NavSplineController : NavPathController
{
    public NavSplinePath? navSplinePath;
    public float turnSpeed = 1;

    /// <summary>Degrees from the object's top to its front.</summary>
    public float angleOffset;

    protected override NavPath? Way => navSplinePath;

    public Vector3 EvaluatePosition(float pos) => navSplinePath!.EvaluatePosition(pos);

    protected override void Turn(Vector3 way)
    {
        var angle = Angles.Of(way.Y, -way.X) + angleOffset;
        Object.LocalRotation = Quaternion.Slerp(Object.LocalRotation, Angles.ToRotation(new(0, 0, angle)), Math.Clamp(Clock.Delta * turnSpeed, 0, 1));
    }
}
