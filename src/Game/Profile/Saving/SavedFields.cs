/*
 * Maps records to JSON and back through a single Describe method for each record, so that both
 * directions use the same names and order. A SavedFields either has a writer and writes, or has
 * none and fills the fields from the current JSON object in source. Describe passes its fields by
 * reference, and each call does whichever of the two applies. Nested records and lists move source
 * to the inner object and put it back afterwards. Errors are thrown to the caller; when a save
 * file is being read, ProfileFiles then sets the file aside and tries the older one.
 */
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Lirra.Game;

/// <summary>A record of the saved profile. Its one list of fields serves writing and reading.</summary>
interface ISaved
{
    /// <summary>Names every saved field, in the order in which the file has them.</summary>
    void Describe(SavedFields fields);
}

/// <summary>
/// Writes a record's fields as JSON, or fills them from JSON. What the text lacks keeps its value, what it has too much is
/// ignored, and a value of the wrong kind is an error.
/// </summary>
sealed class SavedFields
{
    public static readonly JsonWriterOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, SkipValidation = true };

    readonly Utf8JsonWriter? writer;
    JsonElement source;

    SavedFields(Utf8JsonWriter? writer, JsonElement source) => (this.writer, this.source) = (writer, source);

    public static void Write(Utf8JsonWriter writer, ISaved record) => new SavedFields(writer, default).WriteRecord(record);

    /// <summary>
    /// Fills the record in place: when a value throws, the fields described before it have already
    /// changed, so the record should be dropped.
    /// </summary>
    public static void Read(JsonElement source, ISaved record) => record.Describe(new(null, Object(source)));

    public void Value(string name, ref long value)
    {
        if (writer != null)
            writer.WriteNumber(name, value);
        else if (Find(name, out var found))
            value = found.GetInt64();
    }

    /// <summary>
    /// A fraction or a number outside the range throws instead of being cut: 3000000000 does not
    /// fit here.
    /// </summary>
    public void Value(string name, ref int value)
    {
        if (writer != null)
            writer.WriteNumber(name, value);
        else if (Find(name, out var found))
            value = found.GetInt32();
    }

    public void Value(string name, ref float value)
    {
        // The JSON writer throws on NaN and infinity, which would lose the whole save, so 0 is
        // written instead.
        if (writer != null)
            writer.WriteNumber(name, float.IsFinite(value) ? value : 0);
        else if (Find(name, out var found))
            value = found.GetSingle() is var number && float.IsFinite(number) ? number : throw new FormatException($"'{name}' is no number");
    }

    public void Value(string name, ref double value)
    {
        if (writer != null)
            writer.WriteNumber(name, double.IsFinite(value) ? value : 0);
        else if (Find(name, out var found))
            value = found.GetDouble() is var number && double.IsFinite(number) ? number : throw new FormatException($"'{name}' is no number");
    }

    public void Value(string name, ref bool value)
    {
        if (writer != null)
            writer.WriteBoolean(name, value);
        else if (Find(name, out var found))
            value = found.GetBoolean();
    }

    public void Value(string name, ref string value)
    {
        if (writer != null)
            writer.WriteString(name, value ?? "");
        else if (Find(name, out var found))
            value = found.GetString() ?? "";
    }

    public void Value<T>(string name, ref T value) where T : struct, Enum
    {
        // Reinterprets the enum's memory as an int, so T must have int as its underlying type; a
        // smaller one would touch bytes beside the field. Numbers that the enum doesn't name are
        // accepted.
        if (writer != null)
            writer.WriteNumber(name, Unsafe.As<T, int>(ref value));
        else if (Find(name, out var found))
            Unsafe.As<T, int>(ref value) = found.GetInt32();
    }

    /// <summary>
    /// Stored as an object with one field, as in {"_value": 5}, so the nested level needs Begin and
    /// End.
    /// </summary>
    public void Value(string name, ProtectedLong value)
    {
        if (Begin(name, out var outer))
            Value("_value", ref value._value);
        End(outer);
    }

    public void Value(string name, ProtectedInt value)
    {
        if (Begin(name, out var outer))
            Value("_value", ref value._value);
        End(outer);
    }

    public void Record(string name, ISaved record)
    {
        if (Begin(name, out var outer))
            record.Describe(this);
        End(outer);
    }

    /// <summary>
    /// Replaces the list as a whole, and only after all items are read: an error halfway leaves the
    /// old list. A missing field keeps it as well, while an empty array empties it.
    /// </summary>
    public void List<T>(string name, ref List<T> list) where T : ISaved, new()
    {
        if (writer != null)
        {
            writer.WriteStartArray(name);
            foreach (var item in list)
                WriteRecord(item);
            writer.WriteEndArray();
        }
        else if (Find(name, out var found))
        {
            var outer = source;
            var read = new List<T>(found.GetArrayLength());
            foreach (var item in found.EnumerateArray())
            {
                // Describe looks its names up in source, so each item takes that place in turn. A
                // null item is an error here, although a null field counts as missing.
                source = Object(item);
                var record = new T();
                record.Describe(this);
                read.Add(record);
            }
            (list, source) = (read, outer);
        }
    }

    public void List(string name, ref List<string> list)
        => Values(name, ref list, static (writer, item) => writer.WriteStringValue(item ?? ""), static item => item.GetString() ?? "");

    public void List(string name, ref List<int> list) => Values(name, ref list, static (writer, item) => writer.WriteNumberValue(item), static item => item.GetInt32());
    public void List(string name, ref List<long> list) => Values(name, ref list, static (writer, item) => writer.WriteNumberValue(item), static item => item.GetInt64());

    /// <summary>
    /// The delegates handle one item each. The new list is complete before it is assigned, so an
    /// unreadable item leaves the old one.
    /// </summary>
    void Values<T>(string name, ref List<T> list, Action<Utf8JsonWriter, T> write, Func<JsonElement, T> read)
    {
        if (writer != null)
        {
            writer.WriteStartArray(name);
            foreach (var item in list)
                write(writer, item);
            writer.WriteEndArray();
        }
        else if (Find(name, out var found))
            list = [.. found.EnumerateArray().Select(read)];
    }

    void WriteRecord(ISaved record)
    {
        writer!.WriteStartObject();
        record.Describe(this);
        writer.WriteEndObject();
    }

    /// <returns>whether the nested object's fields are to be named now</returns>
    bool Begin(string name, out JsonElement outer)
    {
        // Set on every path, because the callers hand it to End even when the field is missing.
        outer = source;
        if (writer != null)
            writer.WriteStartObject(name);
        else if (Find(name, out var found))
            source = Object(found);
        else
            return false;
        return true;
    }

    void End(JsonElement outer)
    {
        // Writing always gets here with an object opened by Begin. Reading has no writer and only
        // returns to the outer object.
        writer?.WriteEndObject();
        source = outer;
    }

    /// <summary>
    /// A null counts as missing, so the field keeps the value it had before reading.
    /// </summary>
    bool Find(string name, out JsonElement found) => source.TryGetProperty(name, out found) && found.ValueKind != JsonValueKind.Null;

    /// <summary>
    /// Checked before any lookup, because TryGetProperty works only on objects.
    /// </summary>
    static JsonElement Object(JsonElement element)
        => element.ValueKind == JsonValueKind.Object ? element : throw new FormatException($"expected a record, found {element.ValueKind}");
}
