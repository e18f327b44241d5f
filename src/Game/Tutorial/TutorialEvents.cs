/*
 * Names the moments that Tutorial.SendEvent passes to the running lesson or, when none runs,
 * offers to the unfinished ones in turn.
 */
namespace Lirra.Game;

/// <summary>What tutorials start from and wait for.</summary>
public enum TutorialEvents
{
    None = 0,
    SessionStarted = 1,
    LevelStartAppeared = 2,
    ServiceIdle = 3,
    ChipSwapped = 4,
    ButtonClicked = 5,
    FlamingoActivated = 6,
    WindowAppeared = 7,
    WinPopupClosed = 8,
    FieldShowed = 9,
    DialogClosed = 10,
    CanOpenLocation = 11,
    LocationClicked = 12,
}
