/*
 * Blends waypoints into a curve and finds places on it by share of its length, so that equal
 * shares cover about equal distances. Evaluate turns a share into a distance, DistanceToWaypoint
 * turns that into a waypoint position (1.5 is halfway between the second and third point), and
 * EvaluateWaypoint blends the points around it and passes the result through holder. The tables
 * for this are built when the length is first needed and then kept, so points, type, tension and
 * holder must be set before that, or InvalidateDistanceCache called after a change.
 */
using System.Runtime.CompilerServices;

namespace Lirra.Game;

/// <summary>A smooth way through a scene, gone at an even pace whatever the distances of its points.</summary>
public sealed class PathCore
{
    public enum Type { AutoTangent = 0, OneTangent = 1, TwoTangents = 2 }

    public sealed class PathWaypoint
    {
        /// <summary>
        /// Tangents are offsets from position, used only by the two Bezier types; AutoTangent
        /// derives its own from the neighbouring points.
        /// </summary>
        public Vector3 position, tangent1, tangent2;
    }

    const float Epsilon = 0.0001f;

    public Type type;
    public List<PathWaypoint> waypoints = [];

    /// <summary>Samples from one point to the next, by which the length is measured.</summary>
    public int resolution = 10;

    /// <summary>
    /// Counts only for AutoTangent: 0 gives straight stretches, 1 a Catmull-Rom curve.
    /// </summary>
    public float tension = 1;

    /// <summary>Turns written places into those of the world.</summary>
    internal Func<Vector3, Vector3> holder = static place => place;

    float[]? _distanceToPos, _posToDistance;
    int _cachedSampleSteps;
    float _pathLength, _cachedPosStepSize, _cachedDistanceStepSize;

    /// <summary>In templates just its points: <c>path="660,872 812,872"</c>.</summary>
    [ModuleInitializer]
    internal static void TeachTemplates() => AuthoredText.Register(Parse);

    public static PathCore Parse(string text) => new()
    {
        waypoints = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static point => new PathWaypoint { position = ReadPoint(point) })],
    };

    static Vector3 ReadPoint(string text)
    {
        // The invariant culture keeps "1.5" the same number whatever the language of the device.
        var numbers = text.Split(',').Select(static part => float.Parse(part, System.Globalization.CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length == 2 ? new(numbers[0], numbers[1], 0) : throw new FormatException($"'{text}' is not a point: write x,y");
    }

    /// <summary>The same way for another play, with a measure of its own.</summary>
    internal PathCore Copy() => new() { type = type, waypoints = [.. waypoints], resolution = resolution, tension = tension };

    public float MaxPos => waypoints.Count > 1 ? waypoints.Count - 1 : 0;

    public float PathLength
    {
        get
        {
            if (resolution < 1)
                return 0;
            // Of the settings only resolution is compared with the measured one; fewer than two
            // points are not measured.
            if (MaxPos > 0 && (_distanceToPos == null || _cachedSampleSteps != resolution))
                ResamplePath(resolution);
            return _pathLength;
        }
    }

    public void InvalidateDistanceCache() => (_distanceToPos, _posToDistance, _cachedSampleSteps, _pathLength) = (null, null, 0, 0);

    void ResamplePath(int steps)
    {
        InvalidateDistanceCache();
        (_cachedSampleSteps, _cachedPosStepSize) = (steps, 1f / Math.Max(1, steps));
        // Rounded because dividing by a float such as 0.1 may land just below a whole number, and
        // a bare cast would then lose the last sample.
        var n = (int)MathF.Round(MaxPos / _cachedPosStepSize);
        (_posToDistance, _distanceToPos) = (new float[n + 1], new float[n + 1]);
        var last = EvaluateWaypoint(0);
        for (var i = 1; i <= n; i++)
        {
            var next = EvaluateWaypoint(i * _cachedPosStepSize);
            _posToDistance[i] = _pathLength += Vector3.Distance(last, next);
            last = next;
        }
        _cachedDistanceStepSize = _pathLength / n;
        // Inverts the first table: for evenly spaced distances it finds the waypoint position.
        // With resolution 1 and stretches of 30 and 10, the distance step is 20, and j = 1 gives
        // 20 / 30 = 0.67 of the first stretch. Distances only grow, so k never has to go back.
        for (int j = 1, k = 1; j <= n; j++)
        {
            var distance = j * _cachedDistanceStepSize;
            while (k < n && _posToDistance[k] < distance)
                k++;
            var stretch = _posToDistance[k] - _posToDistance[k - 1];
            _distanceToPos[j] = _cachedPosStepSize * ((stretch > 0 ? (distance - _posToDistance[k - 1]) / stretch : 1) + k - 1);
        }
    }

    public float DistanceToWaypoint(float distance)
    {
        // Reading PathLength also builds the tables used below, and the check keeps a way without
        // length from dividing by zero.
        if (resolution < 1 || PathLength < Epsilon)
            return 0;
        var at = Math.Clamp(distance, 0, _pathLength) / _cachedDistanceStepSize;
        var i = (int)at;
        return i < _distanceToPos!.Length - 1 ? _distanceToPos[i] + (_distanceToPos[i + 1] - _distanceToPos[i]) * (at - i) : MaxPos;
    }

    /// <returns>the position within the path, with the points around it</returns>
    public float GetBoundingIndices(float pos, out int indexA, out int indexB)
    {
        pos = Math.Clamp(pos, 0, MaxPos);
        // A position within Epsilon of a waypoint gets that index twice, so the point is hit
        // exactly: 1.4 gives 1 and 2, 1.99995 gives 2 and 2.
        var nearest = MathF.Round(pos);
        (indexA, indexB) = MathF.Abs(pos - nearest) < Epsilon ? ((int)nearest, (int)nearest) : ((int)MathF.Floor(pos), (int)MathF.Ceiling(pos));
        return pos;
    }

    public float FindBoundingIndices(float progress, out int indexA, out int indexB)
        => GetBoundingIndices(DistanceToWaypoint(PathLength * progress), out indexA, out indexB);

    /// <summary>The place in the world after a share of the way.</summary>
    public Vector3 Evaluate(float progress) => waypoints.Count == 0 ? default : EvaluateWaypoint(DistanceToWaypoint(PathLength * progress));

    public Vector3 EvaluateWaypoint(float pos)
    {
        if (waypoints.Count == 0)
            return holder(default);
        pos = GetBoundingIndices(pos, out var i, out var j);
        var (a, b) = (waypoints[i], waypoints[j]);
        if (i == j)
            return holder(a.position);
        var t = pos - i;
        // The tangent at the arriving point is subtracted, so with OneTangent the curve runs
        // through a waypoint without a kink.
        if (type != Type.AutoTangent)
            return holder(SplineHelpers.Bezier3(t, a.position, a.position + a.tangent1, b.position - (type == Type.OneTangent ? b.tangent1 : b.tangent2), b.position));
        // At either end the missing neighbour is replaced by the end point itself. The four
        // weights below add up to 1.
        var (before, after) = (waypoints[Math.Max(i - 1, 0)].position, waypoints[Math.Min(j + 1, waypoints.Count - 1)].position);
        var (t2, t3, s) = (t * t, t * t * t, tension);
        return holder((s * t2 - s / 2 * t3 - s / 2 * t) * before + ((4 - s) / 2 * t3 + (s - 6) / 2 * t2 + 1) * a.position
            + ((s - 4) / 2 * t3 + s / 2 * t - (s - 3) * t2) * b.position + (s / 2 * t3 - s / 2 * t2) * after);
    }
}
