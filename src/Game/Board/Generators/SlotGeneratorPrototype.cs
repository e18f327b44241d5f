namespace Lirra.Game;

/// <summary>Lets new pieces into the board through its slot, whenever nothing else can fill it.</summary>
public abstract class SlotGeneratorPrototype : Component
{
    /// <summary>Told after every piece.</summary>
    public event Action onGenerate = static () => { };

    float lastTime;

    public Slot slot { get; private set; } = null!;

    /// <summary>Kinds that it may make out of turn; empty leaves that to the field.</summary>
    public LevelProfile.ForcedGeneration forcedGeneration { get; private set; } = new();

    public virtual void InitFromSettings(Slot slot, GeneratorSettings settings)
    {
        slot.generator = this;
        this.slot = slot;
        forcedGeneration = settings.forcedGeneration;
    }

    /// <param name="spawnOffset">from the slot to where the piece comes from</param>
    /// <returns>null when nothing may be made now</returns>
    public abstract Chip? GenerateChip(Vector3 spawnOffset);

    protected override void Step()
    {
        if (CanGenerate())
            Generate();
    }

    bool CanGenerate()
    {
        if (IsFree())
            return true;
        lastTime = Clock.Now;
        return false;
    }

    bool IsFree()
        => slot.chip == null && SessionAssistant.main.Enabled && !slot.holder.IsBlocked(withDestroying: true) && !IsTeleportWaiting()
        && !slot.partitions.HasFallingPartition(true) && !GameCamera.main.IsAnimating;

    /// <summary>Whether a teleport is about to bring a piece here.</summary>
    bool IsTeleportWaiting()
        => slot.teleportFrom is { chip: not null } source && !source.holder.IsBlocked(withDestroying: false) && !source.partitions.HasGravityPartition(false);

    void Generate()
    {
        if (lastTime + ProjectParameters.main.chip_gravity_delay > Clock.Now)
            return;
        lastTime = Clock.Now;
        var side = slot.slotGravity.fallingDirection;
        var offset = Utils.SideVector(side) * ProjectParameters.main.slot_offset;
        if (GenerateChip(offset) is not { } chip)
            return;
        onGenerate();
        chip.SetVelocityFromGravity();
    }

    /// <summary>Makes the named piece, whatever the rules say.</summary>
    public Chip ForceGenerateChip(string chipName, Vector3 spawnOffset)
        => FieldAssistant.main.currentField!.GetNewChip(slot.coord, Object.Position + spawnOffset, chipName);
}
