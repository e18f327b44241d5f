namespace Lirra.Game;

public enum GameEventType { None = 0, RabbitDressUp = 1 }

public sealed class GameEventParameters
{
    public bool enabled = true;
    public ActivityParameters activityParameters = new();
    public List<GameEventStage> stages = [];

    /// <summary>Widgets beside the map, at the left and above the button to play. Both hold an <see cref="EventSidebarView"/>.</summary>
    public GameObject? sidebarPrefab, startWindowPrefab;

    public PageType window;
    public GameEventType eventType;

    [Authored] string _guid = "";

    /// <summary>Names the player's progress: another one is another event.</summary>
    public string Guid => _guid != "" ? _guid : _guid = System.Guid.NewGuid().ToString();
}

public sealed class GameEventStage
{
    /// <summary>The progress that completes it.</summary>
    public int stageDuration;

    public Reward doneReward = new();
}
