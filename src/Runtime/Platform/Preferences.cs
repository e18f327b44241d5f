using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lirra.Runtime;

/// <summary>Small settings by name that stay from run to run. <see cref="Save"/> writes them; so does the end of the program.</summary>
public static class Preferences
{
    static JsonObject? values;
    static string? readFrom;
    static bool isUnread;

    /// <summary>What was set or deleted since the last save. All else is as the file has it: another window may have changed that.</summary>
    static readonly HashSet<string> changed = [];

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

    public static void Delete(string key)
    {
        if (Values.Remove(key))
            changed.Add(key);
    }

    public static void DeleteAll()
    {
        foreach (var (key, _) in Values.ToArray())
            Delete(key);
    }

    static T Get<T>(string key, T missing) => Values[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : missing;

    /// <summary>Kept as it will be read at the next start: a whole number is a real one, too.</summary>
    static void Set<T>(string key, T value)
    {
        Values[key] = JsonValue.Create(JsonSerializer.SerializeToElement(value));
        changed.Add(key);
    }

    public static void Save()
    {
        if (changed.Count == 0)
            return;
        try
        {
            if (isUnread)
                throw new IOException("they could not be read, and nothing is written over them");
            if (Read(File, isSaving: true) is { } latest)
            {
                foreach (var key in changed)
                    latest.Remove(key);
                foreach (var key in changed.Where(Has))
                    latest[key] = Values[key]!.DeepClone();
                values = latest;
            }
            SafeFile.Write(File, Encoding.UTF8.GetBytes(Values.ToJsonString(new() { WriteIndented = true })), Older);
            changed.Clear();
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
        changed.Clear();
    }

    static JsonObject Read()
    {
        changed.Clear();
        isUnread = false;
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
    static JsonObject? Read(string file, bool isSaving = false)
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
            if (!isSaving)                                      // else a whole one takes its place now
                Log.Error($"{file} is damaged: {error.Message}");
            return null;
        }
    }
}
