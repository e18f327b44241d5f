namespace Lirra.Game;

/// <summary>Closes its slot for the whole level.</summary>
public sealed class EmptyBlock : ISlotContent
{
    public override void Crush(int solutionId) { }
    public override bool IsBlocked(bool withDestroying) => true;
    public override bool IsMatchable() => false;
    public override bool CanItContainChip() => false;
    public override bool CanBeCrushedByNearSlot() => true;

    public override bool CanGenerate(int2 coord)
    {
        if (!base.CanGenerate(coord))
            return false;
        if (FieldAssistant.main.currentField is { } field)
            foreach (var item in field.cacheObjects.GetObjects(ComplexTypeOnField.Treasures, withDestroying: false))
                if (item is Treasure treasure && treasure.Covers(coord))
                    return false;
        return true;
    }
}
