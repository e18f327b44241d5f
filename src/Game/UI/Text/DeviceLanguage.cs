/*
 * Turns the device's language code and country into a Language: the table finds the language, then
 * a switch splits Chinese by country. LocalizationAssistant asks for Current when no choice is
 * stored and the device is to decide, and picks another language itself if the answer is not a
 * supported one.
 */
namespace Lirra.Game;

/// <summary>The language that the player's device speaks.</summary>
static class DeviceLanguage
{
    /// <summary>
    /// Codes must match exactly, in lower case. Several may share a language: nb, nn and no all
    /// give Norwegian.
    /// </summary>
    static readonly Dictionary<string, Language> byCode = new()
    {
        ["af"] = Language.Afrikaans, ["ar"] = Language.Arabic, ["eu"] = Language.Basque, ["be"] = Language.Belarusian,
        ["bg"] = Language.Bulgarian, ["ca"] = Language.Catalan, ["zh"] = Language.Chinese, ["cs"] = Language.Czech,
        ["da"] = Language.Danish, ["nl"] = Language.Dutch, ["en"] = Language.English, ["et"] = Language.Estonian,
        ["fo"] = Language.Faroese, ["fi"] = Language.Finnish, ["fr"] = Language.French, ["de"] = Language.German,
        ["el"] = Language.Greek, ["he"] = Language.Hebrew, ["hu"] = Language.Hungarian, ["is"] = Language.Icelandic,
        ["id"] = Language.Indonesian, ["it"] = Language.Italian, ["ja"] = Language.Japanese, ["ko"] = Language.Korean,
        ["lv"] = Language.Latvian, ["lt"] = Language.Lithuanian, ["nb"] = Language.Norwegian, ["nn"] = Language.Norwegian,
        ["no"] = Language.Norwegian, ["pl"] = Language.Polish, ["pt"] = Language.Portuguese, ["ro"] = Language.Romanian,
        ["ru"] = Language.Russian, ["sr"] = Language.SerboCroatian, ["hr"] = Language.SerboCroatian, ["sk"] = Language.Slovak,
        ["sl"] = Language.Slovenian, ["es"] = Language.Spanish, ["sv"] = Language.Swedish, ["th"] = Language.Thai,
        ["tr"] = Language.Turkish, ["uk"] = Language.Ukrainian, ["vi"] = Language.Vietnamese,
    };

    public static Language Current => Of(Device.Language, Device.Country);

    /// <summary>
    /// zh with TW gives ChineseTraditional, zh with CN ChineseSimplified, and zh without a country
    /// stays Chinese. An unlisted code gives Unknown. The first arm must stay first, since the
    /// second takes any country.
    /// </summary>
    internal static Language Of(string code, string country) => byCode.GetValueOrDefault(code, Language.Unknown) switch
    {
        Language.Chinese when country is "TW" or "HK" or "MO" => Language.ChineseTraditional,
        Language.Chinese when country != "" => Language.ChineseSimplified,
        var language => language,
    };
}
