namespace Lirra.Game;

// What the session's template says about pieces, contents, matches, mixes and offers.
public sealed partial class SessionAssistant
{
    /// <summary>Which match makes which special piece. The lowest priority that fits wins.</summary>
    public List<Combinations> combinations = [];

    public List<ChipInfo> chipInfos = [];
    public List<SlotContentInfo> slotContetInfos = [];

    /// <summary>Special pieces that mix when swapped onto each other.</summary>
    public List<Mix> mixes = [];

    /// <summary>Pairs of special pieces whose swap sets neither of them off.</summary>
    public List<Mix> blackMixes = [];

    /// <summary>Offers of more moves or time, one after another; the last repeats.</summary>
    public List<ExtraPayment> extraPayments = [];

    /// <summary>A kind of piece as levels name it, and the template that it is made from.</summary>
    public sealed class ChipInfo
    {
        public string name = "";

        /// <summary>For a piece that comes in colours, the template's name without the colour.</summary>
        public string contentName = "";

        public bool color = true;
        public string shirtName = "";
        public int levelCount = 1;
    }

    /// <summary>What may lie in a slot together with a kind of content.</summary>
    public sealed class SlotContentInfo
    {
        public ObjectTypeOnField type;
        public string name = "";
        public string shirtName = "";
        public int levelCount;
        public bool chip;
        public bool canPreinstall = true;

        /// <summary>Never made in a slot that holds one of these. Kinds for which none is written share a slot with none of each other.</summary>
        public List<ObjectTypeOnField> conflicts = [];
    }

    /// <summary>The shape of a match and the special piece that it earns.</summary>
    public sealed class Combinations
    {
        public int priority;
        public string chip = "";

        /// <summary>With both directions also L and T shapes count, by all their pieces.</summary>
        public bool horizontal = true, vertical = true;

        public bool square;
        public int minCount = 4;
    }

    /// <summary>One offer when the level runs out of moves or time.</summary>
    public sealed class ExtraPayment
    {
        public int gold;
        public int moves = 1;

        /// <summary>Seconds.</summary>
        public int time = 10;

        public Sprite? icon;
        public List<ProfileAssistant.ItemPair> inventory = [];

        /// <summary>Put on the board at once.</summary>
        public List<SUBoosterBase> boosters = [];
    }

    /// <summary>Two kinds of special pieces and what they do together: a method of the piece of the first kind.</summary>
    public sealed class Mix
    {
        public Pair pair = new("", "");
        public string function = "";

        /// <summary>Whether these are the two kinds, in either order.</summary>
        public bool Compare(string a, string b) => pair.a == a && pair.b == b || pair.a == b && pair.b == a;

        public static Mix? FindMix(string a, string b)
        {
            foreach (var mix in main.mixes)
                if (mix.Compare(a, b))
                    return mix;
            return null;
        }

        public static bool ContainsThisMix(string a, string b) => FindMix(a, b) != null;
    }
}
