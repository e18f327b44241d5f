namespace Lirra.Game;

/// <summary>Puts its agent where the player's progress wants it: the last condition that holds says where.</summary>
public sealed class NavLineAgentMask : Component
{
    public enum Type { None = 0, CutsceneFinished = 1, Level = 2 }

    public sealed class Condition
    {
        public Type type;

        /// <summary>A scene's id, or a level's number.</summary>
        public string value = "";

        public float waypoint;

        public bool Holds => type switch
        {
            Type.Level => ProfileAssistant.main.local_profile.CurrentLevel >= int.Parse(value, System.Globalization.CultureInfo.InvariantCulture),
            Type.CutsceneFinished => PlayableActivator.IsWatched(value),
            _ => true,
        };
    }

    public List<Condition> conditions = [];

    /// <summary>Holds the agent at its place each frame.</summary>
    public bool update;

    NavLineAgent? _navAgent;

    protected override void OnCreate()
    {
        _navAgent = Get<NavLineAgent>();
        EventsAssistant.main.Event.CutsceneFinish.Add(OnCutsceneFinish);
    }

    protected override void OnDestroy() => EventsAssistant.main?.Event.CutsceneFinish.Remove(OnCutsceneFinish);

    protected override void OnEnable() => Refresh();

    void OnCutsceneFinish(string id) => Refresh();

    public void Refresh()
    {
        if (conditions.FindLast(static condition => condition.Holds) is { } last && _navAgent.Exists())
            _navAgent.waypoint = last.waypoint;
    }

    protected override void LateStep()
    {
        if (update)
            _navAgent.OrNone()?.UpdatePosition();
    }
}
