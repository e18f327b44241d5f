namespace Lirra.Game;

/// <summary>Hits the slots around it, takes off and comes down where it helps the level's targets most.</summary>
public sealed partial class Ladybird : IBomb
{
    static readonly string[] clipNames = ["Destroying", "Flying"];

    /// <summary>Slots that ladybirds in the air are on their way to; no other one chooses them.</summary>
    public static readonly List<Slot> targetStack = [];

    /// <summary>Further ones that each of the player's takes along.</summary>
    public static int ladyReplicates { get => AiAssistant.main is { playerTurn: false } ? 0 : field; set; }

    /// <summary>Those between the choice of a target and the landing.</summary>
    public static int flyingCount => targetStack.Count;

    /// <summary>Animations: the take-off, and what goes on until it lands.</summary>
    public string startAnimation = "", flyAnimation = "";

    /// <summary>Seen at the take-off: what stays behind, and what flies along.</summary>
    public GameObject? stick, rocket;

    /// <summary>How it looks with a bomb on board.</summary>
    public string skinSimpleBombMix = "", skinCrossBombMix = "";

    Slot? target;
    GameObject? objNavigator;

    /// <summary>The slot in which the bomb that it brought goes off.</summary>
    Slot? load;

    /// <summary>Kind of the bomb on board, if any.</summary>
    [NotAuthored] public string seed = "";

    /// <summary>1 when the cross bomb on board stands.</summary>
    [NotAuthored] public int seedValue;

    bool _isDuplicate;

    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public override string GetChipType() => "Ladybird";

    public static void ResetStaticVars()
    {
        targetStack.Clear();
        ladyReplicates = 0;
    }

    protected override void OnDestroy()
    {
        if (target is { } slot)
            targetStack.Remove(slot);
        objNavigator.OrNone()?.Destroy();
    }

    protected override void OnDisable()
    {
        if (load.OrNone() is not { } slot)
            return;
        slot.Object.IsActive = false;           // it lies outside the board, and the bomb in it would hit the next one
        slot.Object.Destroy();
    }

    // What it would hit; where it comes down nobody knows before.

    public override List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType)
    {
        if (chip.slot is not { } slot)
            return stack;
        stack.Add(slot);
        return GetDangeredChips(stack, slot.coord, Utils.straightSides);
    }

    public static List<Slot> GetDangeredChips(List<Slot> stack, int2 position, Side[] sides)
    {
        foreach (var side in sides)
            Slot.GetDangeredArea(stack, Slot.GetSlot(position + side));
        return stack;
    }

    public static List<Slot> GetDangeredChipsWithSimpleBomb(Slot from, Slot to) => GetDangeredChips([from, to], to.coord, Utils.straightSides);
    public static List<Slot> GetDangeredChipsWithCrossBomb(Slot from, Slot to) => GetDangeredChips([from, to], to.coord, Utils.straightSides);
    public static List<Slot> GetDangeredChipsWithLadybird(Slot from, Slot to) => GetDangeredChips([from, to], to.coord, Utils.allSides);

    void NeighborMustDie(int2 coordinate)
        => Explosion.Hit(Slot.GetSlot(coordinate), chip.belongsToSolutionId, chip.jamType, flashDelay: 0.1f);

    void Crush(Slot? slot, string jam)
    {
        if (!slot.Exists())
            return;
        slot.Crush(chip.belongsToSolutionId, jam, "");
        AnimationAssistant.main.Explode(slot.Object.Position, 3, 7);
    }
}
