namespace Lirra.Game;

/// <summary>The way out of a slot to one that is no neighbour: a piece that rests at the entrance shrinks away and grows at the exit.</summary>
public sealed class SlotTeleport : Component
{
    public const string teleportInputName = "TeleportInput";
    public const string teleportOutputName = "TeleportOutput";

    const float SamePlace = 1e-10f;

    Slot? exit;
    GameObject? _teleportInput, _teleportOutput;
    ParticleView? inputRays, outputRays;

    /// <summary>Seconds for which the rays play after a piece has gone through.</summary>
    public float maxWorkingTime = 0.5f;

    /// <summary>The entrance.</summary>
    public Slot slot { get; private set; } = null!;

    /// <summary>The exit.</summary>
    public Slot? target => exit.OrNone();

    public int2 target_postion { get; set; }

    /// <summary>Game time at which a piece last went in.</summary>
    public float startTime { get; private set; } = -10;

    public GameObject? teleportInput => _teleportInput.OrNone() ?? (_teleportInput = slot.Object.Child(teleportInputName));
    public GameObject? teleportOutput => _teleportOutput.OrNone() ?? (_teleportOutput = target?.Object.Child(teleportOutputName));

    protected override void OnCreate()
    {
        slot = Get<Slot>()!;
        slot.teleportTo = this;
    }

    /// <summary>Links entrance and exit. Without a slot at the exit there is no teleport.</summary>
    public void Initialize()
    {
        if (!Enabled)
            return;
        exit = Slot.GetSlot(target_postion);
        if (exit != null)
        {
            exit.teleportFrom = slot;
            return;
        }
        slot.teleportTo = null;
        Destroy();
    }

    public bool CanTeleport()
        => slot.chip is { busy: false, destroying: false, slot: not null } chip
        && target is { chip: null } end
        && !slot.holder.IsBlocked(withDestroying: true) && !end.holder.IsBlocked(withDestroying: true)
        && slot.HasProperty(Slot.Property.Teleport) && end.HasProperty(Slot.Property.Teleport)
        && !slot.partitions.HasGravityPartition(true) && !end.partitions.HasFallingPartition(true)
        && Vector3.DistanceSquared(chip.Object.Position, slot.Object.Position) < SamePlace;

    protected override void Step()
    {
        if (Clock.Now > startTime + maxWorkingTime)
        {
            Shine(inputRays, false);
            Shine(outputRays, false);
        }
        if (!CanTeleport())
            return;
        startTime = Clock.Now;
        if (slot.view.visible)
            Shine(inputRays ??= Rays(teleportInput), true);
        if (target!.view.visible)
            Shine(outputRays ??= Rays(teleportOutput), true);
        TeleportChip(slot.chip!, target);
    }

    static ParticleView? Rays(GameObject? marker) => marker?.Child("TeleportRays")?.Get<ParticleView>();

    /// <summary>Rays that play go on in their own rhythm, however many pieces pass.</summary>
    static void Shine(ParticleView? rays, bool value)
    {
        if (!rays.Exists() || rays.IsEmitting == value)
            return;
        if (value)
            rays.Play();
        else
            rays.Stop();
    }

    public void TeleportChip(Chip chip, Slot target) => StartRoutine(TeleportRoutine(chip, target));

    static IEnumerator TeleportRoutine(Chip chip, Slot target)
    {
        // The piece belongs to the exit from the start, so that nothing else comes there.
        chip.teleporting = true;
        target.chip = chip;
        chip.busy = true;

        var slotTime = ProjectParameters.main.slot_offset / ProjectParameters.main.chip_max_velocity;
        var speed = MathF.Max(2 * chip.Object.LocalScale.X / slotTime, 20) * 1.5f;
        while (true)
        {
            if (!chip.Exists())
                yield break;
            if (chip.destroying || chip.Object.LocalScale.X == 0)
                break;
            chip.Object.LocalScale = Towards(chip.Object.LocalScale, Vector3.UnitZ, Clock.Delta * speed * 1.5f);
            yield return null;
        }

        chip.Object.LocalPosition = Vector3.Zero;
        speed = MathF.Max(2 / slotTime, 20) * 1.5f;
        while (!chip.destroying && chip.Object.LocalScale != chip.RestScale)
        {
            chip.Object.LocalScale = Towards(chip.Object.LocalScale, chip.RestScale, Clock.Delta * speed);
            yield return null;
            if (!chip.Exists())
                yield break;
        }
        if (chip.destroying)
        {
            chip.Object.LocalScale = chip.RestScale;
            yield break;
        }

        AudioAssistant.main.Shot("ChipFromTeleport");
        if (chip.slot is not { } now)
            yield break;
        chip.teleporting = false;
        chip.busy = false;
        now.slotGravity.GravityReaction(ignoreDelay: true);
        if (chip.slot == now)
            SessionAssistant.main.OnChipHitted(chip);
    }

    static Vector3 Towards(Vector3 from, Vector3 to, float most)
    {
        var way = to - from;
        return way.Length() <= most ? to : from + Vector3.Normalize(way) * most;
    }
}
