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
                    slots.Add(Slot(row[x], x, y, x < above.Length && above[x] == 'v', legend));
        }
        field["slots"] = slots;
        field.Remove("plan");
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

    static JsonObject Slot(char letter, int x, int y, bool isSource, JsonObject legend)
    {
        var slot = legend[letter.ToString()]?.DeepClone() as JsonObject ?? letter switch
        {
            '.' => Plain(-1),
            '_' => [],
            _ when Colors.IndexOf(letter) is var color and >= 0 => Plain(color),
            _ => throw new FormatException($"the plan's letter '{letter}' in column {x}, row {y} is not in the legend"),
        };
        slot["position"] = new JsonObject { ["x"] = x, ["y"] = y };
        if (isSource)
            slot["generator"] ??= new JsonObject { ["type"] = nameof(GeneratorSettings.Type.Simple) };
        return slot;
    }

    static JsonObject Plain(int color) => new() { ["chipData"] = new JsonObject { ["type"] = nameof(SimpleChip), ["color"] = color } };

    static JsonArray AllColors(int count) =>
        [.. Chip.chipTypes.Take(count).Select(color => new JsonObject { ["objectType"] = nameof(SimpleChip) + color, ["defaultValue"] = 100 })];
}
