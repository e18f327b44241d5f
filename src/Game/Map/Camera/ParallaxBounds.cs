namespace Lirra.Game;

/// <summary>The outline within which the map's camera stays, where a map isn't a rectangle.</summary>
public sealed class ParallaxBounds : Component
{
    /// <summary>Its corners in order, in the world; the last one joins the first.</summary>
    public List<Vector2> keyPoints = [];

    public bool IsPointInBounds(Vector2 point)
    {
        var inside = false;
        for (var (i, j) = (0, keyPoints.Count - 1); i < keyPoints.Count; j = i++)
        {
            var (a, b) = (keyPoints[i], keyPoints[j]);
            if (point.Y >= a.Y != point.Y >= b.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }

    /// <summary>The nearest place on the outline.</summary>
    public Vector2 GetClosetPointInBounds(Vector2 point)
    {
        var (best, nearest) = (Vector2.Zero, float.MaxValue);
        for (var (i, j) = (0, keyPoints.Count - 1); i < keyPoints.Count; j = i++)
            if (SqrDistanceFromLine(point, keyPoints[j], keyPoints[i], out var closest) is var distance && distance < nearest)
                (best, nearest) = (closest, distance);
        return best;
    }

    /// <returns>not a number for a line without length</returns>
    public static float SqrDistanceFromLine(Vector2 point, Vector2 start, Vector2 end, out Vector2 closest)
    {
        var way = end - start;
        var share = Vector2.Dot(point - start, way) / way.LengthSquared();
        closest = share < 0 ? start : share > 1 ? end : start + way * share;
        return Vector2.DistanceSquared(point, closest);
    }
}
