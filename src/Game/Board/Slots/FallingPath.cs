namespace Lirra.Game;

/// <summary>The ways along which a piece would fall out of the board, and what stands in them. It moves nothing.</summary>
public sealed partial class FallingPath
{
    public ChipType chipType { get; }

    public FallingPath(Slot mainSlot) => this.mainSlot = mainSlot;
    public FallingPath(Chip chip) => throw new NotImplementedException();

    public Slot? mainSlot { get; private set; }
    public List<Path> routes => throw new NotImplementedException();
    public List<Slot> availableSlots => throw new NotImplementedException();

    public enum ChipType
    {
        None = 0,
        CoffeeCup = 1,
        Sugar = 2,
        Oyster = 3,
    }

    public sealed class Path
    {
        public List<Slot> allSlots = [];
        public List<Slot> availableSlots => throw new NotImplementedException();
        public List<Slot> GetAvailableSlots() => throw new NotImplementedException();
        public int GetPathLength(List<Slot> crushingArea) => throw new NotImplementedException();
    }
}
