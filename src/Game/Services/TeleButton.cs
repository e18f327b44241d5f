namespace Lirra.Game;

/// <summary>Offers something for watching a video. Where there is no video to watch, it does not show.</summary>
public sealed class TeleButton : Component
{
    /// <summary>Lost games of the level before the offer is made.</summary>
    public int minLosesCount;

    public int maxShowCount;

    /// <summary>The lowest current level.</summary>
    public int minLevel;

    /// <summary>What the player sees of the offer.</summary>
    public GameObject? teleObject;

    /// <summary>A video was watched to its end.</summary>
    public readonly Signal onVideoShowed = new();

    bool _availability = true;

    /// <summary>Whether the page wants to make the offer.</summary>
    public bool Availability
    {
        get => _availability;
        set
        {
            _availability = value;
            Refresh();
        }
    }

    public bool IsAvailable() => _availability && MechanicsAssistant.main.analytics.IsVideoAvailable();

    protected override void OnEnable() => Refresh();

    void Refresh()
    {
        if (teleObject.Exists())
            teleObject.IsActive = IsAvailable();
    }
}
