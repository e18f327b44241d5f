namespace Lirra.Game;

/// <summary>
/// Works out along which ways a piece would fall until it leaves the board (or the water takes it), and what stands in them. It
/// moves nothing, and keeps its results until something happens on the board.
/// </summary>
public sealed partial class FallingPath
{
    readonly Chip? chip;
    List<Path> _routes = [];
    List<Slot> _availableSlots = [];
    int routesEventCounter = -1, availableEventCounter = -1;
    Slot? start;

    public ChipType chipType { get; }

    /// <summary>Where the ways begin.</summary>
    public Slot? mainSlot { get => start.OrNone(); private set => start = value; }

    /// <summary>For pieces that come into the board here.</summary>
    public FallingPath(Slot mainSlot) => this.mainSlot = mainSlot;

    public FallingPath(Chip chip)
    {
        this.chip = chip;
        chipType = chip.logic switch
        {
            CoffeeCupChip => ChipType.CoffeeCup,
            SugarChip { type: SugarChip.SugarType.Oyster } => ChipType.Oyster,
            SugarChip => ChipType.Sugar,
            _ => ChipType.None,
        };
    }

    static int Events => SessionAssistant.main.eventCount;

    bool HasLeft => chipType != ChipType.None && chip is not { IsGone: false, destroying: false, slot: not null };
    bool HasMoved => chip.Exists() && mainSlot != chip.slot;

    /// <summary>Empty once the piece has left the board.</summary>
    public List<Path> routes
    {
        get
        {
            if (HasLeft)
                _routes = [];
            else if (routesEventCounter < Events || HasMoved)
            {
                routesEventCounter = Events;
                if (chip.Exists())
                    mainSlot = chip.slot;
                _routes = FindPath();
                availableEventCounter = -1;
            }
            return _routes;
        }
    }

    /// <summary>What stands in the way on any of the ways.</summary>
    public List<Slot> availableSlots
    {
        get
        {
            if (HasLeft)
                return [];
            // What is read from old ways is given up with them.
            var ways = routes;
            if (availableEventCounter < Events)
            {
                _availableSlots = [.. ways.SelectMany(route => route.availableSlots).Distinct()];
                availableEventCounter = Events;
            }
            return _availableSlots;
        }
    }

    /// <summary>The fall line, and where it ends short of an exit, its continuations to both sides.</summary>
    public List<Path> FindPath()
    {
        var first = GetGravitySlots(mainSlot, out var found);
        if (first.Count == 0)
            return [];
        var paths = new List<Path>();
        if (!found)
            foreach (var diagonal in Diagonals(first[^1]))
                if (OnlyOneFallingDiagonal(diagonal) && GetGravitySlots(diagonal, out _) is { Count: > 0 } second)
                    paths.Add(new(this, [.. first, .. second]));
        return paths.Count > 0 ? paths : [new(this, first)];
    }

    /// <summary>The slots to both sides of a slot's gravity.</summary>
    static IEnumerable<Slot> Diagonals(Slot slot)
    {
        var gravity = slot.slotGravity.gravityDirection;
        if (gravity == Side.Null)
            yield break;
        if (slot[Utils.RotateSide(gravity, 1)] is { } one)
            yield return one;
        if (slot[Utils.RotateSide(gravity, -1)] is { } other)
            yield return other;
    }

    static bool CanPass(Slot slot) => slot.visible && slot.holder.CanBeDestroyed(onlyBlocks: true);

    /// <summary>One fall line, as if there were no partitions.</summary>
    public List<Slot> GetGravitySlots(Slot? root, out bool findDropSlot)
    {
        findDropSlot = false;
        var line = new List<Slot>();
        while (root != null && CanPass(root) && !line.Contains(root))    // the line may lead back into itself
        {
            line.Add(root);
            if (findDropSlot = IsDropSlot(root))
                break;
            var next = root.GetGravitySlot(true);
            if ((next == null || !CanPass(next)) && GetGravityDiagonals(root) is [var only])
                next = only;
            root = next;
        }
        return line;
    }

    /// <summary>Where a piece slides on when the way straight on is closed for good.</summary>
    public List<Slot> GetGravityDiagonals(Slot root) => [.. Diagonals(root).Where(slot => CanPass(slot) && OnlyOneFallingDiagonal(slot))];

    /// <summary>Whether pieces come into the slot from one diagonal neighbour and from nowhere else.</summary>
    public bool OnlyOneFallingDiagonal(Slot slot)
    {
        if (slot.teleportFrom?.holder.CanBeDestroyed(onlyBlocks: true) == true)
            return false;
        foreach (var side in Utils.straightSides)
            if (slot[side] is { } near && near[near.slotGravity.gravityDirection] == slot)
                return false;
        return Utils.slantedSides.Count(side => SlotGravity.IsFallingDiagonal(slot[side], slot)) == 1;
    }

    /// <summary>Whether the piece would leave the board in the slot.</summary>
    public bool IsDropSlot(Slot? slot) => slot != null && chipType switch
    {
        ChipType.CoffeeCup => FieldAssistant.main.FindMechanic<WaterField>() is { } water && water.GetWaterLevel() >= slot.y,
        ChipType.Sugar or ChipType.Oyster => chip.Exists() && chip.logic is SugarChip sugar && slot.dropSlot?.CanDropType(sugar.type.ToString()) == true,
        _ => false,
    };

    public enum ChipType
    {
        None = 0,
        CoffeeCup = 1,
        Sugar = 2,
        Oyster = 3,
    }
}
