namespace Lirra.Game;

/// <summary>
/// Puts up the buttons of its place's levels: the first level at the first point, and so on. A point without a level stays
/// empty, so a place may be drawn before its levels are made.
/// </summary>
public sealed class LevelButtons : Component
{
    public sealed class Point
    {
        /// <summary>In the frame of the path; whoever stands lower on the map is in front.</summary>
        public Vector3 position;

        /// <summary>Where the heroine stands, in points of her path. Not written: where it passes nearest behind the button.</summary>
        public float? waypoint;
    }

    public NavLinePath path = null!;
    public List<Point> points = [];

    /// <summary>How many levels of the place come before the first point, where several objects share them.</summary>
    public int skip;

    /// <summary>How far behind a button the path passes, in world units.</summary>
    public float behind = 0.2f;

    /// <summary>Called by the location before it counts its buttons.</summary>
    public void Build(IEnumerable<LevelProfile> levels)
    {
        foreach (var (point, level) in points.Zip(levels.Skip(skip)))
        {
            var place = path.Object.ToWorldPoint(point.position);
            if (point.position.Z == 0)
                place.Z = place.Y;
            var sign = Assets.Copy(level.hardLevel == LevelProfile.Difficult.Normal ? "LevelButton" : "HardLevelButton", Object);
            sign.Name = $"Level{level.levelNumber}";
            sign.Position = place;
            var button = sign.Get<LevelButton2D>()!;
            button.levelID = level.levelID;
            button.waypoint = point.waypoint ?? FindWaypoint(place + new Vector3(0, behind, 0));
        }
    }

    float FindWaypoint(Vector3 place)
    {
        var best = 0f;
        for (var (step, from, to) = (0.25f, path.MinPos, path.MaxPos); step > 0.005f; (step, from, to) = (step / 5, best - step, best + step))
        {
            var nearest = float.MaxValue;
            for (var at = from; at <= to; at += step)
                if (Distance(at, place) is var distance && distance < nearest)
                    (nearest, best) = (distance, at);
        }
        return path.NormalizePos(best);
    }

    float Distance(float waypoint, Vector3 place)
    {
        var away = path.EvaluatePosition(waypoint) - place;
        return new Vector2(away.X, away.Y).LengthSquared();
    }
}
