using System.Text.Json.Serialization;

namespace Lirra.Game;

/// <summary>How one slot of a field starts.</summary>
public sealed class SlotSettings
{
    /// <summary>Columns count from the left, rows from the bottom.</summary>
    public int2 position;

    /// <summary>What lies in the slot besides its piece, in any order.</summary>
    public SlotHolder holder = new();

    /// <summary>Where pieces fall out of this slot.</summary>
    public Side gravity = Side.Bottom;

    /// <summary>The slot that pieces leave through here; <see cref="int2.Null"/> for none.</summary>
    public int2 teleport = int2.Null;

    public ChipData chipData = new();

    /// <summary>"Jam A", "Jam B" or empty; only for levels about jam.</summary>
    public string jam = "";

    /// <summary>Most slots have none and share one empty record, so it is replaced, not changed.</summary>
    public GeneratorSettings generator = GeneratorSettings.None;
    public DropSlotType drop_slot_id;

    [JsonConstructor]
    public SlotSettings() { }

    public SlotSettings(int x, int y) : this(new int2(x, y)) { }

    public SlotSettings(int2 position) => this.position = position;

    /// <summary>A copy with its own piece; the other records are shared unless the copy is deep.</summary>
    public SlotSettings GetClone(bool deepCopy)
    {
        var copy = (SlotSettings)MemberwiseClone();
        copy.chipData = chipData.GetClone();
        if (deepCopy)
        {
            copy.holder = holder.GetClone();
            copy.generator = generator.GetClone();
        }
        return copy;
    }

    public enum DropSlotType
    {
        None = 0,
        Sugar = 1,
        Oyster = 2,
    }

    public enum OverlayType
    {
        None = 0,
        WaterDrop = 1,
    }

    public sealed class SlotHolder
    {
        public List<SlotContent> contents = [];

        public bool Have(string name) => Item(name) != null;
        public SlotContent? Item(string name) => contents.Find(content => content.name == name);
        public bool Remove(string name) => Item(name) is { } found && contents.Remove(found);

        /// <summary>Whether all contents leave room for a piece. One that the catalogue doesn't know leaves none.</summary>
        public bool CanItContainChip(Dictionary<string, SessionAssistant.SlotContentInfo> infos)
            => contents.All(content => infos.TryGetValue(content.name, out var info) && info.chip);

        public SlotHolder GetClone() => new() { contents = [.. contents.Select(content => content.GetClone())] };
    }

    public sealed class SlotContent
    {
        /// <summary>Name of the template.</summary>
        public string name = "";

        public int level;

        public SlotContent GetClone() => (SlotContent)MemberwiseClone();
    }

    /// <summary>A piece to make.</summary>
    public class ChipDataContent
    {
        /// <summary>Name in the session's catalogue of pieces; empty for none.</summary>
        public string type = "";

        public OverlayType overlayType;

        /// <summary>Colour id of a coloured kind; below 0 for any of the field's colours.</summary>
        public int color;

        public int level;
        public Side side;

        public ChipData CreateChipData() => new() { type = type, overlayType = overlayType, color = color, level = level, side = side };

        public ChipDataContent GetClone() => (ChipDataContent)MemberwiseClone();
    }

    /// <summary>The piece that a slot starts with.</summary>
    public sealed class ChipData : ChipDataContent
    {
        /// <summary>What the piece may release if it is a surprise hat.</summary>
        public List<LevelProfile.SurpiseHatRule> hatRules = [];

        public new ChipData GetClone()
        {
            var copy = (ChipData)MemberwiseClone();
            copy.hatRules = [.. hatRules.Select(rule => rule.GetClone())];
            return copy;
        }
    }
}
