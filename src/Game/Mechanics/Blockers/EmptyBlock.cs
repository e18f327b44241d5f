/*
 * Crush does nothing and IsBlocked is constantly true, so no hit opens the slot; CanGenerate also
 * refuses coordinates where Treasure.IsAt holds.
 */
namespace Lirra.Game;

/// <summary>Closes its slot for the whole level.</summary>
public sealed class EmptyBlock : ISlotContent
{
    public override void Crush(int solutionId) { }
    public override bool IsBlocked(bool withDestroying) => true;
    public override bool IsMatchable() => false;
    public override bool CanItContainChip() => false;
    public override bool CanBeCrushedByNearSlot() => true;

    public override bool CanGenerate(int2 coord) => base.CanGenerate(coord) && !Treasure.IsAt(coord);
}
