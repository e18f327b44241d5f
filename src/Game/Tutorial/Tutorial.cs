using System.Globalization;

namespace Lirra.Game;

/// <summary>Runs the game's lessons, one at a time.</summary>
public sealed class Tutorial : IMechanic
{
    public static bool IsActive() => false;

    /// <summary>For the running lesson; when none runs, the first that waits for the event starts.</summary>
    public void SendEvent(TutorialEvents tutorialEvent, string parameter = "") { }

    public void SendEvent(TutorialEvents tutorialEvent, int parameter) => SendEvent(tutorialEvent, parameter.ToString(CultureInfo.InvariantCulture));
}
