namespace Lirra.Game;

/// <summary>
/// One cell of a field: its neighbours, the piece in it and everything else that lies or hangs there. Of the level's fields
/// one is current; all look-ups by coordinate work on that one.
/// </summary>
public sealed partial class Slot : Component, IShowHideAnimation, IActivation
{
    public const Property SCHEME_DEFAULT = (Property)(-1);
    public const Property SCHEME_NIGHT = Property.Active;

    /// <summary>The slots of each field of the level.</summary>
    public static readonly List<Dictionary<int2, Slot>> fields = [];

    /// <summary>The slots of the current field, in the order in which they are served.</summary>
    public static Dictionary<int2, Slot> all { get; set; } = [];

    Property _properties = SCHEME_DEFAULT;
    Vector3 _contentScale = Vector3.One;
    Chip? _chip;
    SlotGeneratorPrototype? _generator;
    Slot? _teleportFrom;
    SlotTeleport? _teleportTo;
    DropSlotView? _dropSlot;
    Jam? _jam;

    public Slot()
    {
        slotGravity = new(this);
        holder = new(this);
        partitions = new(this);
    }

    public int2 coord { get; set; }

    /// <summary>Which of the level's fields it belongs to.</summary>
    public int fieldIndex { get; set; }

    public SlotGravity slotGravity { get; }

    /// <summary>Everything in the slot besides its piece.</summary>
    public SlotHolder holder { get; }

    public SlotPartition partitions { get; }
    public SlotView view { get; } = new();

    /// <summary>Valid once the field's slots are linked.</summary>
    public SideMap<Slot?> nearSlot { get; } = new();

    public SlotGeneratorPrototype? generator { get => _generator.OrNone(); set => _generator = value; }

    /// <summary>The slot whose teleport leads here.</summary>
    public Slot? teleportFrom { get => _teleportFrom.OrNone(); set => _teleportFrom = value; }

    /// <summary>The way out of this slot to another one that is no neighbour.</summary>
    public SlotTeleport? teleportTo { get => _teleportTo.OrNone(); set => _teleportTo = value; }

    /// <summary>An exit through which collected things leave the board.</summary>
    public DropSlotView? dropSlot { get => _dropSlot.OrNone(); set => _dropSlot = value; }

    public Jam? jam
    {
        get => _jam.OrNone();
        set
        {
            Jam.Flow(this, _jam, value);
            _jam = value;
        }
    }

    public ClipPlayer? anim { get; private set; }

    /// <summary>Beyond the edge of the part of a large field that is in view.</summary>
    public bool outsideOfView { get; set; }

    public int x => coord.x;
    public int y => coord.y;

    /// <summary>The neighbour on a side, if there is one.</summary>
    public Slot? this[Side side] => nearSlot[side];

    /// <summary>The piece in the slot. Handing a piece to a slot takes it out of the one it was in; it stays where it is on screen.</summary>
    public Chip? chip
    {
        get => _chip.OrNone();
        set
        {
            if (_chip.Exists())
                _chip.slot = null;
            _chip = value.OrNone();
            if (_chip == null)
                return;
            _chip.Object.SetParent(Object);
            if (_chip.slot is { } from)
                from.chip = null;
            _chip.slot = this;
            _chip.OnSlotUpdated();
        }
    }

    /// <summary>Puts a piece here for a question only: nothing moves and nobody is told. Whoever lends takes it back.</summary>
    internal void Lend(Chip? piece)
    {
        _chip = piece;
        if (piece != null)
            piece.slot = this;
    }

    public Property Properties
    {
        get => _properties;
        set
        {
            if (_properties == value)
                return;
            UpdateProperties(value);
            _properties = value;
        }
    }

    /// <summary>Whether any of the flags is set.</summary>
    public bool HasProperty(Property property) => (_properties & property) != 0;

    public void AddProperty(Property property) => Properties = _properties | property;
    public void RemoveProperty(Property property) => Properties = _properties & ~property;

    void UpdateProperties(Property value)
    {
        if (((value ^ _properties) & Property.Active) != 0)
            Object.IsActive = (value & Property.Active) != 0;
    }

    public bool visible => !outsideOfView && HasProperty(Property.Visible);

    /// <summary>Size of what lies in the slot.</summary>
    public Vector3 contentScale
    {
        get => _contentScale;
        set
        {
            if (_contentScale == value)
                return;
            _contentScale = value;
            UpdateContentScale();
        }
    }

    public void UpdateContentScale()
    {
        chip?.UpdateContentScale();
        holder.UpdateContentScale();
    }

    /// <summary>Free for a piece: none there, and nothing that blocks, even on its way out.</summary>
    public bool IsEmpty() => chip == null && !holder.IsBlocked(withDestroying: true);

    protected override void OnCreate()
    {
        teleportTo = Get<SlotTeleport>();
        anim = Get<ClipPlayer>();
    }

    /// <summary>Switches everything in the slot on or off; a slot that lies in the dark stays off.</summary>
    public void SetActive(bool value)
    {
        if (value && _properties == SCHEME_NIGHT)
            return;
        if (generator is { } source)
            source.Enabled = value;
        if (teleportTo is { } teleport)
            teleport.Enabled = value;
        (chip?.logic as IActivation)?.SetActive(value);
        holder.SetActive(value);
    }

    public bool IsPlaying() => anim.OrNone()?.IsPlaying == true;

    public void OnShowAnimation() => StartRoutine(ShowRoutine("SlotIn", static listener => listener.OnSlotShowed()));
    public void OnHideAnimation() => StartRoutine(ShowRoutine("SlotOut", static listener => listener.OnSlotHided()));
    public GameObject GetTransform() => Object;

    IEnumerator ShowRoutine(string clip, Action<ISlotEvents> tell)
    {
        anim.OrNone()?.Play(clip);
        while (IsPlaying())
            yield return null;
        foreach (var listener in Object.GetAllBelow<ISlotEvents>())
            tell(listener);
    }

    [Flags]
    public enum Property
    {
        None = 0,
        Active = 1,
        Swapable = 2,
        Matchable = 4,
        Gravity = 8,
        Teleport = 32,
        Generator = 64,

        /// <summary>A match next to it may reach it.</summary>
        Blocks = 128,

        Destroyable = 256,
        Visible = 512,
    }
}
