namespace Lirra.Game;

// Whether the board is at rest: the one test on which nearly every routine of a level waits.
public sealed partial class SessionAssistant
{
    const WaitCondition AllConditions = (WaitCondition)1023;

    /// <summary>A level is being played and its board is at rest.</summary>
    public bool CanIWait() => CanIWaitExclude(WaitCondition.None);

    /// <summary>The same, with some conditions left out.</summary>
    public bool CanIWaitExclude(WaitCondition excludingConditionsFlags)
    {
        if (!isPlaying)
            return false;
        var asked = excludingConditionsFlags ^ AllConditions;
        return !(Asks(WaitCondition.ChipBusyListCount) && Chip.busyList.Count != 0
            || Asks(WaitCondition.LadybirdFlyingCount) && Ladybird.flyingCount != 0
            || Asks(WaitCondition.ObjectFlyingCount) && objectFlyingCount != 0
            || Asks(WaitCondition.GameCameraNotAnimating) && GameCamera.main is { IsAnimating: true }
            || Asks(WaitCondition.NoDestroyingLanterns) && IsLanternDestroying()
            || Asks(WaitCondition.NotSwaping) && swaping
            || Asks(WaitCondition.NoAnimatedTreasures) && Treasure.animatingCount != 0
            || Asks(WaitCondition.ButtonsBankBusy) && ButtonsBank.IsBusy()
            || Asks(WaitCondition.ButtonChipColorChanging) && ButtonChip.isColorChanging
            || Asks(WaitCondition.LadybugMoving) && Ladybug.IsMoving);

        bool Asks(WaitCondition condition) => (asked & condition) != 0;
    }

    static bool IsLanternDestroying()
    {
        foreach (var mechanic in FieldAssistant.main.Mechanics)
            if (mechanic is NightLantern { IsDestroying: true })
                return true;
        return false;
    }
}
