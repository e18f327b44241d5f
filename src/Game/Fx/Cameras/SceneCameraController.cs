/*
 * Orbits, pans and zooms a camera around a target object. OnEnable makes sure of a target and
 * takes the starting distance and angles from where the camera stands. LateStep then reads the
 * mouse, changes the angles, the target or the desired distance, and finally places the camera
 * back from the target along its view. Because the position is worked out anew each time, moving
 * the target moves the camera too.
 */
namespace Lirra.Game;

/// <summary>Looks at a scene from all sides with the mouse: the right button turns, the middle one moves, the wheel goes nearer.</summary>
public sealed class SceneCameraController : Component
{
    /// <summary>None: what lies before the camera.</summary>
    public GameObject? target;

    public Vector3 targetOffset;
    public float distance = 5, maxDistance = 20, minDistance = 0.6f;

    /// <summary>Degrees a pointer's step.</summary>
    public float xSpeed = 200, ySpeed = 200;

    public int yMinLimit = -80, yMaxLimit = 80, zoomRate = 40;
    public float panSpeed = 0.3f, zoomDampening = 5;

    float xDeg, yDeg, currentDistance, desiredDistance;
    Quaternion rotation;

    protected override void OnEnable()
    {
        if (!target.Exists())
            target = new("Cam Target") { Position = Object.Position + Forward(Object.Rotation) * distance };
        // Replaces the configured distance, which up to here only served to place a new target.
        distance = currentDistance = desiredDistance = Vector3.Distance(Object.Position, target.Position);
        rotation = Object.Rotation;
        xDeg = AngleBetween(Vector3.UnitX, Vector3.Transform(Vector3.UnitX, rotation));
        yDeg = AngleBetween(Vector3.UnitY, Vector3.Transform(Vector3.UnitY, rotation));
    }

    protected override void LateStep()
    {
        // A mouse counts its way in twentieths of a pixel.
        var motion = Pointer.Delta / 20;
        // Tested first, since the plain middle button further down would otherwise pan.
        if (Pointer.ButtonIsDown(PointerButton.Middle) && Keyboard.IsDown(Key.Alt) && Keyboard.IsDown(Key.Control))
            desiredDistance -= MathF.Abs(desiredDistance) * motion.Y * Clock.Delta * zoomRate * 0.125f;
        else if (Pointer.ButtonIsDown(PointerButton.Secondary))
            Orbit(motion);
        else if (Pointer.ButtonIsDown(PointerButton.Middle))
            Pan(motion);
        // Steps grow with the distance: at 5 away, a wheel step of 1 in 0.02 seconds at rate 40
        // asks for 4 less.
        desiredDistance = Math.Clamp(desiredDistance - Pointer.Wheel.Y * Clock.Delta * zoomRate * MathF.Abs(desiredDistance), minDistance, maxDistance);
        // Min keeps a long frame from going past the desired distance.
        currentDistance = float.Lerp(currentDistance, desiredDistance, MathF.Min(1, Clock.Delta * zoomDampening));
        Object.Position = target!.Position - (Forward(rotation) * currentDistance + targetOffset);
    }

    void Orbit(Vector2 motion)
    {
        xDeg += motion.X * xSpeed * 0.02f;
        yDeg = ClampAngle(yDeg - motion.Y * ySpeed * 0.02f, yMinLimit, yMaxLimit);
        // Covers only part of the way to the wanted angles, and only while the button is held; the
        // rest waits in xDeg and yDeg for the next drag.
        rotation = Quaternion.Slerp(Object.Rotation, Angles.ToRotation(new(yDeg, xDeg, 0)), MathF.Min(1, Clock.Delta * zoomDampening));
        Object.Rotation = rotation;
    }

    void Pan(Vector2 motion)
    {
        target!.Rotation = Object.Rotation;
        // Moves against the mouse along the camera's own right and up axes, so the scene seems to
        // be dragged along.
        target.Position -= Vector3.Transform(new(motion * panSpeed, 0), Object.Rotation);
    }

    /// <summary>
    /// Takes off a single turn before clamping: -400 becomes -40, but 800 only 440.
    /// </summary>
    public static float ClampAngle(float angle, float min, float max)
        => Math.Clamp(angle < -360 ? angle + 360 : angle > 360 ? angle - 360 : angle, min, max);

    static Vector3 Forward(Quaternion rotation) => Vector3.Transform(Vector3.UnitZ, rotation);

    /// <summary>
    /// Expects unit vectors. Rounding can push their dot product just past 1, where Acos would give
    /// NaN.
    /// </summary>
    static float AngleBetween(Vector3 a, Vector3 b) => float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(a, b), -1, 1)));
}
