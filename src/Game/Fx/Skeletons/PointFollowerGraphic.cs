/*
 * Puts its object on the pivot of one skeleton part in each LateStep, with optional rotation and
 * mirroring. Initialize checks the figure, and UpdateReferences turns the two names into the index
 * kept in point, where -1 means not found. LateStep repeats whichever of these has not succeeded
 * yet, otherwise it hands the part's place to Place and Flip. Once a point is found, changed names
 * take effect only through a new call of Initialize or UpdateReferences.
 */
namespace Lirra.Game;

/// <summary>Pins an interface object to a point of a figure in a window, such as a head to the cake it stands on.</summary>
public sealed class PointFollowerGraphic : Component
{
    [Authored] SkeletonGraphic? skeletonGraphic;

    public bool initializeOnAwake = true;

    /// <summary>The part that carries the point, and the joint on it that is the point; they may be the same.</summary>
    public string slotName = "", pointAttachmentName = "";

    public bool followRotation = true, followSkeletonFlip = true, followSkeletonZPosition, followLocalScale = true;

    int point = -1;
    bool skeletonTransformIsParent, valid;

    public SkeletonGraphic? SkeletonGraphic
    {
        get => skeletonGraphic;
        set
        {
            skeletonGraphic = value;
            Initialize();
        }
    }

    protected override void OnCreate()
    {
        if (initializeOnAwake)
            Initialize();
    }

    public void Initialize()
    {
        point = -1;
        valid = skeletonGraphic is { IsGone: false, IsValid: true };
        if (valid)
            UpdateReferences();
    }

    public void UpdateReferences()
    {
        // Remembered here, so moving the object to another parent needs this call again.
        skeletonTransformIsParent = skeletonGraphic!.Object == Object.Parent;
        point = -1;
        if (pointAttachmentName == "")
            return;
        var data = skeletonGraphic.Skeleton.Data;
        var (slot, found) = (data.IndexOf(slotName), data.IndexOf(pointAttachmentName));
        // The point must be the slot's part itself or its direct child; one further down is
        // refused and point stays -1.
        if (slot >= 0 && found >= 0 && (found == slot || data.Parts[found].Parent == slot))
            point = found;
    }

    protected override void LateStep()
    {
        if (!valid || !skeletonGraphic.Exists())
        {
            // This frame only prepares; following begins with the next one.
            Initialize();
            return;
        }
        if (point < 0)
        {
            UpdateReferences();
            if (point < 0)
                return;
        }
        if (Object.Box == null)
            return;
        var place = skeletonGraphic.Skeleton.PlaceOf(point);
        var at = new Vector3(Vector2.Transform(skeletonGraphic.Skeleton.Data.Parts[point].Pivot, place) * Sprite.UnitsPerWorld, 0);
        // The figure's own units run downwards.
        var turn = MathF.Atan2(-place.M12, place.M11) * (180 / MathF.PI);
        // A flip mirrors the angle at the upright axis: 30 degrees become 150.
        if (skeletonGraphic.FlipX)
            turn = 180 - turn;
        Place(at, -turn);
        if (followSkeletonFlip)
            Flip(skeletonGraphic);
    }

    void Place(Vector3 at, float turn)
    {
        // For a child of the figure, the point is already in its local space and needs no
        // conversion.
        if (skeletonTransformIsParent)
        {
            Object.LocalPosition = at with { Z = followSkeletonZPosition ? 0 : Object.LocalPosition.Z };
            if (followRotation)
                Object.Angle = turn;
            return;
        }
        var figure = skeletonGraphic!.Object;
        var world = figure.ToWorldPoint(at);
        Object.Position = world with { Z = followSkeletonZPosition ? world.Z : Object.Position.Z };
        if (!followRotation)
            return;
        // A negative determinant means that the parent mirrors, as with a scale of -1 and 1, which
        // reverses the sense of turning.
        if (Object.Parent?.ToWorld is { } above && above.M11 * above.M22 - above.M12 * above.M21 < 0)
            turn = -turn;
        Object.Rotation = figure.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(turn));
    }

    void Flip(SkeletonGraphic figure)
    {
        // Abs removes the sign left by the last frame, so the flip is set and not toggled. Without
        // followLocalScale the object's own size is replaced by 1.
        var size = followLocalScale ? Vector3.Abs(Object.LocalScale) : Vector3.One;
        Object.LocalScale = size * new Vector3(figure.FlipX ? -1 : 1, figure.FlipY ? -1 : 1, 1);
    }
}
