namespace Lirra.Game;

/// <summary>
/// The camera of a world that turns, or round which the camera turns. One number says how far the journey has come; the player
/// pushes it by dragging sideways.
/// </summary>
public sealed partial class RoundWorldController : IWorldController
{
    const float Degree = MathF.PI / 180;

    public Camera? mainCamera;

    /// <summary>What is turned or gone round; a world that draws itself by <see cref="GetAngleRad"/> needs none.</summary>
    public GameObject? target;

    /// <summary>Degrees, for the cut between two slices.</summary>
    public float splitterOffset, splitPaddings;

    public bool moveCameraAround;

    /// <summary>The middle of the camera's way round, or the place before which it stands.</summary>
    public Vector3 cameraOffset;

    public float cameraDistance = 1;

    /// <summary>Degrees at the start of the journey and at its end.</summary>
    public float startAngle, finishAngle;

    /// <summary>0 at the start, 1 at the end; the player may push it a little further.</summary>
    public float progress;

    /// <summary>Progress for a finger's way of an inch.</summary>
    public float scrollMultiplier = 1;

    /// <summary>Share of a push that is left beyond the ends.</summary>
    public float elastic;

    /// <summary>Progress a step that a glide loses in a second.</summary>
    public float friction = 0.1f;

    /// <summary>Half the height of the view, in world units.</summary>
    public float landscapeCameraSize = 6, portraitCameraSize = 6;

    /// <summary>From the first turn to the last.</summary>
    [NotAuthored] public HatSlice[] HatSlices = [];

    float _lastProgress = float.NaN;

    /// <summary>Where a scene looks; without one a close-up is of the heroine.</summary>
    Vector2? _gaze;

    public float Span => (finishAngle - startAngle) * Degree;

    public float GetAngleRad() => startAngle * Degree + Span * progress;

    protected override void OnCreate()
    {
        HatSlices = [.. Object.GetAllBelow<HatSlice>(inactive: true)];
        for (var i = 0; i < HatSlices.Length; i++)
            HatSlices[i].Number = i;
    }

    protected override void OnDisable() => (_drag, _showingTarget) = (false, false);

    protected override void LateStep()
    {
        ReadInput();
        PlaceCamera();
        if (progress == _lastProgress)
            return;
        _lastProgress = progress;
        HatSlice.UpdateAll(HatSlices, GetAngleRad() - startAngle * Degree, splitterOffset * Degree, splitPaddings * Degree);
    }

    void PlaceCamera()
    {
        if (mainCamera == null)
            return;
        mainCamera.Size = FindCameraSize() / ReferenceZoom;
        var angle = GetAngleRad();
        if (!moveCameraAround)
        {
            mainCamera.Object.Position = FindPlace() - new Vector3(0, 0, cameraDistance);
            target.OrNone()?.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle);
            return;
        }
        var (sin, cos) = MathF.SinCos(angle);
        var place = cameraOffset + new Vector3(cos, 0, sin) * cameraDistance;
        var look = (target.OrNone()?.Position ?? cameraOffset) - place;
        mainCamera.Object.Position = place;
        mainCamera.Object.Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(look.X, look.Z), -MathF.Atan2(look.Y, new Vector2(look.X, look.Z).Length()), 0);
    }

    public override float FindCameraSize() => Screen.IsLandscape ? landscapeCameraSize : portraitCameraSize;

    Vector3 FindPlace()
    {
        if (ReferenceZoom > 1)
            return ConstraintPosition(_gaze is { } gaze ? new(gaze, 0) : PlayerController.main?.Get<HatPlayer>()?.CloseUp ?? cameraOffset);
        _gaze = null;
        return cameraOffset;
    }

    public override float HeightOf(Collider collider) => base.HeightOf(collider) * (collider.Get<HatPlayer>()?.Grown ?? 1);

    public override void Look(Vector2 place) => _gaze = place;

    /// <summary>A closer view shows a part of the usual one, or looks up into the sky.</summary>
    public override Vector3 ConstraintPosition(Vector3 position)
    {
        var size = FindCameraSize();
        var room = new Vector3(size * Screen.Aspect, size, 0) * (1 - 1 / ReferenceZoom);
        return Vector3.Clamp(position, cameraOffset - room, cameraOffset + room with { Y = 2 * room.Y });
    }
}
