namespace Lirra.Game;

/// <summary>Fills its rectangle with colour except for a soft hole that can lie on an object or glide there.</summary>
public sealed class UiSmoothHole2D : Graphic
{
    readonly Mesh mesh = new() { Name = "Hole" };
    Vector2 _position, _radius = Vector2.One;
    int _holeSegments = 8;
    float _fuzziness = 0.5f;
    Rect builtFor;
    bool isDirty = true;

    /// <summary>The hole's middle in the graphic's own units.</summary>
    [Authored]
    public Vector2 position
    {
        get => _position;
        set => Set(ref _position, value);
    }

    /// <summary>Full width and height of the clear part.</summary>
    [Authored]
    public Vector2 radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    /// <summary>Corners of the hole; 4 or more.</summary>
    [Authored]
    public int holeSegments
    {
        get => _holeSegments;
        set => Set(ref _holeSegments, value);
    }

    /// <summary>Width of the soft band around it.</summary>
    [Authored]
    public float fuzziness
    {
        get => _fuzziness;
        set => Set(ref _fuzziness, value);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        isDirty = true;
    }

    /// <summary>The darkness as triangles in the graphic's own units; white where it takes the graphic's colour.</summary>
    public Mesh Shape
    {
        get
        {
            var area = Rect;
            if (!isDirty && area == builtFor)
                return mesh;
            (isDirty, builtFor) = (false, area);
            var (positions, colors, indices) = HoleShape.Build(area, _radius, _holeSegments, _fuzziness, Color.White);
            foreach (ref var corner in positions.AsSpan(0, positions.Length - 4))
                corner += new Vector3(_position, 0);
            mesh.Set(positions, [], colors, indices);
            return mesh;
        }
    }

    protected override void Draw(Painter painter) => painter.Draw(Shape, null, Object.ToWorld, Tint);

    /// <summary>Puts the hole over an object at once.</summary>
    /// <param name="camera">that sees the object, for those of the world</param>
    public void HoleTo(GameObject target, Camera? camera)
    {
        StopRoutines();
        (position, radius) = Measure(target, camera);
    }

    public void AnimateHoleTo(string targetName, float duration)
    {
        if (GameObject.Find(targetName) is { } target)
            AnimateHoleTo(target, Camera.Main, duration);
        else
            Log.Error($"Unable to find \"SmoothHoleTarget\" for the \"{targetName}\"");
    }

    public void AnimateHoleTo(GameObject target, Camera? camera, float duration)
    {
        StopRoutines();
        StartRoutine(AnimateHoleRoutine(target, camera, duration));
    }

    public IEnumerator AnimateHoleRoutine(GameObject target, Camera? camera, float duration)
    {
        var (end, size) = Measure(target, camera);
        var (start, startRadius) = (position, radius);
        for (var t = 0f; t < 1;)
        {
            t = MathF.Min(1, t + Clock.Delta / duration);
            var e = CC.tweenfunc.sineEaseOut(t);
            position = Vector2.Lerp(start, end, e);
            radius = Vector2.Lerp(startRadius, size, e);
            yield return null;
        }
    }

    /// <summary>Where the hole lies and how large it is when it shows an object.</summary>
    (Vector2 Position, Vector2 Radius) Measure(GameObject target, Camera? camera)
    {
        var size = Vector2.Zero;
        if (target.Get<SmoothHoleTarget>() is { } marker)
        {
            size = marker.holeRadius;
            target = marker.customTarget.OrNone()?.Object ?? target;
        }
        Vector3 center;
        if (target.Box is { } box)
        {
            center = HoleShape.CenterOf(box);
            size = size == Vector2.Zero ? box.Size : size;
        }
        else
        {
            center = target.Position;
            if (camera.Exists() && Camera.Main is { } main)
                center = main.ToWorld(camera.ToScreen(target.Get<Collider>()?.Bounds.Center ?? center), Object.Position.Z);
            // A slot has no picture of its own.
            if (size == Vector2.Zero && (target.Get<Renderer>()?.Bounds ?? target.Get<Collider>()?.Bounds) is { } bounds)
                size = HoleShape.SizeOf(bounds);
        }
        var local = Object.ToLocal(center);
        return (new(local.X, local.Y), size);
    }
}
