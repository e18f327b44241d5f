/*
 * Serves a slot with pieces that come out of a hat. InitFromSettings places a HatGeneratorView and
 * takes the level's portions, and OnStart lets the view react through onGenerate. GenerateChip
 * draws a kind, tries to make it, and falls back on SimpleSlotGenerator when the draw or the
 * field's rules give nothing. The ChipAppear routine then scales the new piece while it falls.
 */
using HatGeneratorPortion = Lirra.Game.GeneratorSettings.HatSettings.HatGeneratorPortion;

namespace Lirra.Game;

/// <summary>A hat above its slot that releases what the level gives it, and ordinary pieces when the draw gives nothing.</summary>
public sealed class HatSlotGenerator : SlotGeneratorPrototype
{
    const float HatDistance = 1.1f;

    GeneratorSettings.HatSettings.HatGeneratorPortions _portions = new();

    public HatGeneratorView hatView { get; private set; } = null!;

    /// <summary>Where its pieces fall.</summary>
    public FallingPath fallingPath { get; private set; } = null!;

    public override void InitFromSettings(Slot slot, GeneratorSettings settings)
    {
        // SetupGraphics reads the inherited slot, not the parameter, so the base has to be
        // initialised before it.
        base.InitFromSettings(slot, settings);
        fallingPath = new(slot);
        SetupGraphics(settings);
        _portions = settings.hat.portions;
    }

    void SetupGraphics(GeneratorSettings settings)
    {
        hatView = Assets.Copy<HatGeneratorView>("HatGenerator", slot.Object);
        hatView.Object.Name = "HatGeneratorView";
        hatView.InitFromSettings(settings.hat);
        PlaceHatAtTop();
    }

    /// <summary>The hat stands where the pieces come from, its opening towards the slot.</summary>
    void PlaceHatAtTop()
    {
        // The hat goes on the side opposite to gravity: with gravity to the Left it stands 1.1 to
        // the right, turned by -90. The default serves Bottom and any other value, with the hat
        // upright.
        var (position, angle) = slot.slotGravity.gravityDirection switch
        {
            Side.Top => (new Vector3(0, -HatDistance, 0), 180),
            Side.Left => (new Vector3(HatDistance, 0, 0), -90),
            Side.Right => (new Vector3(-HatDistance, 0, 0), 90),
            _ => (new Vector3(0, HatDistance, 0), 0),
        };
        hatView.Object.LocalPosition = position;
        hatView.Object.Angle = angle;
    }

    /// <summary>
    /// Needs hatView, which is null until InitFromSettings has run.
    /// </summary>
    protected override void OnStart() => onGenerate += hatView.OnGenerate;

    /// <summary>The kinds that the hat can release.</summary>
    public List<HatGeneratorPortion> GetGenerationChips() => _portions.GetTypes(true);

    public bool IsChipGenerated(string name) => GetGenerationChips().Exists(kind => kind.ToString() == name);

    public override Chip? GenerateChip(Vector3 spawnOffset)
    {
        var chip = _portions.Random(out var kind, 1) ? GenerateChip(kind, spawnOffset) : null;
        // This generator isn't a SimpleSlotGenerator, so SimpleGenerate draws by the field's
        // weights and wears. It can give null as well, when no kind may be made.
        chip ??= SimpleSlotGenerator.SimpleGenerate(Object.Position + spawnOffset, slot);
        if (chip != null)
        {
            if (chip.GetBelow<SpineSpriteController>() is { } skeleton)
                skeleton.awakeAnimation = "";
            chip.Stop("Awake");
            StartRoutine(ChipAppear(chip));
        }
        AudioAssistant.main.Shot("HatGeneratorActivation");
        return chip;
    }

    Chip? GenerateChip(HatGeneratorPortion type, Vector3 spawnOffset)
    {
        var field = FieldAssistant.main.currentField;
        if (slot == null || field == null)
            return null;
        var (coord, position, name) = (slot.coord, Object.Position + spawnOffset, type.ToString());
        switch (type)
        {
            case HatGeneratorPortion.TearDrop:
                // Asked before anything is created, so a refusal leaves no piece behind and the
                // caller's fallback takes over.
                if (!Field.CanGenerateElement("WaterDrop", coord))
                    return null;
                var drop = field.GetNewSimpleChip(coord, position);
                drop.AddNewWear("WaterDrop");
                return drop;
            // The ranges follow the enum's order, so a member put between their ends would fall
            // into the case. The member's name serves as the kind's name.
            case >= HatGeneratorPortion.CrossBomb and <= HatGeneratorPortion.VLineBomb:
                return Field.CanGenerateElement(name, coord) ? field.GetNewBooster(coord, name, position, 0) : null;
            case >= HatGeneratorPortion.MoveChip1 and <= HatGeneratorPortion.MoveChip3:
                // The distance from MoveChip1 becomes movesCount, so MoveChip1 itself gives 0.
                return GenerateMoveChip(field, coord, position, type - HatGeneratorPortion.MoveChip1);
            case >= HatGeneratorPortion.Cookie and <= HatGeneratorPortion.CoffeeCup:
                return Field.CanGenerateElement(name, coord) ? field.GetNewChip(coord, position, name) : null;
            default:
                return null;
        }
    }

    static Chip? GenerateMoveChip(Field field, int2 coord, Vector3 position, int movesCount)
    {
        var color = Dice.Range(0, LevelProfileUtils.Current?.currentField.colorCount ?? Chip.colors.Length);
        // One index picks the name, id and colour, so chipTypes and colors must keep the same
        // order.
        var name = "MoveChip" + Chip.chipTypes[color];
        if (!Field.CanGenerateElement(name, coord))
            return null;
        var chip = field.GetNewChip(coord, position, name);
        chip.id = color;
        chip.chipColor = Chip.colors[color];
        chip.Get<MoveChip>()!.movesCount = movesCount;
        return chip;
    }

    /// <summary>The piece leaves the hat small and grows over the second half of its way.</summary>
    static IEnumerator ChipAppear(Chip chip)
    {
        const float StartScale = 0.1f;
        var slot = chip.slot;
        var startDistance = chip.Object.LocalPosition.Length();
        // Ends when the piece changes slot or is being destroyed. A start distance of 0 is left
        // out because the scale divides by it.
        while (startDistance > 0 && chip.Exists() && chip.slot == slot && !chip.destroying)
        {
            // From a start of 1.1, the share of RestScale is 0.1 down to a distance of 0.55, then
            // 0.55 at 0.275 and 1 at 0.
            var distance = chip.Object.LocalPosition.Length();
            // Its full size is asked for each time: a drop around it makes it smaller only once it is on its way.
            chip.Object.LocalScale = chip.RestScale * float.Lerp(StartScale, 1, Math.Clamp((0.5f - distance / startDistance) * 2, 0, 1));
            // Tested after the scale is set, so the piece arrives at full size.
            if (distance == 0)
                yield break;
            yield return null;
        }
    }
}
