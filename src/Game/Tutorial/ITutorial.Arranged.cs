namespace Lirra.Game;

// What a lesson arranges with the pieces that it is about.
public abstract partial class ITutorial
{
    /// <summary>The cat takes the slot object of that name and no other.</summary>
    protected static void CheshireMask(string slotName) => MUBoosterCheshire.NextMask = slotName;

    /// <summary>Where the next buttons from a jar land, and in which colours.</summary>
    protected static void SetButtonTargets(params ReadOnlySpan<(int2 Cell, int Color)> targets)
    {
        foreach (var (cell, color) in targets)
            ButtonsBank.SetCustomTarget(new(color, Slot.GetSlot(cell)));
    }
}
