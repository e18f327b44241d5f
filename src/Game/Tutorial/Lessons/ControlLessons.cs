using System.Globalization;

namespace Lirra.Game.TutorialItem;

/// <summary>Points at one control until the player taps it.</summary>
public abstract class ControlLesson : ITutorial
{
    protected abstract string Control { get; }

    /// <summary>Nothing else can be touched.</summary>
    protected void Lock()
    {
        IsUIInput = false;
        IsLocationInput = false;
    }

    protected IEnumerator PointAt(Side arrow, string key, float y)
    {
        EnableUIInput(Control);
        ShowSmoothHole(Control);
        ShowArrow(Control, arrow);
        ShowDialog(key, 0, y);
        yield return WaitEvent(TutorialEvents.ButtonClicked, Control);
        HideSmoothHole();
        HideArrow();
        HideDialog();
        IsUIInput = true;
        IsLocationInput = true;
    }
}

/// <summary>A booster that the player owns, in the window before the first level where it can be taken along.</summary>
public abstract class BoosterLesson(int level, string item, string control, Side arrow, string key) : ControlLesson
{
    protected override string Control => control;

    public override bool IsMatchEvent(TutorialEvents tutorialEvent, string parameter)
        => tutorialEvent == TutorialEvents.LevelStartAppeared && int.TryParse(parameter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            && number == level && ProfileAssistant.main.local_profile[item] > 0;

    /// <summary>By any other window: its buttons would be locked, too. Whoever comes back from there is taught anew.</summary>
    public override bool Interrupted() => !UIAssistant.main.IsPageActive(PageType.LevelStartPopup);

    public override IEnumerator Tutorial()
    {
        if (!HasButton(control))
            yield break;
        Lock();
        yield return Wait.Seconds(.5f);
        yield return PointAt(arrow, key, 200);
    }
}

public sealed class UseBomb() : BoosterLesson(9, "bomb", "SUBoosterBomb", Side.Right, "tutorial_usebomb_tap");
public sealed class UseColorBomb() : BoosterLesson(13, "colorbomb", "SUBoosterColorBomb", Side.Left, "tutorial_usecolorbomb_tap");
public sealed class UseLadybird() : BoosterLesson(17, "doublebird", "SUBoosterDoublebird", Side.Left, "tutorial_useladybird_tap");

/// <summary>The flower that opens with wins in a row.</summary>
public sealed class LirraMood : ControlLesson
{
    protected override string Control => "SU_Mood_Sidebar";

    public override bool IsMatchEvent(TutorialEvents tutorialEvent, string parameter)
        => tutorialEvent == TutorialEvents.ServiceIdle && MechanicsAssistant.main.mood.IsMoodActive;

    /// <summary>Also by a player who was off to play before the map was quiet: that level may have a lesson of its own.</summary>
    public override bool Interrupted() => !MechanicsAssistant.main.mood.IsMoodActive || SessionAssistant.main.isPlaying;

    public override IEnumerator Tutorial()
    {
        while (ServiceAssistant.main.IsServiceBusy() || CPanel.uiAnimation > 0 || UIAssistant.main.IsAnyPageWaiting)
            yield return null;
        Lock();
        yield return PointAt(Side.Right, "tutorial_mood_text", -350);
    }
}
