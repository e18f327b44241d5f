/*
 * Draws the darkness as one mesh and keeps it current in two ways. A changed radius, softness,
 * colour, segment count or camera setting only marks it dirty, and the next Step builds a new mesh
 * with HoleShape. A moved hole, or a new plane size found in LateStep, just rewrites the vertices.
 * Both ways rest on _vertices, the points as built around the middle, to a copy of which
 * UpdatePosition adds the offset. OnEnable has to run first, as it finds or adds the renderer and
 * settles whether a box or a camera gives the plane's size.
 */
namespace Lirra.Game;

/// <summary>Darkens a camera's view, or its own rectangle, except for a soft hole that can glide from one object to another.</summary>
public sealed class SmoothHole2D : Component
{
    Camera? _mainCamera;
    float _planeDistance = 10, _fuzziness = 0.5f;
    int _holeSegments = 8;
    /// <summary>
    /// _screenSize is the plane size that LateStep compares with, in the units of
    /// GetPlaneDimensions and not in pixels.
    /// </summary>
    Vector2 _position, _radius = Vector2.One, _screenSize;
    Color _color = Color.Black;
    MeshView? _renderer;
    Box? _rectTransform;
    bool _dirty = true;

    /// <summary>Corners without the hole's offset.</summary>
    Vector3[]? _vertices;

    public MeshView? renderer => _renderer ??= Get<MeshView>();

    /// <summary>Whose view is darkened; the main one by default.</summary>
    [Authored]
    public Camera? mainCamera
    {
        get => _mainCamera;
        set => Set(ref _mainCamera, value);
    }

    /// <summary>World units from the camera.</summary>
    [Authored]
    public float planeDistance
    {
        get => _planeDistance;
        set => Set(ref _planeDistance, value);
    }

    /// <summary>Corners of the hole; 4 or more.</summary>
    [Authored]
    public int holeSegments
    {
        get => _holeSegments;
        set => Set(ref _holeSegments, value);
    }

    /// <summary>The hole's middle in the object's own units.</summary>
    [Authored]
    public Vector2 position
    {
        get => _position;
        set
        {
            if (_position == value)
                return;
            _position = value;
            // With a mesh in place the rings move at once and nothing is rebuilt. Without one the
            // offset waits for Step, as UpdateMesh ends in UpdatePosition.
            if (renderer?.Mesh != null)
                UpdatePosition();
            else
                _dirty = true;
        }
    }

    /// <summary>Full width and height of the clear part.</summary>
    [Authored]
    public Vector2 radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    /// <summary>Width of the soft band around it.</summary>
    [Authored]
    public float fuzziness
    {
        get => _fuzziness;
        set => Set(ref _fuzziness, value);
    }

    [Authored]
    public Color color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    /// <summary>
    /// Kept by the renderer alone: without one, a value set here is dropped and reading gives an
    /// empty string.
    /// </summary>
    public string sortingLayerName
    {
        get => renderer?.SortingLayer.Name ?? "";
        set
        {
            if (renderer != null)
                renderer.SortingLayer = value;
        }
    }

    public int sortingOrder
    {
        get => renderer?.Order ?? 0;
        set
        {
            if (renderer != null)
                renderer.Order = value;
        }
    }

    /// <summary>
    /// Equal values are dropped, so a glide that leaves the radius as it is does not cause a
    /// rebuild in every frame.
    /// </summary>
    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _dirty = true;
    }

    public void SetDirty() => _dirty = true;

    public bool HasRectTransform() => Object.Box != null;

    protected override void OnEnable()
    {
        _renderer = Get<MeshView>() ?? Object.Add<MeshView>();
        _rectTransform = Object.Box;
        if (!_mainCamera.Exists())
            _mainCamera = Camera.Main;
        // Taken here so that the first LateStep finds a change only if the size has really changed
        // since.
        _screenSize = GetPlaneDimensions();
        _dirty = true;
    }

    /// <summary>Width and height of what is darkened. Keeps the object in the middle of the camera's view.</summary>
    public Vector2 GetPlaneDimensions()
    {
        // A box takes precedence: camera and distance then play no part, and the object is not
        // moved.
        if (_rectTransform.Exists())
            return _rectTransform.Size;
        if (!_mainCamera.Exists())
            return default;
        var at = _mainCamera.Object.Position;
        Object.Position = new(at.X, at.Y, _planeDistance);
        // Orthographic size is half the height, so 5 gives 10. In perspective, 60 degrees at
        // distance 10 give 10 * tan(30°) * 2, about 11.55.
        var height = _mainCamera.Orthographic ? _mainCamera.Size * 2
            : _planeDistance * MathF.Tan(_mainCamera.FieldOfView * 0.5f * 0.017453292f) * 2;
        return new(height * _mainCamera.Aspect, height);
    }

    static Rect Centered(Vector2 size) => new(-size / 2, size);

    public void UpdateMesh()
    {
        var size = GetPlaneDimensions();
        // A zero size means that there is neither box nor camera to measure, or that the plane is
        // empty; any earlier mesh then stays.
        if (size == Vector2.Zero || renderer == null)
            return;
        var (positions, colors, indices) = HoleShape.Build(Centered(size), _radius, _holeSegments, _fuzziness, _color);
        _vertices = positions;
        var mesh = new Mesh();
        mesh.Set(positions, [], colors, indices);
        renderer.Mesh = mesh;
        UpdatePosition();
    }

    /// <summary>Moves the rings and leaves the corners.</summary>
    public void UpdatePosition()
    {
        if (_vertices == null || renderer?.Mesh is not { } mesh)
            return;
        // The offset goes into a copy; added to _vertices itself, it would pile up with each call.
        var moved = (Vector3[])_vertices.Clone();
        // The last four points are the plane's corners and stay put. With 8 segments there are 20
        // points, of which the first 16 move.
        foreach (ref var corner in moved.AsSpan(0, moved.Length - 4))
            corner += new Vector3(_position, 0);
        mesh.SetPositions(moved);
    }

    public void UpdatePlaneDimensions()
    {
        if (_vertices == null)
            return;
        // Only the corners are rewritten, in _vertices, so that later moves keep them. The rings
        // retain the size from the last build.
        HoleShape.SetCorners(_vertices, Centered(GetPlaneDimensions()));
        UpdatePosition();
    }

    public void OnScreenSizeChanged() => UpdatePlaneDimensions();

    protected override void Step()
    {
        if (!_dirty)
            return;
        UpdateMesh();
        _dirty = false;
    }

    protected override void LateStep()
    {
        // Asked in every frame also for its side effect, which keeps the object centred on a
        // moving camera even when the size is unchanged.
        var size = GetPlaneDimensions();
        if (size == _screenSize)
            return;
        OnScreenSizeChanged();
        _screenSize = size;
    }

    /// <summary>Lets the hole glide over an object, by its name.</summary>
    public void AnimateHoleTo(string targetName, float duration)
    {
        if (GameObject.Find(targetName) is { } target)
            AnimateHoleTo(target, duration);
        else
            Log.Error($"Unable to find \"SmoothHoleTarget\" for the \"{targetName}\"");
    }

    public void AnimateHoleTo(GameObject target, float duration) => StartRoutine(AnimateHoleRoutine(target, duration));

    public IEnumerator AnimateHoleRoutine(GameObject target, float duration)
    {
        // Zero stands for not yet known: the marker's size comes first, then the box's, then the
        // sprite's. If none gives one, the hole shrinks to nothing.
        var size = Vector2.Zero;
        if (target.Get<SmoothHoleTarget>() is { } marker)
        {
            size = marker.holeRadius;
            // The target is replaced only after the marker has been read, as the marker sits on
            // the first object.
            target = marker.customTarget.OrNone()?.Object ?? target;
        }
        var center = target.Position;
        if (target.Box is { } box)
        {
            center = HoleShape.CenterOf(box);
            size = size == Vector2.Zero ? box.Size : size;
        }
        else if (size == Vector2.Zero && target.Get<SpriteView>() is { } picture)
            size = HoleShape.SizeOf(picture);
        // Worked out once, so the hole heads for where the target was at the start, even if that
        // moves on.
        var local = Object.ToLocal(center);
        var (start, end, startRadius) = (position, new Vector2(local.X, local.Y), radius);
        for (var t = 0f; t < 1;)
        {
            // With a duration of 0.75 and frames of 0.5, t becomes 0.67 and then 1.33, which is
            // capped to 1 so that the glide ends exactly on the target.
            t += Clock.Delta / duration;
            position = Vector2.Lerp(start, end, MathF.Min(1, t));
            radius = Vector2.Lerp(startRadius, size, MathF.Min(1, t));
            yield return null;
        }
    }
}
