/*
 * Runs a coloured chip that, once destroyed, leaves something drawn by weight from its rules.
 * Destroying plays the merge, the flight to the target bar or the burst, and calls Open where the
 * slot may be filled. Open detaches the chip and has CreateObject fill the slot once, by a fitting
 * rule of the hat, else one of the field, else through SimpleSlotGenerator.
 * FindWeightsForGeneration and CanGenerateElement decide what fits at a coordinate.
 */
namespace Lirra.Game;

/// <summary>A cap that matches like a plain piece of its colour, and leaves what sat under it.</summary>
public sealed class SurpriseHat : ColoredChip
{
    static readonly string[] clipNames = ["Destroying", "Collecting"];

    /// <summary>What it may leave; without any that fits the field's own rules count.</summary>
    public readonly List<LevelProfile.SurpiseHatRule> rules = [];

    bool isOpen;

    public override string GetChipType() => "SurpriseHat";
    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public override bool CanBeReplacedByBooster() => false;
    public override bool IsSeedable() => false;

    public override void SetData(SlotSettings.ChipData chipData)
    {
        rules.Clear();
        rules.AddRange(chipData.hatRules);
    }

    public override IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        // Kept now, because Open detaches the chip and still needs the place where it stood.
        var slot = chip.slot;
        PlayBurst(affectorType);
        yield return null;
        var session = SessionAssistant.main;
        // With 5 in total and 5 done this is false, and the hat plays its burst instead of flying
        // to the bar.
        var isWanted = session.surpriseHatCountTotal - session.surpriseHatCountDone.Value > 0;
        if (CollapseTarget is { } target)
        {
            yield return Merging.Run(chip, target, isWanted);
            Open(slot);
        }
        if (isWanted && ChipTargetBar.main is { } bar)
        {
            chip.ResetImpulse();
            // Comes before the flight, so the slot is filled while the hat is still on its way.
            // After a merge it is open already, and nothing more is created.
            Open(slot);
            yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.SurpriseHat, CollapseTarget != null);
            yield return Play("Collecting");
        }
        else
            yield return Play("Destroying");
        Open(slot);
    }

    IEnumerator Play(string clip)
    {
        chip.Play(clip);
        while (chip.IsPlaying(clip))
            yield return null;
    }

    /// <summary>Once: whichever way it goes.</summary>
    void Open(Slot? slot)
    {
        // Has to come first: CreateObject fills only a slot whose chip is null, and the hat itself
        // would count.
        chip.ParentRemove();
        if (isOpen)
            return;
        isOpen = true;
        CreateObject(slot);
    }

    public void CreateObject(Slot? slot)
    {
        if (slot is not { IsGone: false, chip: null })
            return;
        var rule = FindRule(slot.coord, rules) ?? FindRule(slot.coord, FieldAssistant.main.currentField!.allHatsRules);
        if (rule == null || !Create(slot, rule))
            SimpleSlotGenerator.SimpleGenerate(slot.Object.Position, slot);
        SessionAssistant.main.GetMovementID();
    }

    /// <returns>false when its piece has no colour that may come</returns>
    static bool Create(Slot slot, LevelProfile.SurpiseHatRule rule)
    {
        // Blockers go in before the piece and stay even if it then fails; those that count as
        // targets raise the total.
        foreach (var content in rule.holder.contents)
            (slot.CreateSlotContent(content) as IIncrementTargetTotalCount)?.IncTotalCount(true);
        if (rule.chipDataContent.type == "")
            return true;
        var data = new SlotSettings.ChipData
        {
            type = rule.chipDataContent.type, color = rule.chipDataContent.color, level = rule.chipDataContent.level,
            side = rule.chipDataContent.side, overlayType = rule.chipDataContent.overlayType,
        };
        if (FindInfo(data.type) is { color: true } && data.color < 0)
        {
            var colors = AllowedColors(data.type, slot.coord);
            // FindRule passed the rule only while some colour could come, so this catches a change
            // since then. The false makes CreateObject fall back to the simple generator.
            if (colors.Count == 0)
                return false;
            data.color = colors[Dice.Range(0, colors.Count)];
        }
        if (slot.CreateChip(data, Solution.MaxId)?.IsBooster() == true)
            AnimationAssistant.main.PlayEffect("AddBooster", slot.Object.Position);
        return true;
    }

    // Which rules fit

    static LevelProfile.SurpiseHatRule? FindRule(int2 coord, List<LevelProfile.SurpiseHatRule> rules) => FindWeightsForGeneration(coord, rules).RandomNext();

    public static RandomWeights<LevelProfile.SurpiseHatRule> FindWeightsForGeneration(int2 coord, List<LevelProfile.SurpiseHatRule> rules)
    {
        var weights = new RandomWeights<LevelProfile.SurpiseHatRule>();
        foreach (var rule in rules)
        {
            // Where its blockers can't be, the piece may come alone.
            var fitting = CanGenerateElement(rule, coord) ? rule : rule.chipDataContent.type == "" ? null : rule.CloneWithoutHolderRules();
            // The rule itself was tested above, so only a clone needs a second test. If a rule's
            // blocker can't be here but its piece can, the clone enters the draw with its own
            // value; a value of 0 or less keeps it out.
            if (fitting != null && (fitting == rule || CanGenerateElement(fitting, coord)) && fitting.GetCurrentValue() is var weight and > 0)
                weights.AddWeight(fitting, weight);
        }
        return weights;
    }

    public static bool CanGenerateElement(LevelProfile.SurpiseHatRule rule, int2 coord)
    {
        if (Slot.GetSlot(coord) is not { } slot || !rule.holder.contents.TrueForAll(content => Field.CanGenerateElement(content.name, coord)))
            return false;
        var piece = rule.chipDataContent;
        if (piece.type == "")
            return true;
        if (!slot.holder.CanContainChip() || piece.overlayType == SlotSettings.OverlayType.WaterDrop && !Field.CanGenerateElement("WaterDrop", coord))
            return false;
        // A type without an entry in chipInfos is treated as colourless and asked for by its bare
        // name; a coloured one is asked for with the colour's name appended.
        if (FindInfo(piece.type) is not { color: true })
            return Field.CanGenerateElement(piece.type, coord);
        return piece.color < 0 ? AllowedColors(piece.type, coord).Count > 0
            : piece.color < Chip.chipTypes.Length && Field.CanGenerateElement(piece.type + Chip.chipTypes[piece.color], coord);
    }

    static SessionAssistant.ChipInfo? FindInfo(string type) => SessionAssistant.main.chipInfos.Find(info => info.name == type);

    static List<int> AllowedColors(string type, int2 coord)
        => [.. Enumerable.Range(0, FieldAssistant.main.currentField!.colorCount).Where(color => Field.CanGenerateElement(type + Chip.chipTypes[color], coord))];
}
