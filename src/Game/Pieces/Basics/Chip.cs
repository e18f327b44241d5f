namespace Lirra.Game;

/// <summary>
/// What all pieces have in common: colour, slot, flags, clips and the way they move. What differs is the kind's logic on the same
/// object. The object's name is that of its kind, and targets count by it.
/// </summary>
public sealed partial class Chip : Component, IObjectOnField, IShowHideAnimation, IAnimateChip
{
    public const int universalColorId = 10;
    public const int uncoloredId = -1;
    public const int boosterId = -2;

    /// <summary>Pieces that move or play, in the order in which they began; the board rests when there is none.</summary>
    public static readonly List<Chip> busyList = [];

    /// <summary>By colour id.</summary>
    public static readonly Color[] colors =
        [new(.75f, .3f, .3f), new(.3f, .75f, .3f), new(.3f, .5f, .75f), new(.75f, .75f, .3f), new(.75f, .3f, .75f), new(.95f, .3f, .83f)];

    /// <summary>By colour id.</summary>
    public static readonly string[] chipTypes = ["Red", "Green", "Blue", "Yellow", "Purple", "Pink"];

    /// <summary>What special pieces that look for a target may choose.</summary>
    public static readonly string[] destructibleChipsName =
    [
        "SimpleChipRed", "SimpleChipGreen", "SimpleChipBlue", "SimpleChipYellow", "SimpleChipPurple", "SimpleChipPink", "SimpleBomb",
        "Ladybird", "ColorBomb", "Cookie", "Spark", "CrossBomb", "ThimbleWithRabbit", "ThimbleWithoutRabbit", "WatchChip", "ButtonChip",
    ];

    /// <summary>Colour id: 0 to 5, or one of the constants.</summary>
    public int id;

    public Color chipColor = Color.White;

    /// <summary>A piece that is not is never destroyed by a hit.</summary>
    public bool destroyable = true;

    /// <summary>Whether it falls.</summary>
    public bool gravity = true;

    /// <summary>Units of a level target that it counts for.</summary>
    public int targetValue = 1;

    /// <summary>The live text that counts pieces of this kind.</summary>
    public UIWords.Keys uiCounterKey;

    Slot? _slot;
    bool _busy;
    ObjectOnField? registration;

    /// <summary>The slot that owns the piece; kept by <see cref="Slot.chip"/>.</summary>
    public Slot? slot { get => _slot.OrNone(); internal set => _slot = value; }

    public string chipType { get; private set; } = "None";
    public IChipLogic logic { get; private set; } = null!;
    public ObjectOnField objectOnField => registration ??= Get<ObjectOnField>()!;

    /// <summary>What can be seen of the piece.</summary>
    public GameObject gfx { get; private set; } = null!;

    /// <summary>The player's move that last moved it.</summary>
    public int movementID { get; set; }

    /// <summary>Gold that it gives in the bonus stage.</summary>
    public int extraReward { get; set; }

    /// <summary>Its gold is still to be paid.</summary>
    public bool addExtraReward { get; set; } = true;

    /// <summary>The match it belongs to; -1 for none.</summary>
    public int belongsToSolutionId { get; set; }

    /// <summary>Solutions up to this one are older than the piece and don't destroy it.</summary>
    public int bornAfterSolutionId { get; set; }

    public List<int> alreadyHitId { get; } = [];

    /// <summary>Jam that it spreads when matched.</summary>
    public string jamType { get; set; } = "";

    /// <summary>The player can't touch it while this is 1 or more.</summary>
    public int interactionLocked { get; set; }

    /// <summary>It is crushed as one of the coloured pieces of a match.</summary>
    public bool colorMatch { get; set; }

    public SwapInfo swapInfo { get; } = new();

    /// <summary>Its own share in the size that the slot gives its contents.</summary>
    public Vector3 contentScale { get; set; } = Vector3.One;

    /// <summary>Called when the player taps or swipes its slot.</summary>
    public Action onChipTouching { get; set; } = static () => { };

    /// <summary>Called each time it comes into a slot.</summary>
    public Action onSlotUpdated { get; set; } = static () => { };

    /// <summary>On its way out: no match, no new hit, no new movement.</summary>
    public bool destroying { get; set; }

    /// <summary>Moving or playing; the board doesn't rest while any piece is.</summary>
    public bool busy
    {
        get => _busy;
        set
        {
            if (_busy == value)
                return;
            _busy = value;
            if (value)
                busyList.Add(this);
            else
                busyList.Remove(this);
        }
    }

    public bool IsUniversalColor() => id == universalColorId;
    public bool IsUncolored() => id == uncoloredId;
    public bool IsBooster() => id == boosterId;
    public bool IsColored() => id >= 0 && id < colors.Length;

    public ObjectOnField GetObject() => objectOnField;
    public GameObject GetTransform() => gfx;

    protected override void OnCreate()
    {
        gfx = Object.Child("GFX") ?? throw new InvalidOperationException($"{Object.Path} has no child 'GFX'");
        Object.LocalScale = Vector3.One;
        Object.LocalRotation = Quaternion.Identity;
        PrepareClips();
        logic = Get<IChipLogic>() ?? throw new InvalidOperationException($"{Object.Path} has no logic of a piece");
        chipType = logic.GetChipType();
        if (SessionAssistant.main.isPlaying)
            Play("Awake");
        belongsToSolutionId = -1;
        bornAfterSolutionId = -1;
    }

    protected override void OnEnable() => StartRoutine(MotionRoutine());

    protected override void OnDestroy()
    {
        // A board that is taken away as a whole collects nothing.
        if (objectOnField?.field is not { isRemoved: true })
            CountAsCollected();
        busy = false;
    }

    void CountAsCollected()
    {
        if (targetValue <= 0)
            return;
        var session = SessionAssistant.main;
        if (session.countOfEachTargetCount.TryGetValue(Object.Name, out var left))
        {
            left.Value -= targetValue;
            UIWords.main.FireEvent(uiCounterKey);
        }
        if (IsBooster())
        {
            session.customBoostersActivated.Value += targetValue;
            UIWords.main.FireEvent(UIWords.Keys.AllBoostersCount);
        }
    }

    /// <summary>Whether it can be part of a match where it is now.</summary>
    public bool IsMatchable(bool andNotBusy)
        => logic.IsMatchable() && !destroying && slot is { visible: true } owner && owner.holder.IsMatchable() && !(andNotBusy && busy);

    /// <summary>Whether its slot holds such a content.</summary>
    public bool HasSibling<T>() where T : class => slot?.holder.Have<T>(withDestroying: false) == true;

    /// <summary>The display colour of a colour name; grey for any other name.</summary>
    public static Color GetChipColor(string name) => Array.IndexOf(chipTypes, name) is var at and >= 0 ? colors[at] : new(.5f, .5f, .5f);

    /// <summary>Takes the piece out of its slot; its object stays where it is.</summary>
    public void ParentRemove()
    {
        if (slot is not { } owner)
            return;
        owner.chip = null;
        slot = null;
    }

    internal void OnSlotUpdated()
    {
        UpdateContentScale();
        onSlotUpdated();
    }

    /// <summary>Its size at rest: smaller on the river, and with something on it.</summary>
    internal Vector3 RestScale => slot is { } owner ? owner.contentScale * contentScale : contentScale;

    public void UpdateContentScale()
    {
        if (slot != null)
            Object.LocalScale = RestScale;
    }

    public void SetCollapseTarget(Chip? target) => logic.SetCollapseTarget(target);

    /// <summary>What is remembered of the last swap in which the piece took part.</summary>
    public sealed class SwapInfo
    {
        public SwapChip anotherChip;
        Slot? from;

        public Slot? swapFrom { get => from.OrNone(); set => from = value; }

        /// <summary>It is the piece that the player moved.</summary>
        public bool isChipMain { get; set; }

        public void Reset()
        {
            anotherChip.Reset();
            swapFrom = null;
        }

        /// <summary>The side towards which it went.</summary>
        public Side GetSwapSide(Slot? slot) => slot != null && swapFrom is { } start ? Utils.DirectionToSide(slot.coord - start.coord) : Side.Null;

        /// <summary>The other piece, by its colour: it may be gone by now.</summary>
        public struct SwapChip
        {
            public int id;
            public bool isExist;

            public void SetChip(Chip chip) => (id, isExist) = (chip.id, true);
            public void Reset() => isExist = false;
        }
    }
}
