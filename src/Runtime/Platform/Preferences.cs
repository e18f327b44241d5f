using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lirra.Runtime;

/// <summary>Small settings by name that stay from run to run. <see cref="Save"/> writes them; so does the end of the program.</summary>
public static class Preferences
{
    static JsonObject? values;
    static string? readFrom;
    static bool changed, isUnread;

    static string File => Path.Combine(Folders.Data, "preferences.json");
    static string Older => File + ".old";

    static JsonObject Values
    {
        get
        {
            if (values == null || readFrom != File)
            {
                readFrom = File;
                values = Read();
            }
            return values;
        }
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int missing = 0) => Get(key, missing);
    public static float GetFloat(string key, float missing = 0) => Get(key, missing);
    public static string GetText(string key, string missing = "") => Get(key, missing);

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);
    public static void SetText(string key, string value) => Set(key, value);

    public static void Delete(string key) => changed |= Values.Remove(key);

    public static void DeleteAll()
    {
        Values.Clear();
        changed = true;
    }

    static T Get<T>(string key, T missing) => Values[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : missing;

    /// <summary>Kept as it will be read at the next start: a whole number is a real one, too.</summary>
    static void Set<T>(string key, T value)
    {
        Values[key] = JsonValue.Create(JsonSerializer.SerializeToElement(value));
        changed = true;
    }

    public static void Save()
    {
        if (!changed)
            return;
        try
        {
            if (isUnread)
                throw new IOException("they could not be read, and nothing is written over them");
            SafeFile.Write(File, Encoding.UTF8.GetBytes(Values.ToJsonString(new() { WriteIndented = true })), Older);
            changed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences could not be written: {error.Message}");
        }
    }

    /// <summary>Drops what is in memory, as a new start of the program does.</summary>
    public static void Forget()
    {
        values = null;
        changed = false;
    }

    static JsonObject Read()
    {
        changed = isUnread = false;
        try
        {
            return Read(File) ?? Read(Older) ?? [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{File} can't be read now: {error.Message}");
            isUnread = true;
            return [];
        }
    }

    /// <summary>
    /// Null when there is no such file, or it is damaged. That shows in a text only when it is taken out, so all of them are now. Of a key
    /// that stands there twice the last counts.
    /// </summary>
    static JsonObject? Read(string file)
    {
        try
        {
            if (SafeFile.Read(file) is not { } bytes)
                return null;
            using var text = JsonDocument.Parse(bytes);
            var read = new JsonObject();
            foreach (var entry in text.RootElement.EnumerateObject())
            {
                if (entry.Value.ValueKind == JsonValueKind.String)
                    entry.Value.GetString();
                read[entry.Name] = JsonValue.Create(entry.Value.Clone());
            }
            return read;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or InvalidDataException)
        {
            Log.Error($"{file} is damaged: {error.Message}");
            return null;
        }
    }
}
