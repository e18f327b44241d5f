/*
 * Checks the phrase tables of the game's languages, the choice of the language to start with and
 * the reading of phrase files. Start builds a LocalizationAssistant with a given list of
 * languages, and Read fills a table from text in memory. The chosen language is kept in the
 * preference "Language", which outlives the object, so a test that depends on it sets or deletes
 * it before calling Start.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Lirra.Tests.UI;

public class LanguageTests : WorldTest
{
    static readonly Language[] Ours = [Language.English, Language.German, Language.French, Language.Spanish, Language.Russian];

    /// <summary>
    /// The object stays inactive until its fields are set, so that it wakes with these languages
    /// and not with an empty list. French is the default because it differs from English, the
    /// language to fall back on, and the tests can tell the two apart.
    /// </summary>
    static LocalizationAssistant Start(params Language[] languages)
    {
        var item = new GameObject("Words") { IsActive = false };
        var words = item.Add<LocalizationAssistant>();
        words.languages.AddRange(languages);
        (words.use_system_language_by_default, words.default_language) = (false, Language.French);
        item.IsActive = true;
        return words;
    }

    static Dictionary<string, string> Read(string text)
    {
        var table = new Dictionary<string, string>();
        LocalizationAssistant.Read(new MemoryStream(Encoding.UTF8.GetBytes(text)), table, "test.xml");
        return table;
    }

    [Fact]
    public void EveryLanguageHasEveryPhraseWithTheSamePlaceholders()
    {
        var words = Start(Ours);
        var english = words.Load(Language.English);
        // Only the English table is searched for these keys. The comparison below demands the same
        // keys of the other languages.
        foreach (var target in Enum.GetNames<FieldTarget>())
            Assert.Contains("targetmodename_" + target, english.Keys);
        foreach (var language in Ours)
        {
            var phrases = words.Load(language);
            // Except works in one direction, so it takes two comparisons to find both missing and
            // surplus keys. The language stands in the tuples only to be named when the test
            // fails.
            Assert.Equal((language, ""), (language, string.Join(", ", english.Keys.Except(phrases.Keys))));
            Assert.Equal((language, ""), (language, string.Join(", ", phrases.Keys.Except(english.Keys))));
            foreach (var (key, phrase) in phrases)
            {
                Assert.False(string.IsNullOrWhiteSpace(phrase), $"{language}: '{key}' is empty");
                Assert.Equal((key, language, Placeholders(english[key])), (key, language, Placeholders(phrase)));
                // Control characters such as line breaks need no glyph and are left out.
                var missing = phrase.Where(letter => !char.IsControl(letter) && !Lettering.Main.Has(letter)).ToArray();
                Assert.True(missing.Length == 0, $"{language}: the lettering has no '{new string(missing)}' for '{key}'");
            }
        }

        // Sorting and removing repeats lets a translation change the order or use a placeholder
        // twice: "{b} {a} {b}" and "{a} {b}" both give "{a} {b}".
        static string Placeholders(string phrase)
            => string.Join(" ", Regex.Matches(phrase, @"\{\w+\}|<[^>]+>").Select(match => match.Value).Distinct().Order());
    }

    /// <summary>
    /// Klingon and Thai aren't in Ours and end at English, while the default, French, is taken only
    /// when nothing is stored. The language found is then written back, so "Klingon" is replaced by
    /// "English".
    /// </summary>
    [Theory]
    [InlineData("German", Language.German)]
    [InlineData("Klingon", Language.English)]
    [InlineData("Thai", Language.English)]
    [InlineData(null, Language.French)]
    public void TheStoredLanguageReturnsWhereItIsStillSpoken(string? stored, Language expected)
    {
        Preferences.Delete("Language");
        if (stored != null)
            Preferences.SetText("Language", stored);
        Assert.Equal(expected, Start(Ours).current_language);
        Assert.Equal(expected.ToString(), Preferences.GetText("Language"));
    }

    /// <summary>
    /// The default, French, isn't in this list either, so the first entry is all that is left to
    /// take.
    /// </summary>
    [Fact]
    public void WithoutEnglishTheFirstLanguageTakesOver()
        => Assert.Equal(Language.Russian, Start(Language.Russian, Language.German).current_language);

    /// <summary>
    /// The first attribute is the key and the second the text, whatever their names; a third is
    /// ignored and spaces are kept. Of two equal keys the later wins. An element with another case
    /// in its name, with a single attribute or inside a group is passed over.
    /// </summary>
    [Fact]
    public void AFilesPhrasesGoByTheOrderOfTheirAttributes()
    {
        Assert.Equal(
            new Dictionary<string, string> { ["a"] = "later", ["value first"] = "b", [" c "] = " d " },
            Read("""
                <any><phrase key="a" text="earlier"/><!-- no --><Phrase key="x" text="x"/><phrase key="alone"/>
                <group><phrase key="deep" text="x"/></group><phrase text="value first" key="b"/><phrase key=" c " text=" d " more="x"/>
                <phrase key="a" text="later"/></any>
                """));
        using var errors = new ExpectedErrors();
        // The first phrase is complete, but the broken end of the file discards it too: the table
        // stays empty and one error is logged.
        Assert.Empty(Read("<any><phrase key='a' text='b'/><phrase"));
        Assert.Single(errors.Lines);
    }

    [Fact]
    public void AMissingPhraseShowsItsKeyUntilTheLanguageChanges()
    {
        var words = Start(Ours);
        Assert.Equal("no_such_key", words["no_such_key"]);
        words["no_such_key"] = "told";
        Assert.Equal("told", new LocalizedString("no_such_key").GetLocalizedString());
        // Learning a language replaces the table, so the phrase set by hand is lost and the key
        // shows again.
        words.LearnLanguage(Language.German);
        Assert.Equal("no_such_key", words["no_such_key"]);
        Assert.Equal("Spieler 7", new LocalizedString("settings_player").GetLocalizedString().Replace("{id}", "7"));
    }

    [Theory]
    [InlineData("de", "AT", Language.German)]
    [InlineData("zh", "CN", Language.ChineseSimplified)]
    [InlineData("zh", "TW", Language.ChineseTraditional)]
    [InlineData("xx", "", Language.Unknown)]
    public void TheDeviceTellsItsLanguage(string code, string country, Language expected) => Assert.Equal(expected, DeviceLanguage.Of(code, country));
}
