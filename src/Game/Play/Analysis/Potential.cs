namespace Lirra.Game;

/// <summary>What it is worth to hit a set of slots, for hints, for the computer opponent and for ladybirds that look for a place.</summary>
public static class Potential
{
    public static int GetFromArea(List<Slot> dangeredArea) => throw new NotImplementedException();
    public static int Get(Slot slot) => throw new NotImplementedException();
    public static int GetFromCombination(SessionAssistant.Combinations? combinations) => throw new NotImplementedException();
}
