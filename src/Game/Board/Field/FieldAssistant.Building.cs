/*
 * Turns a copy of the level's profile into live fields. CreateField removes the old level, runs
 * BuildField for one field after another, adds the level's liquid and switches to field 0;
 * StartLevelRoutine then reads isFieldsCreated to learn whether it worked. BuildField relies on
 * shared state: it makes its field current and starts a new slot dictionary, and later steps find
 * their slots through Slot. Hence folder and slots come first, then links, walls, mechanics and
 * outline.
 */
namespace Lirra.Game;

// From a level's definition to its board: all fields are built within one frame, behind the loading screen.
public sealed partial class FieldAssistant
{
    /// <summary>When it can't be done, <see cref="isFieldsCreated"/> stays false.</summary>
    public IEnumerator CreateField()
    {
        // While this is false, Step leaves gravity and the fields alone, so nothing falls on a
        // half-built board.
        isFieldsCreated = false;
        RemoveField();
        Slot.fields.Clear();
        GravityAnimation.ResetCache();
        var profile = LevelProfileUtils.Current!.GetClone();
        try
        {
            for (var idx = 0; idx < profile.fields.Count; idx++)
                BuildField(profile, idx);
        }
        catch (Exception error)
        {
            // The flag is still false, so StartLevelRoutine gives the life back and ReturnRoutine
            // removes the fields already added.
            Log.Error(this, error);
            yield break;
        }
        AddMechanic(profile.liquidType switch
        {
            LevelProfile.LiquidType.Coffee => Content.GetItem<WaterField>("CoffeeField"),
            LevelProfile.LiquidType.Tears => Content.GetItem<WaterField>("TearsField"),
            _ => null,
        });
        yield return null;
        isFieldsCreated = true;
        SwitchField(0);
    }

    internal void AddMechanic(IFieldMechanic? mechanic)
    {
        if (mechanic != null)
            _fieldMechanics.Add(mechanic);
    }

    void BuildField(LevelProfile profile, int idx)
    {
        var field = new Field(profile, idx);
        fields.Add(field);
        currentField = field;
        var folder = BuildFolder(field, idx);
        // BuildSlot fills Slot.all, while the loops below read field.slots: from here on both must
        // be the same dictionary.
        field.slots = Slot.CreateSlotsField();

        // First everything that lies in a slot, then what needs the slots linked.
        foreach (var settings in field.slotsSettings.Values)
            BuildSlot(profile, field, idx, settings);
        Slot.Initialize();
        foreach (var settings in field.slotsSettings.Values)
            BuildTeleport(settings);
        // A vertical wall belongs to the left edge of its coordinate: one at (3, 2) stands between
        // (2, 2) and (3, 2).
        foreach (var (coord, level) in field.partitions_vertical)
            BuildPartition(coord, level, Side.Left);
        foreach (var (coord, level) in field.partitions_horizontal)
            BuildPartition(coord, level, Side.Bottom);
        foreach (var mechanic in BoardMechanics.All)
            mechanic.Build?.Invoke(field, profile.fields[idx]);

        if (field.IsPanorama())
        {
            var splitters = new GameObject("WallSplitters").Add<WallSplittersController>();
            splitters.InitializeForField(idx);
            AddMechanic(splitters);
        }
        UpdateFieldOutline(field);
        if (profile.gravityAnimation)
            GravityAnimation.Prepare(field);
        foreach (var slot in field.slots.Values)
        {
            slot.view.Initialize(slot);
            if (!field.IsPanorama())
                slot.view.IgnoreMask();
        }
        // Gravity acts only on an active field, so this one rests until the level camera activates
        // it.
        field.SetActive(false);
    }

    static GameObject BuildFolder(Field field, int idx)
    {
        var root = new GameObject($"Slots #{idx}") { Position = new(field.offset, 0) };
        if (!field.IsPanorama())
            return field.folder = root;
        field.mask = root.Add<TrueSpriteMask>();
        field.mask.size = field.GetBaseMaskSize();
        // Slots hang in the wrapper, while the mask stays on its parent. Field.board takes
        // folder.Parent for the window, so the wrapper must lie directly under the root.
        return field.folder = new GameObject("Wrapper", root);
    }

    static void BuildSlot(LevelProfile profile, Field field, int idx, SlotSettings settings)
    {
        var item = Assets.Copy("SlotEmpty", field.folder);
        // Coordinates are centred on the folder: in a field 9 wide, x = 0 lies 4 slots left of the
        // middle and x = 8 lies 4 right.
        item.LocalPosition = field.LocalPosition(settings.position);
        item.Name = $"Slot_{settings.position.x}x{settings.position.y}";
        var slot = item.Get<Slot>()!;
        slot.coord = settings.position;
        slot.fieldIndex = idx;
        // Add throws on a coordinate used twice; the Field constructor has kept only the first of
        // such settings.
        Slot.all.Add(slot.coord, slot);
        slot.slotGravity.gravityDirection = settings.gravity;

        SlotGeneratorPrototype? generator = settings.generator.type switch
        {
            GeneratorSettings.Type.Simple => item.Add<SimpleSlotGenerator>(),
            GeneratorSettings.Type.Hat => item.Add<HatSlotGenerator>(),
            _ => null,
        };
        generator?.InitFromSettings(slot, settings.generator);

        if (SugarChip.IsSugarInTarget(profile))
            slot.dropSlot = BuildDrop(slot, settings);
        foreach (var content in settings.holder.contents)
            slot.PlaceContent(content.name, content.level);
        if (profile.HasTarget(FieldTarget.Jam) || profile.HasTarget(FieldTarget.Duel))
            Jam.JamIt(slot, settings.jam);
        // Colours that the level leaves open, written as -1, were already drawn by the Field
        // constructor.
        slot.CreateChip(settings.chipData, -1);
    }

    /// <summary>The exit through which sugar or oysters leave the slot, if it has one.</summary>
    static DropSlotView? BuildDrop(Slot slot, SlotSettings settings)
    {
        switch (settings.drop_slot_id)
        {
            case SlotSettings.DropSlotType.Oyster:
                return Hang("OysterDrop", slot).Get<DropSlotView>();
            case SlotSettings.DropSlotType.Sugar:
                var drop = Hang("SugarDrop", slot);
                PlaceAtEdge(drop, settings.gravity, 0.4f, 90);
                return drop.Get<DropSlotView>();
            default:
                return null;
        }
    }

    /// <summary>A copy of the template, at its own place under the slot.</summary>
    static GameObject Hang(string template, Slot slot)
    {
        var item = Assets.Copy(template, slot.Object);
        item.Name = template;
        return item;
    }

    /// <param name="distance">from where it is, in slots</param>
    /// <param name="turn">degrees between the side's direction and the picture's</param>
    static void PlaceAtEdge(GameObject item, Side side, float distance, float turn)
    {
        // The step is added to the place the template gives, while the rotation is replaced. A
        // negative distance moves away from the side.
        item.LocalPosition += Step(side) * distance;
        item.Rotation = Angles.ToRotation(new(0, 0, Utils.SideToAngle(side) + turn));
    }

    /// <summary>From a slot's centre to its neighbour's.</summary>
    static Vector3 Step(Side side) => Utils.SideVector(side) * ProjectParameters.main.slot_offset;

    static void BuildTeleport(SlotSettings settings)
    {
        var slot = Slot.GetSlot(settings.position)!;
        if (slot.teleportTo is not { } teleport)
            return;
        // int2.Null means that no teleport is wanted: the one the slot came with goes, and the
        // reference with it.
        if (settings.teleport == int2.Null)
        {
            teleport.Destroy();
            slot.teleportTo = null;
            return;
        }
        teleport.target_postion = settings.teleport;
        teleport.Initialize();
        // A teleport that leads nowhere has taken itself away, and needs no portals.
        if (teleport.target is not { } target)
            return;
        // With gravity downwards in both slots, the entrance moves 0.7 of a slot down from its
        // template's place and the exit 0.7 up; half a slot is the way from centre to edge.
        PlaceAtEdge(Hang(SlotTeleport.teleportInputName, slot), slot.slotGravity.gravityDirection, 0.7f, 90);
        PlaceAtEdge(Hang(SlotTeleport.teleportOutputName, target), target.slotGravity.gravityDirection, -0.7f, -90);
    }

    /// <summary>A wall on one side of a coordinate, known to the slots on both sides of it.</summary>
    static void BuildPartition(int2 coord, int level, Side side)
    {
        var (slot, near) = (Slot.GetSlot(coord), Slot.GetSlot(coord + side));
        // With no slot at the coordinate the neighbour carries the wall, seen from its own side:
        // the left wall of a missing (3, 2) hangs on the right edge of (2, 2).
        var (owner, edge) = slot != null ? (slot, side) : (near, Utils.MirrorSide(side));
        // Between two holes there is nothing to divide.
        if (owner == null)
            return;
        var partition = Assets.Copy<Partition>("Partition", owner.Object);
        partition.level = level;
        partition.Object.LocalPosition = Step(edge) * 0.5f;
        partition.Object.Angle += Utils.SideToAngle(side);
        // Each slot lists the wall under its own side, so a question from either one finds it.
        slot?.partitions.Add(side, partition);
        near?.partitions.Add(Utils.MirrorSide(side), partition);
    }
}
