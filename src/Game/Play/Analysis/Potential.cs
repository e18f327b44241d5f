namespace Lirra.Game;

/// <summary>What it is worth to hit a set of slots, for hints, for the computer opponent and for ladybirds that look for a place.</summary>
public static partial class Potential
{
    /// <summary>Points of the rating; the one set of them for every use.</summary>
    public sealed class Weight
    {
        /// <summary>A collectible piece that stands under a blocker that is hit.</summary>
        public int targetBlocked = 10000;

        /// <summary>One step towards a target that is still open.</summary>
        public int target = 200;

        public int block = 10;
        public int coffeeCocao = 10;
        public int generator = 30;
        public int blockedBooster = 50;
        public int partition = 1;
        public int spark = 200;
        public int buttonsBank = 5;
        public int waterDrop = 50;
        public int fogComplex = 20;
        public int fogOnTreasure = 20;
        public int nearBlock = 1;
        public bool visibleTreasure = true;
        public int hatGeneratorBlocked = 500;
        public int boostersInHat = 15;
        public int targetInHat = 100;
        public int cookieInHat = -15;
        public int SparkInHat = 1;
        public int sugarPath = 150;
        public int coffeePath = 500;
        public int moveChip = 200;
    }

    public static Weight weight = new();

    static readonly List<Chip> chipsOfArea = [];
    static readonly List<Partition> partitionsOfArea = [];

    /// <summary>Sets the weights back, whoever plays.</summary>
    public static void SetBotType(AiAssistant.BotType botType) => weight = new();

    public static int Get(Slot slot) => GetFromArea([slot]);

    /// <summary>What it is worth to hit all these slots at once.</summary>
    public static int GetFromArea(List<Slot> dangeredArea)
    {
        using var survey = Survey();
        chipsOfArea.Clear();
        foreach (var slot in dangeredArea)
            if (slot.chip is { } chip)
                chipsOfArea.Add(chip);
        var total = GetAdditionalPotential(dangeredArea, chipsOfArea);
        foreach (var target in Targets.main.activeTagets)
            total += TargetKinds.Of(target).Rate(dangeredArea, chipsOfArea);
        return total;
    }

    internal static int GetFromPieces<T>(int need, List<Chip> chips) where T : class
        => GetPotentialForChips(need, chips, weight.target, static chip => chip.logic is T);

    internal static int GetFromSparks(List<Chip> chips) => GetFromPieces<Spark>(surveyed.lights, chips);

    /// <summary>Adds up for each piece that fits, until as many as are needed stand free. Those under blockers use up no need.</summary>
    public static int GetPotentialForChips(int needChipsCount, List<Chip> dangeredChips, int potential, Predicate<Chip> chipCondition)
    {
        var result = 0;
        foreach (var chip in dangeredChips)
        {
            if (needChipsCount < 1)
                break;
            if (!chipCondition(chip))
                continue;
            result += potential;
            if (chip.slot is { } slot && !slot.holder.IsBlocked(withDestroying: false))
                needChipsCount--;
        }
        return result;
    }

    static readonly Dictionary<string, int> stillNeeded = [];

    internal static int GetFromNamedPieces(List<Chip> chips)
    {
        var total = 0;
        stillNeeded.Clear();
        foreach (var chip in chips)
        {
            var name = chip.Object.Name;
            var wanted = SessionAssistant.main.GetCountOfEachTargetCount(name);
            if (wanted < 1)
                continue;
            var need = stillNeeded.GetValueOrDefault(name, wanted);
            if (need < 1)
                continue;
            total += weight.target;
            stillNeeded[name] = IsGoneWithOneHit(chip) ? need - 1 : need;
        }
        return total;
    }

    internal static int GetFromWaterDrops(List<Chip> chips)
    {
        var total = 0;
        var need = SessionAssistant.main.WaterDropsLeft;
        foreach (var chip in chips)
        {
            if (need <= 0)
                break;
            if (!chip.HasWear(ChipWearType.WaterDrop))
                continue;
            total += weight.target;
            if (IsGoneWithOneHit(chip))
                need--;
        }
        return total;
    }

    static bool IsGoneWithOneHit(Chip chip)
        => chip.slot is { } slot && !slot.holder.IsBlocked(withDestroying: false) && chip.logic.level == 1;

    /// <summary>Pieces that have to fall off the board: clearing their way counts, wherever they are.</summary>
    internal static int GetFromSugar(FieldTarget target, List<Slot> area)
    {
        var total = 0;
        var kind = target switch
        {
            FieldTarget.Sugar => SugarChip.SugarType.Sugar,
            FieldTarget.Sugar2 => SugarChip.SugarType.Sugar2,
            FieldTarget.Sugar3 => SugarChip.SugarType.Sugar3,
            _ => SugarChip.SugarType.Oyster,
        };
        foreach (var (chip, logic) in surveyed.sugar)
            if (chip.slot is { visible: true } slot && logic.type == kind && Reaches(slot, area, ref total))
                total += RateWays(logic.fallingPath, area, weight.sugarPath);
        return total;
    }

    /// <summary>Cups to which the water rises: the nearer to it, the more each step down is worth.</summary>
    internal static int GetFromCoffeeCups(List<Slot> area)
    {
        if (surveyed.water is not { } water)
            return 0;
        var total = 0;
        var level = water.GetWaterLevel();
        foreach (var (chip, logic) in surveyed.cups)
            if (chip.slot is { visible: true } slot && slot.y > level && Reaches(slot, area, ref total))
                total += RateWays(logic.fallingPath, area, weight.coffeePath, slot.y - level);
        return total;
    }

    /// <returns>false for a piece locked in for good</returns>
    static bool Reaches(Slot slot, List<Slot> area, ref int total)
    {
        if (!slot.holder.IsBlocked(withDestroying: false))
            return true;
        if (!slot.holder.CanBeDestroyed(onlyBlocks: true))
            return false;
        if (area.Contains(slot))
            total += weight.targetBlocked;
        return true;
    }

    /// <summary>What the area clears of a piece's ways, as the mean over them; 0 without any.</summary>
    /// <param name="far">obstacles that count as one</param>
    static int RateWays(FallingPath path, List<Slot> area, int worth, int far = 1)
    {
        var routes = path.routes;
        if (routes.Count == 0)
            return 0;
        var sum = 0;
        foreach (var route in routes)
            sum += route.GetPathLength(area) / far * worth;
        return sum / routes.Count;
    }

    /// <summary>Each foam counts; a pot only if it is reached before any other open foam of its kind.</summary>
    internal static int GetFromFoam<T>(List<Slot> area) where T : IFoam
    {
        var total = 0;
        var seen = false;
        foreach (var slot in area)
        {
            if (slot.holder.GetContent<T>() is not { } foam)
                continue;
            var open = !slot.holder.IsBlocked(foam, withDestroying: false);
            if (!foam.generator)
                total += weight.target;
            else if (!seen && open)
                total += weight.generator;
            seen |= open;
        }
        return total;
    }

    /// <summary>Where both foams are wanted, only the pots stand in each other's way.</summary>
    internal static int GetFromBothFoams(List<Slot> area)
    {
        var total = 0;
        var (cocoaSeen, coffeeSeen) = (false, false);
        foreach (var slot in area)
        {
            Add(slot, slot.holder.GetContent<Cocoa>(), ref cocoaSeen);
            Add(slot, slot.holder.GetContent<Coffee>(), ref coffeeSeen);
        }
        return total;

        void Add(Slot slot, IFoam? foam, ref bool seen)
        {
            if (foam == null)
                return;
            if (!foam.generator)
                total += weight.target;
            else if (!seen && !slot.holder.IsBlocked(foam, withDestroying: false))
            {
                total += weight.generator;
                seen = true;
            }
        }
    }

    internal static int GetFromTreasure(List<Slot> area)
    {
        var total = 0;
        foreach (var slot in area)
        {
            if (slot.holder.GetContent<Bush>() is not { destroying: false } bush)
                continue;
            var seen = !(weight.visibleTreasure && bush.level == 0) && HasBushBeside(slot);
            if (seen || bush.treasure.Exists())
                total += weight.target;
        }
        return total;
    }

    static bool HasBushBeside(Slot slot)
    {
        foreach (var side in Utils.straightSides)
            if (slot[side] is { visible: true } near && near.holder.Have<Bush>(withDestroying: false))
                return true;
        return false;
    }

    internal static int CountPartitions(List<Slot> area)
    {
        partitionsOfArea.Clear();
        foreach (var slot in area)
            foreach (var partition in slot.partitions.GetPartitions())
                if (partition.Exists() && !partition.destroying && !partitionsOfArea.Contains(partition))
                    partitionsOfArea.Add(partition);
        return partitionsOfArea.Count;
    }

    /// <summary>What it adds to a match that it makes a special piece; less on early fields and with few moves left.</summary>
    public static int GetFromCombination(SessionAssistant.Combinations? combinations)
    {
        if (combinations == null)
            return 0;
        var value = combinations.chip == "ColorBomb" ? 700f : 500f;
        if (FieldAssistant.main is { fields.Count: > 0 } board)
            value *= (board.fields.IndexOf(board.currentField!) + 1) / (float)board.fields.Count;
        var moves = SessionAssistant.main.MovesCount;
        if (moves <= 9)
            value = MathF.Max(value - (10 - moves) * 150, 50);
        return (int)value;
    }

    /// <summary>Whether the hit frees the side from which the slot's pieces leave.</summary>
    public static bool IsDestroyedFallingPartition(Slot slot, List<Slot> crushingArea)
        => slot.partitions.GetFallingPartitionLevel() <= 1
            && (crushingArea.Contains(slot) || slot[slot.slotGravity.fallingDirection] is { } next && crushingArea.Contains(next));
}
