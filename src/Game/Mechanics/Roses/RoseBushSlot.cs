namespace Lirra.Game;

/// <summary>One slot of a rose bed.</summary>
public sealed class RoseBushSlot : SlotInArea
{
    public override bool CanItContainChip() => false;
}
