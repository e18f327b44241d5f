namespace Lirra.Game;

/// <summary>Lets somebody on a round world stand elsewhere from a level on. It belongs above them, for who is round the back is off.</summary>
public sealed class HatStops : Component
{
    public sealed class Stop
    {
        public int level;

        /// <summary>As <see cref="HatElement.place"/>.</summary>
        public Vector2 place;
    }

    public HatElement element = null!;
    public List<Stop> stops = [];

    protected override void OnEnable()
    {
        if (stops.FindLast(static stop => stop.level <= ProfileAssistant.main.local_profile.CurrentLevel) is { } last)
            element.Move(last.place);
    }
}
