/*
 * Passes the hits and questions that reach one cell on to the AreaSlots it shares with the other
 * cells.
 */
namespace Lirra.Game;

/// <summary>One cell of an object that covers several slots; the object answers for all of them.</summary>
public abstract class SlotInArea : ISlotContent
{
    AreaSlots? area;

    public AreaSlots slotArea { get => area!; set => area = value; }

    public override bool destroying => slotArea.destroying;

    public override void Crush(int solutionId)
    {
        if (slotArea.OnlyOneHitFromSolution)
        {
            // If solution 7 strikes three cells of such an area, the first records 7 on the area
            // and the others return here.
            if (slotArea.alreadyHitId.Contains(solutionId))
                return;
            slotArea.alreadyHitId.Add(solutionId);
        }
        if (PrepareCrushing(solutionId))
            slotArea.Crush(solutionId);
    }

    public override bool CanBeCrushedByNearSlot() => slotArea.CanBeCrushedByNearSlot();
    public override bool IsMatchable() => slotArea.IsMatchable();
    public override bool IsBlocked(bool withDestroying) => slotArea.IsBlocked(withDestroying);
    /// <summary>
    /// At level 0 it still counts one.
    /// </summary>
    public override int GetBlockingLevel() => slotArea.level + 1;
}
