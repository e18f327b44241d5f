namespace Lirra.Game;

// Putting things into a slot. Their objects carry the name of their template: rules and targets count by it.
public sealed partial class Slot
{
    public ISlotContent CreateSlotContent(SlotSettings.SlotContent settingContent) => CreateSlotContent(settingContent.name, settingContent.level);

    /// <summary>Makes a content that solutions already under way don't hit.</summary>
    public ISlotContent CreateSlotContent(string contentType, int level)
    {
        var content = PlaceContent(contentType, level);
        content.bornAfterSolutionId = Solution.MaxId;
        return content;
    }

    internal ISlotContent PlaceContent(string contentType, int level)
    {
        var content = Place(contentType).Get<ISlotContent>() ?? throw new InvalidOperationException($"Template '{contentType}' has no content of slots");
        content.level = level;
        holder.Add(content);
        content.Initialize();
        return content;
    }

    /// <summary>Takes away the piece that stands where a group builds something. It was never in play, so no target counts it.</summary>
    internal void MakeRoom()
    {
        if (chip is not { } piece)
            return;
        piece.ParentRemove();
        piece.targetValue = 0;
        piece.Object.DestroyNow();
    }

    /// <summary>A copy of the template in the middle of this slot.</summary>
    GameObject Place(string template)
    {
        var item = Assets.Copy(template, Object);
        item.LocalPosition = Vector3.Zero;
        item.Name = template;
        return item;
    }

    /// <returns>null when the data names no piece or the slot has no room for one</returns>
    public Chip? CreateChip(SlotSettings.ChipData? chipData, int bornAfterSolutionId)
    {
        if (chipData is null or { type: "" } || !holder.CanContainChip())
            return null;
        if (SessionAssistant.main.chipInfos.Find(info => info.name == chipData.type) is not { } info)
            return null;
        var template = info.contentName;
        if (info.color)
        {
            if (chipData.color < 0)
                chipData.color = Dice.Range(0, FieldAssistant.main.currentField!.colorCount);
            template += Chip.chipTypes[Math.Clamp(chipData.color, 0, Chip.colors.Length - 1)];
        }
        if (chip is { chipType: "FakeChip" })
            MakeRoom();
        var piece = Place(template).Get<Chip>()!;
        chip = piece;
        piece.logic.SetData(chipData);
        piece.bornAfterSolutionId = bornAfterSolutionId;
        if (chipData.overlayType == SlotSettings.OverlayType.WaterDrop)
            piece.AddNewWear("WaterDrop");
        FieldAssistant.main.currentField!.maskDirty = true;
        if (SessionAssistant.main.State == SessionAssistant.SessionState.BonusMatching)
            piece.extraReward = SessionAssistant.main.CurrentReward.GetGoldForPowerup(piece.chipType);
        return piece;
    }
}
