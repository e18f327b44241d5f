using System.Xml;

namespace Lirra.Game;

/// <summary>The phrases of the current language by key, and which language that is.</summary>
public sealed class LocalizationAssistant : AssistantSingleton<LocalizationAssistant>
{
    const string Preference = "Language";

    /// <summary>The supported languages, in the order of the pickers.</summary>
    public List<Language> languages = [];

    [NotAuthored] public Language current_language = Language.Unknown;

    /// <summary>The language of the first start when the device is not to be asked.</summary>
    public Language default_language = Language.English;

    public bool use_system_language_by_default = true;

    Dictionary<string, string> phrases = [];

    /// <summary>The phrase of a key. A key that the language lacks is shown as it is.</summary>
    public string this[string key]
    {
        get
        {
            if (!phrases.TryGetValue(key, out var phrase))
                phrases[key] = phrase = key;
            return phrase;
        }
        set => phrases[key] = value;
    }

    protected override void OnCreate()
    {
        var language = Preferences.Has(Preference)
            ? Enum.TryParse<Language>(Preferences.GetText(Preference), out var stored) ? stored : Language.Unknown
            : use_system_language_by_default ? DeviceLanguage.Current : default_language;
        if (!languages.Contains(language))
            language = languages.Contains(Language.English) || languages.Count == 0 ? Language.English : languages[0];
        LearnLanguage(language);
    }

    public void LearnLanguage(Language language)
    {
        if (language == current_language && phrases.Count > 0)
            return;
        current_language = language;
        Preferences.SetText(Preference, language.ToString());
        phrases = Load(language);
    }

    /// <summary>Reads a language's file into a new table; without a usable file the table is empty and texts show their keys.</summary>
    public Dictionary<string, string> Load(Language language)
    {
        var table = new Dictionary<string, string>();
        var path = Path.Combine(Assets.Root, "languages", language + ".xml");
        if (!File.Exists(path) || new FileInfo(path).Length == 0)
            return table;
        using var file = File.OpenRead(path);
        Read(file, table, Assets.ShownAs(path));
        return table;
    }

    /// <summary>The root's children named "phrase": first attribute the key, second the phrase, whatever they are called.</summary>
    internal static void Read(Stream file, Dictionary<string, string> table, string shownAs)
    {
        using var reader = XmlReader.Create(file);
        try
        {
            while (reader.Read())
                if (reader is { NodeType: XmlNodeType.Element, Depth: 1, Name: "phrase", AttributeCount: >= 2 })
                    table[reader.GetAttribute(0)] = reader.GetAttribute(1);
        }
        catch (XmlException error)
        {
            Log.Error($"{shownAs}: {error.Message}");
            table.Clear();
        }
    }
}
