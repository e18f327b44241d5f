namespace Lirra.Game;

/// <summary>Walks the heroine along her way, point by point.</summary>
public sealed class TestNavigation : Component
{
    public CharacterNavigation characterNavigation = null!;

    /// <summary>Tells the point where she is and the last one.</summary>
    public Label wapointsText = null!;

    public int _waypoint;

    int Last => characterNavigation.GetWaypointsNumber() - 1;

    protected override void OnCreate()
    {
        characterNavigation.SpawnTo(_waypoint);
        Show();
    }

    public void PreviousWaypoint() => Go(Math.Max(0, _waypoint - 1));
    public void NextWaypoint() => Go(Math.Min(Last, _waypoint + 1));

    void Go(int waypoint)
    {
        _waypoint = waypoint;
        characterNavigation.MoveTo(waypoint);
        Show();
    }

    void Show() => wapointsText.Text = $"{_waypoint}/{Last}";
}
