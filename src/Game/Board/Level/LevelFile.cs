using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lirra.Game;

/// <summary>
/// Levels as files: assets/levels/FOLDER/NAME.json holds the fields of <see cref="LevelProfile"/> by their names, without those at
/// their defaults, and may draw its slots as a plan (<see cref="LevelPlan"/>).
/// </summary>
public static class LevelFile
{
    static readonly JsonDocumentOptions reading = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>All levels of a folder in the order of their names. One that can't be played is left out, and the log says why.</summary>
    public static List<LevelProfile> LoadFolder(string folder)
    {
        var levels = new List<LevelProfile>();
        foreach (var path in FilesOf(folder))
            try
            {
                var level = Load(path);
                if (levels.Find(other => other.levelID == level.levelID) is { } twin)
                    throw new LevelException(path, $"the level '{twin.name}' has the same levelID '{level.levelID}'");
                levels.Add(level);
            }
            catch (LevelException error)
            {
                Log.Error(error.Message);
            }
        return levels;
    }

    /// <summary>How many levels the folder has; reads none.</summary>
    public static int Count(string folder) => FilesOf(folder).Count();

    static IEnumerable<string> FilesOf(string folder) => Assets.Files(Path.Combine("levels", folder), "*.json");

    /// <summary>Loads one level and checks that it can be played.</summary>
    public static LevelProfile Load(string path)
    {
        try
        {
            var level = Read(File.ReadAllText(path), Path.GetFileNameWithoutExtension(path));
            if (LevelCheck.FindFault(level) is { } fault)
                throw new LevelException(path, fault);
            return level;
        }
        catch (Exception error) when (error is not LevelException)
        {
            throw new LevelException(path, error.Message);
        }
    }

    /// <summary>Turns the text of a level file into a level, unchecked.</summary>
    public static LevelProfile Read(string text, string name)
    {
        var root = JsonNode.Parse(text, documentOptions: reading) as JsonObject ?? throw new FormatException("a level file holds one object");
        if (root["version"] is { } scheme)                   // the name of schemeVersion in older files
        {
            root.Remove("version");
            root["schemeVersion"] = scheme;
        }
        foreach (var field in root["fields"] as JsonArray ?? [])
            LevelPlan.Expand(field as JsonObject ?? throw new FormatException("each of its fields is an object"));
        var level = root.Deserialize<LevelProfile>(LevelFormat.Options)!;
        level.name = name;
        level.AfterLoad();
        return level;
    }

    /// <summary>The text of a level file, with its slots as a list.</summary>
    public static string Write(LevelProfile level)
    {
        level.BeforeStore();
        return JsonSerializer.Serialize(level, LevelFormat.Options) + "\n";
    }

    // A variant names its level by its file.
    [ModuleInitializer]
    internal static void TeachTemplates() => AuthoredText.Register(Find);

    /// <param name="name">below assets/levels, without the ending</param>
    /// <returns>null when it can't be played; the log says why</returns>
    public static LevelProfile? Find(string name)
    {
        try
        {
            return Load(Path.Combine(Assets.Root, "levels", $"{name}.json"));
        }
        catch (LevelException error)
        {
            Log.Error(error.Message);
            return null;
        }
    }
}

/// <summary>A level file that can't be played, and why.</summary>
public sealed class LevelException(string path, string reason) : Exception($"{Assets.ShownAs(path)}: {reason}");
