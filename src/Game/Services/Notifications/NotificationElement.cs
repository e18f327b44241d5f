namespace Lirra.Game;

/// <summary>Something to remind the player of.</summary>
public sealed class NotificationElement
{
    /// <summary>What its time goes by.</summary>
    public enum Type
    {
        /// <summary>The moment of leaving.</summary>
        Simple = 0,

        /// <summary>All lives are back.</summary>
        Lifes = 1,

        NextDailyBonus = 2,

        /// <summary>The end of an endless booster, and of endless lives.</summary>
        UnlimitedBooster = 3, UnlimitedLifes = 4,

        /// <summary>The end of the offer whose guid is the parameter.</summary>
        Offer = 5,

        /// <summary>The garden's plant has grown.</summary>
        Growable = 6,

        /// <summary>The next free turn.</summary>
        SpinWheel = 7,

        /// <summary>The end of the event whose kind is the parameter.</summary>
        GameEvent = 8,
    }

    public string identifier = "";
    public Type type;
    public string parameter = "";
    public LocalizedString message;

    /// <summary>On top of the type's time; may be less than nothing.</summary>
    public float hoursDelay;

    /// <summary>Hours from one time to the next; 0 for one alone.</summary>
    public float repeatDelay;

    /// <summary>A live text that must read so; None for no condition.</summary>
    public UIWords.Keys condition;

    public string value = "";
}
