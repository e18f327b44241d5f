namespace Lirra.Game;

/// <summary>Lets some points of a way follow this object, such as a platform that carries them.</summary>
public sealed class NavLineWaypointsSnap : Component
{
    public NavLinePath? path;

    /// <summary>Follows the place in the world, else that below its parent.</summary>
    public bool worldSpace;

    /// <summary>Which points.</summary>
    public int[] waypoints = [];

    Vector3[] _positions = [];
    Vector3 last;

    Vector3 Place => worldSpace ? Object.Position : Object.LocalPosition;

    protected override void OnStart()
    {
        last = Place;
        _positions = path.Exists() ? [.. waypoints.Select(index => path.waypoints[index].position - last)] : [];
    }

    protected override void LateStep()
    {
        if (!path.Exists() || Place == last)
            return;
        last = Place;
        for (var i = 0; i < _positions.Length; i++)
            path.waypoints[waypoints[i]].position = _positions[i] + last;
    }
}
