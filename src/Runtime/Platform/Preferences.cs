using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lirra.Runtime;

/// <summary>Small settings by name that stay from run to run. <see cref="Save"/> writes them; so does the end of the program.</summary>
public static class Preferences
{
    static JsonObject? values;
    static string? readFrom;
    static bool changed;

    static string File => Path.Combine(Folders.Data, "preferences.json");

    static JsonObject Values
    {
        get
        {
            if (values == null || readFrom != File)
                values = Read(readFrom = File);
            return values;
        }
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int missing = 0) => Get(key, missing);
    public static float GetFloat(string key, float missing = 0) => Get(key, missing);
    public static string GetText(string key, string missing = "") => Get(key, missing);

    public static void SetInt(string key, int value) => Set(key, JsonValue.Create(value));
    public static void SetFloat(string key, float value) => Set(key, JsonValue.Create(value));
    public static void SetText(string key, string value) => Set(key, JsonValue.Create(value));

    public static void Delete(string key) => changed |= Values.Remove(key);

    public static void DeleteAll()
    {
        Values.Clear();
        changed = true;
    }

    static T Get<T>(string key, T missing) => Values[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : missing;

    static void Set(string key, JsonValue? value)
    {
        Values[key] = value;
        changed = true;
    }

    /// <summary>Writes a new file beside the old one and puts it in its place, so that there is always a whole one.</summary>
    public static void Save()
    {
        if (!changed)
            return;
        try
        {
            Directory.CreateDirectory(Folders.Data);
            System.IO.File.WriteAllText(File + ".new", Values.ToJsonString(new() { WriteIndented = true }));
            System.IO.File.Move(File + ".new", File, overwrite: true);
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

    static JsonObject Read(string file)
    {
        changed = false;
        if (!System.IO.File.Exists(file))
            return [];
        try
        {
            return JsonNode.Parse(System.IO.File.ReadAllText(file)) as JsonObject ?? throw new JsonException("it holds no object");
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} could not be read, the preferences start anew: {error.Message}");
            return [];
        }
    }
}
