using System.Text.Json.Nodes;

namespace Lirra.Game;

/// <summary>
/// Lets a level file draw a field instead of listing its slots: <c>plan</c> has a text for each row, the top row first, and a
/// letter for each slot.
/// <code>
///   space          no slot
///   v              no slot, but pieces come into the slot below; a row of these alone lies outside the field
///   .              a slot with a plain piece of any colour
///   r g b y p k    a plain piece: red, green, blue, yellow, purple, pink
///   _              a slot that starts empty
///   any letter that the field's <c>legend</c> has: the slot setting written there
/// </code>
/// Pieces fall down unless a second drawing, <c>flow</c>, has another letter at the slot: <c>l r u d</c> for left, right, up and
/// down; a capital one where pieces also come into the board.
/// A field with a plan makes plain pieces of all its colours unless <c>generatedChips</c> says otherwise.
/// </summary>
static class LevelPlan
{
    const string Colors = "rgbypk";

    public static void Expand(JsonObject field)
    {
        if (field["plan"] is not JsonArray plan)
            return;
        var legend = field["legend"] as JsonObject ?? [];
        List<string> rows = [.. plan.Select(row => row!.GetValue<string>())];
        var sources = rows.Count > 1 && rows[0].Trim() is var top && top != "" && top.Trim('v', ' ') == "" ? rows[0] : "";
        if (sources != "")
            rows.RemoveAt(0);
        List<string> flow = field["flow"] is JsonArray drawn ? [.. drawn.Select(row => row!.GetValue<string>())] : [];
        if (flow.Count > 0 && flow.Count != rows.Count)
            throw new FormatException($"its flow has {flow.Count} rows, but the plan {rows.Count}");
        var width = rows.Max(row => row.Length);
        SetSize(field, "width", width);
        SetSize(field, "height", rows.Count);
        // What fits the screen is seen whole.
        if (rows.Count == LevelCheck.MostRows)
            field["viewport_height"] ??= rows.Count;

        // The lowest row comes first: slots are served in this order, and a column falls as one only from below.
        var slots = new JsonArray();
        for (var y = 0; y < rows.Count; y++)
        {
            var row = rows[^(y + 1)];
            var above = y + 1 < rows.Count ? rows[^(y + 2)] : sources;
            for (var x = 0; x < row.Length; x++)
                if (row[x] is not (' ' or 'v'))
                    slots.Add(Slot(row[x], x, y, x < above.Length && above[x] == 'v', flow.Count > 0 ? flow[^(y + 1)].ElementAtOrDefault(x) : default, legend));
        }
        field["slots"] = slots;
        field.Remove("plan");
        field.Remove("flow");
        field.Remove("legend");
        if (field["generatedChips"] == null)
            field["generatedChips"] = AllColors((int?)field["colorCount"] ?? Colors.Length);
    }

    static void SetSize(JsonObject field, string name, int size)
    {
        if (field[name] is { } given && (int)given != size)
            throw new FormatException($"the plan's {name} is {size}, but the field's is {given}");
        field[name] = size;
    }

    static JsonObject Slot(char letter, int x, int y, bool isSource, char flow, JsonObject legend)
    {
        var slot = legend[letter.ToString()]?.DeepClone() as JsonObject ?? letter switch
        {
            '.' => Plain(-1),
            '_' => [],
            _ when Colors.IndexOf(letter) is var color and >= 0 => Plain(color),
            _ => throw new FormatException($"the plan's letter '{letter}' in column {x}, row {y} is not in the legend"),
        };
        slot["position"] = new JsonObject { ["x"] = x, ["y"] = y };
        if (flow is not (default(char) or ' ' or '.'))
            slot["gravity"] = char.ToLowerInvariant(flow) switch
            {
                'l' => nameof(Side.Left),
                'r' => nameof(Side.Right),
                'u' => nameof(Side.Top),
                'd' => nameof(Side.Bottom),
                _ => throw new FormatException($"the flow's letter '{flow}' in column {x}, row {y} is none of l, r, u, d"),
            };
        if (isSource || char.IsUpper(flow))
            slot["generator"] ??= new JsonObject { ["type"] = nameof(GeneratorSettings.Type.Simple) };
        return slot;
    }

    static JsonObject Plain(int color) => new() { ["chipData"] = new JsonObject { ["type"] = nameof(SimpleChip), ["color"] = color } };

    static JsonArray AllColors(int count) =>
        [.. Chip.chipTypes.Take(count).Select(color => new JsonObject { ["objectType"] = nameof(SimpleChip) + color, ["defaultValue"] = 100 })];
}
