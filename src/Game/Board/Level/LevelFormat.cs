/*
 * Sets up the serializer that LevelFile uses in both directions. KeepFields reduces each class to
 * its public fields and has IsDefault compare every value with a fresh object of the same class,
 * so a written file holds only what differs. On reading, a field that is absent therefore keeps
 * the default of its class, and changing such a default changes the levels that leave it out.
 * Converters take over vectors, coordinates and partitions.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Lirra.Game;

/// <summary>How level files write the fields of a level: by name, enumerations by name or number, defaults left out.</summary>
static class LevelFormat
{
    /// <summary>
    /// One untouched object per class, the measure for its defaults. Nothing may write to these, or
    /// values would be left out wrongly.
    /// </summary>
    static readonly ConcurrentDictionary<Type, object> fresh = [];

    /// <summary>
    /// Disallow makes a misspelt name an error instead of a silent default. Names of properties
    /// that KeepFields removes are refused too.
    /// </summary>
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        Converters = { new JsonStringEnumConverter(), new VectorConverter(), new CoordinateConverter(), new PartitionConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepFields } },
    };

    /// <summary>Public fields are the file's; properties belong to the running game.</summary>
    static void KeepFields(JsonTypeInfo type)
    {
        // Lists and types with a converter aren't of kind Object. Structs keep all their members
        // and are written whole.
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsValueType)
            return;
        // Runs backwards because RemoveAt moves the later entries down.
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i] is { AttributeProvider: FieldInfo member } property)
                property.ShouldSerialize = (owner, value) => !IsDefault(owner, member, value);
            else
                type.Properties.RemoveAt(i);
    }

    static bool IsDefault(object owner, FieldInfo member, object? value)
    {
        // Takes the owner's runtime type, so a subclass is measured by its own defaults. It needs
        // a constructor without parameters.
        var usual = member.GetValue(fresh.GetOrAdd(owner.GetType(), static type => Activator.CreateInstance(type)!));
        // Equals settles numbers, enumerations and nulls: a Portion.min of -1 is left out, 0 is
        // written. Two equal lists are still different objects, so these are compared by their
        // JSON text.
        return Equals(value, usual) || value != null && usual != null && !value.GetType().IsValueType
            && JsonSerializer.Serialize(value, Options) == JsonSerializer.Serialize(usual, Options);
    }

    sealed class VectorConverter : JsonConverter<Vector2>
    {
        /// <summary>
        /// Read and written without the level options on purpose: x and y are properties of a class
        /// here, and KeepFields would remove them.
        /// </summary>
        sealed record Place(float x, float y);

        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            => JsonSerializer.Deserialize<Place>(ref reader) is { } place ? new(place.x, place.y) : default;

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options)
            => JsonSerializer.Serialize(writer, new Place(value.X, value.Y));
    }

    /// <summary>A record of x and y, or the text "4x7".</summary>
    sealed class CoordinateConverter : JsonConverter<int2>
    {
        sealed record Place(int x, int y);

        public override int2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            => reader.TokenType == JsonTokenType.String ? int2.Parse(reader.GetString()!)
                : JsonSerializer.Deserialize<Place>(ref reader) is { } place ? new(place.x, place.y) : default;

        /// <summary>
        /// Writes the record even if the file had the text form, so "4x7" comes back as x 4 and y
        /// 7.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, int2 value, JsonSerializerOptions options)
            => JsonSerializer.Serialize(writer, new Place(value.x, value.y));
    }

    /// <summary>Two lists: the coordinates, and the level of the wall at each.</summary>
    sealed class PartitionConverter : JsonConverter<LevelProfile.FieldSettings.SDictionary>
    {
        /// <summary>
        /// Uses fields, unlike Place, because it goes through the level options, which its
        /// coordinates need for their converter. Entries belong together by index.
        /// </summary>
        sealed class Lists
        {
            public List<int2> keys = [];
            public List<int> values = [];
        }

        public override LevelProfile.FieldSettings.SDictionary Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var lists = JsonSerializer.Deserialize<Lists>(ref reader, options)!;
            var walls = new LevelProfile.FieldSettings.SDictionary { keys = lists.keys, values = lists.values };
            // Called only once both lists are in place, as the counterpart of OnBeforeSerialize,
            // which Write calls before it reads them.
            walls.OnAfterDeserialize();
            return walls;
        }

        public override void Write(Utf8JsonWriter writer, LevelProfile.FieldSettings.SDictionary value, JsonSerializerOptions options)
        {
            value.OnBeforeSerialize();
            JsonSerializer.Serialize(writer, new Lists { keys = value.keys, values = value.values }, options);
        }
    }
}
