/*
 * Binds each mechanic's static functions to the hooks of a BoardMechanic, so that the board can be
 * driven through one table instead of by naming the mechanics. An entry sets just the hooks that
 * its mechanic needs, and the others stay null. Where an entry has an IsBusy question it also
 * names the matching BusyAs condition, by which that question can be left out.
 */
using WaitCondition = Lirra.Game.SessionAssistant.WaitCondition;

namespace Lirra.Game;

/// <summary>The mechanics of the board. In this order they are built, begin with the level, and answer a move.</summary>
public static class BoardMechanics
{
    /// <summary>
    /// The order has effects: Coffee answers a move before Cocoa, so a slot that coffee has just
    /// swallowed is blocked when cocoa looks for room. The lambdas around static counters and flags
    /// read them anew at each question; a plain value would be frozen when the table is built.
    /// </summary>
    public static readonly BoardMechanic[] All =
    [
        new("foam that thickens") { Reset = Coffee.ResetStaticVars, AfterSwap = Coffee.AfterSwap },
        new("foam") { Reset = Cocoa.ResetStaticVars, AfterSwap = Cocoa.AfterSwap },
        new("deep fog") { Reset = FogComplex.ResetStaticVars, AfterSwap = FogComplex.AfterSwap },
        new("fog") { Reset = FogSimple.ResetStaticVars, AfterSwap = FogSimple.AfterSwap },

        new("ladybirds") { Reset = Ladybird.ResetStaticVars, IsBusy = static () => Ladybird.flyingCount != 0, BusyAs = WaitCondition.LadybirdFlyingCount },
        new("night") { Build = NightLantern.Build, IsBusy = NightLantern.IsAnyDestroying, BusyAs = WaitCondition.NoDestroyingLanterns },
        new("river") { Build = TeaRiver.Build, FindFault = TeaRiver.FindFault },
        new("treasures")
        {
            Build = Treasures.Build, FindFault = Treasures.FindFault,
            IsBusy = static () => Treasure.animatingCount != 0, BusyAs = WaitCondition.NoAnimatedTreasures,
        },
        new("thimbles") { Build = RabbitThimble.Build, FindFault = RabbitThimble.FindFault },
        new("rose beds") { Build = RoseBushArea.Build, FindFault = RoseBushArea.FindFault },
        new("floats") { Build = Bobbers.Build },
        new("watches") { Routine = WatchChip.ChangeActiveSides },
        new("buttons")
        {
            Reset = ButtonChip.ResetStaticVars, Routine = ButtonChip.ChangeButtonsColor,
            IsBusy = static () => ButtonChip.isColorChanging, BusyAs = WaitCondition.ButtonChipColorChanging,
        },
        new("jars") { Reset = ButtonsBank.ResetStaticVars, IsBusy = ButtonsBank.IsBusy, BusyAs = WaitCondition.ButtonsBankBusy },
        new("hats") { Routine = HatGeneratorView.ChangingSprites },
        new("ladybugs") { Reset = Ladybug.ResetStaticVars, Routine = Ladybug.MoveLadybugsRoutine, IsBusy = static () => Ladybug.IsMoving, BusyAs = WaitCondition.LadybugMoving },
        new("sugar") { Routine = SugarChip.SugarsEffectOnField },
        new("duel") { Reset = Duel.Reset },
    ];
}
