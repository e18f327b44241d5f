namespace Lirra.Game;

/// <summary>
/// A way through points given in the object's own frame. A position on it is a number: waypoint k lies at k. A distance is
/// measured along it from its start, in world units. Both are kept within the path.
/// </summary>
public abstract class NavPath : Component
{
    const float Nothing = 1e-4f;

    /// <summary>Samples from one waypoint to the next, from which distances are measured.</summary>
    public int resolution = 20;

    float[]? _posToDistance, _distanceToPos;
    int _cachedSampleSteps;
    float _pathLength, _cachedPosStepSize, _cachedDistanceStepSize;

    protected abstract int PointCount { get; }

    public float MinPos => 0;
    public float MaxPos => PointCount > 1 ? PointCount - 1 : 0;

    /// <summary>The point in the world at a position.</summary>
    public abstract Vector3 EvaluatePosition(float pos);

    public float PathLength
    {
        get
        {
            if (resolution < 1)
                return 0;
            if (!DistanceCacheIsValid())
                ResamplePath(resolution);
            return _pathLength;
        }
    }

    public float NormalizePos(float pos) => Math.Clamp(pos, 0, MaxPos);

    public float NormalizePathDistance(float distance) => PathLength is var length && length < 1e-5f ? 0 : Math.Clamp(distance, 0, length);

    public float GetPathPositionFromDistance(float distance) => resolution < 1 || PathLength < Nothing ? 0
        : Between(_distanceToPos!, NormalizePathDistance(distance) / _cachedDistanceStepSize, MaxPos);

    public float GetPathDistanceFromPosition(float pos) => resolution < 1 || PathLength < Nothing ? 0
        : Between(_posToDistance!, NormalizePos(pos) / _cachedPosStepSize, _pathLength);

    static float Between(float[] table, float at, float end)
    {
        var i = (int)at;
        return i < table.Length - 1 ? table[i] + (table[i + 1] - table[i]) * (at - i) : end;
    }

    public bool DistanceCacheIsValid()
        => MaxPos == 0 || _distanceToPos != null && _posToDistance != null && _cachedSampleSteps > 0 && _cachedSampleSteps == resolution;

    /// <summary>Whoever moves waypoints calls this; the path doesn't look.</summary>
    public void InvalidateDistanceCache()
    {
        _posToDistance = _distanceToPos = null;
        _cachedSampleSteps = 0;
        _pathLength = 0;
    }

    public void ResamplePath(int stepsPerSegment)
    {
        InvalidateDistanceCache();
        _cachedPosStepSize = 1f / Math.Max(1, stepsPerSegment);
        _cachedSampleSteps = stepsPerSegment;
        var n = (int)MathF.Round(MaxPos / _cachedPosStepSize);
        var distances = _posToDistance = new float[n + 1];
        var positions = _distanceToPos = new float[n + 1];
        if (n == 0)
            return;
        var last = EvaluatePosition(0);
        var pos = 0f;
        for (var k = 1; k <= n; k++)
        {
            var next = EvaluatePosition(pos += _cachedPosStepSize);
            distances[k] = _pathLength += Vector3.Distance(last, next);
            last = next;
        }
        _cachedDistanceStepSize = _pathLength / n;
        var distance = 0f;
        for (int j = 1, i = 1; j <= n; j++)
        {
            distance += _cachedDistanceStepSize;
            while (i < n && distances[i] < distance)
                i++;
            var stretch = distances[i] - distances[i - 1];
            positions[j] = _cachedPosStepSize * (i - 1 + (stretch > 0 ? (distance - distances[i - 1]) / stretch : 1));
        }
    }

    /// <summary>The points around a position; the same twice when it lies on one.</summary>
    protected static void Bounds(float pos, out int indexA, out int indexB)
    {
        var nearest = MathF.Round(pos);
        (indexA, indexB) = MathF.Abs(pos - nearest) < Nothing ? ((int)nearest, (int)nearest) : ((int)MathF.Floor(pos), (int)MathF.Ceiling(pos));
    }
}
