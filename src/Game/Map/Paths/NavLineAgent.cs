namespace Lirra.Game;

/// <summary>Where an object is on a way, and where it is to go.</summary>
public sealed class NavLineAgent : Component
{
    /// <summary>Whether the object is held at its place each frame; Force lets go while a scene of the story plays.</summary>
    public enum UpdateType { None = 0, Force = 1, ForceWithPlayables = 2 }

    public NavLinePath? navLinePath;
    public UpdateType updateType;

    /// <summary>World units a second.</summary>
    public float speed = 1;

    public float m_TurnSpeed = 1;

    /// <summary>World units before the target that are near enough.</summary>
    public float stoppingDistance;

    /// <summary>It moves, and turns, by itself.</summary>
    public bool updatePosition = true, updateRotation = true;

    /// <summary>Counted in waypoints.</summary>
    public float destination;

    float m_WaypointNumber, _currentDistance, _targetDistance, _previousWaypoint;

    public bool IsMovingForward { get; set; }

    /// <summary>Place on the path, counted in waypoints. Set, it places the object, and leaves <see cref="currentDistance"/> alone.</summary>
    [Authored]
    public float waypoint
    {
        get => m_WaypointNumber;
        set
        {
            m_WaypointNumber = value;
            UpdatePosition();
        }
    }

    /// <summary>The same in world units from the path's start. Set, it places the object and tells the way's events.</summary>
    public float currentDistance
    {
        get => _currentDistance;
        set
        {
            SetCurrentDistance(value, updatePosition: true);
            navLinePath.OrNone()?.UpdateEvents(m_WaypointNumber);
        }
    }

    public void SetCurrentDistance(float distance, bool updatePosition)
    {
        _currentDistance = distance;
        if (navLinePath.Exists())
            m_WaypointNumber = navLinePath.GetPathPositionFromDistance(distance);
        if (updatePosition)
            UpdatePosition();
    }

    public float GetCurrentDistance() => navLinePath.OrNone()?.GetPathDistanceFromPosition(m_WaypointNumber) ?? 0;
    public float GetTargetDistance() => _targetDistance;
    public int GetWaypointsNumber() => navLinePath.OrNone()?.waypoints.Count ?? 0;

    public float remainingDistance => IsMovingForward ? _targetDistance - stoppingDistance - _currentDistance : _currentDistance - (_targetDistance + stoppingDistance);

    /// <summary>The stopping distance counts here a second time.</summary>
    public bool IsMoving => stoppingDistance < remainingDistance;

    /// <summary>Who stands lower on the map stands before the others.</summary>
    public void UpdatePosition()
    {
        if (Object != null && navLinePath.Exists())
            Object.Position = navLinePath.EvaluatePosition(m_WaypointNumber) is var place ? place with { Z = place.Y } : default;
    }

    public void SetDestination(float waypointNum)
    {
        destination = waypointNum;
        UpdateDestination();
        _previousWaypoint = m_WaypointNumber;
    }

    /// <summary>Measures place and target anew, also after the path has moved.</summary>
    public void UpdateDestination()
    {
        currentDistance = GetCurrentDistance();
        _targetDistance = navLinePath.OrNone()?.GetPathDistanceFromPosition(destination) ?? 0;
        IsMovingForward = m_WaypointNumber < destination;
    }

    protected override void LateStep()
    {
        if (updateType == UpdateType.ForceWithPlayables || updateType == UpdateType.Force && !PlayableActivator.IsAnyActive)
            UpdatePosition();
        if (updatePosition && IsMoving)
            currentDistance = _currentDistance + (IsMovingForward ? speed : -speed) * Clock.Delta;
        if (updateRotation && IsMoving && _previousWaypoint != m_WaypointNumber && navLinePath.Exists())
        {
            // Pictures turn in the plane of the map.
            var way = navLinePath.EvaluatePosition(m_WaypointNumber) - navLinePath.EvaluatePosition(_previousWaypoint);
            if (way != Vector3.Zero)
                Object.Angle += Angles.Difference(Object.Angle, Angles.Of(way.X, way.Y)) * Math.Clamp(m_TurnSpeed * Clock.Delta, 0, 1);
        }
        _previousWaypoint = m_WaypointNumber;
    }
}
