/*
 * Moves one creature over the picture, frame by frame, from beyond one side until it has left the
 * view again. The group first hands it the screen size and the water boundary, then calls
 * Initialize, which places it by both, and then StartMovement. SwimRoutine advances it along its
 * direction, while TurnRoutine changes that direction after a tap or when the creature rises too
 * near to the surface. Height is kept relative to the surface, so the creature follows the water
 * when the boundary moves. However it ends, OnDestroy reports it through onDestroyObject.
 */
namespace Lirra.Game;

/// <summary>A creature that swims or flies across the picture, keeps away from the water's surface, and answers a tap.</summary>
public sealed class DynamicObject : Component, ITouch
{
    public enum DynamicObjectType { CorgiOnWater = 0, CorgiUnderWater = 1 }

    public enum MovementType { ConstSpeed = 0, Aceleration = 1 }

    /// <summary>
    /// Seconds to fade out, then the widest turn from level and the least change of heading, both
    /// in degrees.
    /// </summary>
    const float FadeTime = .5f, MostTurn = 70, LeastTurn = 20;

    public DynamicObjectType objectType;

    /// <summary>Looped.</summary>
    public string animationName = "";

    public MovementType movementType;

    /// <summary>Units a second for a creature of size 1.</summary>
    [ShowWhen(nameof(movementType), ShowWhenAttribute.Condition.Equals, MovementType.ConstSpeed)] public float speed = 1;

    [ShowWhen(nameof(movementType), ShowWhenAttribute.Condition.Equals, MovementType.Aceleration)] public float speedLimit = 1;

    /// <summary>With strokes: the events of its animation between which it gains speed, and how much.</summary>
    [ShowWhen(nameof(movementType), ShowWhenAttribute.Condition.Equals, MovementType.Aceleration)] public string eventNameForAceleration = "", eventNameForDeceleration = "";
    [ShowWhen(nameof(movementType), ShowWhenAttribute.Condition.Equals, MovementType.Aceleration)] public float aceleration, deceleration;

    /// <summary>Degrees a second.</summary>
    public float speedRotation = 90;

    public string sortingLayerName = "Background";
    public int orderInLayer;

    /// <summary>
    /// Empty by default, so OnDestroy can call it unasked; the generator puts the removal from its
    /// own list here.
    /// </summary>
    [NotAuthored] public Action<DynamicObject> onDestroyObject = static _ => { };
    [NotAuthored] public float scale = 1;

    SkeletonView skeletonAnimation = null!;
    DynamicObjectsGroup.ObjectArea objectArea;
    Vector2 worldScreenSize;
    Routine? turning;
    /// <summary>
    /// Direction is in degrees: 0 is right, 180 is left, and a positive sine is up. RelativeY is
    /// the height above the surface, waterDepth the height of the surface above the lower edge.
    /// </summary>
    float relativeY, waterDepth, direction, currentSpeed, currentAceleration;
    /// <summary>
    /// Rotation is true during any turn, correctionDirection only while it straightens at the
    /// surface, and isVisible from the first frame in view onwards.
    /// </summary>
    bool forwardDirection, rotation, correctionDirection, isVisible;

    /// <summary>How near to the surface it straightens.</summary>
    float Margin => movementType == MovementType.Aceleration ? speedLimit : speed;

    bool IsNearSurface => MathF.Abs(relativeY) < Margin;

    protected override void OnCreate()
    {
        skeletonAnimation = Object.GetBelow<SkeletonView>()!;
        skeletonAnimation.Skeleton.State.Event += ChangeAceleration;
    }

    protected override void OnDestroy() => onDestroyObject(this);

    /// <summary>
    /// The acceleration set here stays in force until the other event comes, so the speed follows
    /// the strokes of the animation.
    /// </summary>
    void ChangeAceleration(TrackEntry entry, SkeletonEvent told)
    {
        // Events of other animations must not change the speed.
        if (entry.Name != animationName)
            return;
        if (told.Name == eventNameForAceleration)
            currentAceleration = aceleration;
        else if (told.Name == eventNameForDeceleration)
            currentAceleration = -deceleration;
    }

    /// <param name="relativeY">height above the surface</param>
    /// <param name="forward">to the right</param>
    public void Initialize(DynamicObjectsGroup.ObjectArea objectArea, float scale, float relativeY, bool forward)
    {
        (this.objectArea, this.scale, this.relativeY, forwardDirection) = (objectArea, scale, relativeY, forward);
        skeletonAnimation.Skeleton.State.Set(0, animationName, true);
        skeletonAnimation.SortingLayer = sortingLayerName;
        // Larger creatures get a higher order: size 1.5 adds 50, size 0.5 takes 50 off.
        skeletonAnimation.Order = orderInLayer + (int)((scale - 1) * 100);
        skeletonAnimation.FlipX = !forward;
        Object.LocalScale *= scale;
        direction = forward ? 0 : 180;
        // Far enough out to start unseen: with a picture 10 wide and a creature 2 wide it starts
        // at x = -7 or 7.
        var outside = worldScreenSize.X / 2 + skeletonAnimation.Bounds.Size.X;
        // Zero is the middle of the picture. With height 10, boundary .4 and relativeY -2 this
        // gives 4 - 2 - 5 = -3, the same as OnWaterBoundaryChanged works out.
        Object.LocalPosition = new(forward ? -outside : outside, waterDepth + relativeY - worldScreenSize.Y / 2, 1);
        // With strokes it rests until the first acceleration event.
        currentSpeed = movementType == MovementType.ConstSpeed ? speed : 0;
    }

    public void StartMovement() => StartRoutine(SwimRoutine());

    IEnumerator SwimRoutine()
    {
        while (true)
        {
            // The lower bound keeps a long deceleration from driving it backwards.
            if (movementType == MovementType.Aceleration)
                currentSpeed = Math.Clamp(currentSpeed + currentAceleration * Clock.Delta, 0, speedLimit * scale);
            var step = scale * currentSpeed * Clock.Delta;
            var (sin, cos) = MathF.SinCos(direction * (MathF.PI / 180));
            // Kept in step with the position, or the distance to the surface would be wrong and
            // the next boundary change would make it jump.
            relativeY += step * sin;
            Object.LocalPosition += new Vector3(cos, sin, 0) * step;
            if (objectArea is DynamicObjectsGroup.ObjectArea.Water or DynamicObjectsGroup.ObjectArea.Air && !correctionDirection && IsNearSurface)
                Straighten();
            LookWhetherGone();
            yield return null;
        }
    }

    /// <summary>Once it has been in the picture and has left it, it is gone.</summary>
    void LookWhetherGone()
    {
        // It starts outside the picture, so being outside counts as gone only after isVisible has
        // been set. Without a main camera it counts as outside.
        var isInside = Camera.Main is { } camera && camera.Sees(skeletonAnimation.Bounds);
        if (isVisible && !isInside)
            Object.Destroy();
        isVisible |= isInside;
    }

    void Straighten()
    {
        var level = forwardDirection ? 0 : 180;
        // A heading above 0 to the right, or below 180 to the left, rises. One that is level or
        // sinks is left alone.
        if (forwardDirection ? direction <= level : direction >= level)
            return;
        TurnTo(level);
        correctionDirection = true;
    }

    void TurnTo(float angle)
    {
        // Straightening may interrupt a turn begun by a tap; two turns at once would pull the
        // direction both ways.
        turning?.Stop();
        turning = StartRoutine(TurnRoutine(angle));
    }

    IEnumerator TurnRoutine(float angle)
    {
        rotation = true;
        while (direction != angle)
        {
            // The last step covers just the remainder, so direction meets the angle and the exact
            // comparison ends the loop.
            direction += Math.Clamp(angle - direction, -speedRotation * Clock.Delta, speedRotation * Clock.Delta);
            // The picture is already mirrored for the way left, so only the tilt from level is
            // applied: 210 becomes 30.
            Object.Angle = direction <= 90 ? direction : direction - 180;
            yield return null;
        }
        rotation = correctionDirection = false;
    }

    /// <summary>Somewhere else, but never up through the surface.</summary>
    public void Rotate()
    {
        // A tap can't break off a running turn, and so can't undo the straightening at the
        // surface.
        if (rotation)
            return;
        var (from, to) = (-MostTurn, MostTurn);
        // Near the surface only sinking headings remain: -70 to 0 to the right, 180 to 250 to the
        // left.
        if (IsNearSurface)
            (from, to) = forwardDirection ? (-MostTurn, 0f) : (0f, MostTurn);
        float next;
        // Repeats until the heading changes by more than 20 degrees. It can always succeed, as the
        // range is at least 70 wide and the refused band at most 40.
        do
            next = (forwardDirection ? 0 : 180) + Dice.Range(from, to);
        while (MathF.Abs(next - direction) <= LeastTurn);
        TurnTo(next);
    }

    public void OnTouch()
    {
        if (objectType == DynamicObjectType.CorgiOnWater)
        {
            AudioAssistant.main.Shot(Dice.Value > .5f ? "CoffeeCorgiCrush" : "CoffeeCorgiGrow");
            return;
        }
        AudioAssistant.main.Shot("TapOnTeardrop");
        Rotate();
    }

    public void OnWaterBoundaryChanged(float boundary)
    {
        // Needs the screen size, so OnWorldScreenSizeUpdated must have come before.
        waterDepth = worldScreenSize.Y * boundary;
        Object.LocalPosition = Object.LocalPosition with { Y = (boundary - .5f) * worldScreenSize.Y + relativeY };
    }

    public void OnWorldScreenSizeUpdated(Vector2 size) => worldScreenSize = size;

    public void HideAndDestroy()
    {
        if (Object.IsActiveInTree)
            StartRoutine(FadeRoutine());
    }

    IEnumerator FadeRoutine()
    {
        for (var t = 0f; t < 1;)
        {
            // The last frame may carry t past 1, hence the lower bound on the alpha.
            t += Clock.Delta / FadeTime;
            skeletonAnimation.Color = skeletonAnimation.Color.WithAlpha(MathF.Max(0, 1 - t));
            yield return null;
        }
        Object.Destroy();
    }
}
