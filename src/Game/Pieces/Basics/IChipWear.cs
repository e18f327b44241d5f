namespace Lirra.Game;

/// <summary>Something that a piece wears and carries with it; one of each type at most.</summary>
public interface IChipWear : IObjectOnField
{
    string Name { get; }
    ChipWearType wearType { get; }
    Chip? chip { get; set; }
    void Crush();
}

public enum ChipWearType
{
    WaterDrop = 0,
}
