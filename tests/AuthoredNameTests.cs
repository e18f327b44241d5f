/*
 * Compares keys, ids and numbers written in one authored place with those in another: phrases, map
 * buttons, level records, the server's schedule and loading hints. Trees supplies the templates
 * and scenes, Find walks the components of a tree by reflection and collects the values of one
 * type, and None fails with one line for each mismatch. An empty search would let a comparison
 * pass, so several tests first assert that something was found at all.
 */
namespace Lirra.Tests;

/// <summary>Names that one authored file gives and another has to know. What is missing goes unnoticed in the game, or shows as a bare key.</summary>
public class AuthoredNameTests : WorldTest
{
    /// <summary>
    /// Evaluated anew at each use, which builds the scenes again, so go through it once per test.
    /// </summary>
    static IEnumerable<(string Where, GameObject Tree)> Trees => Assets.TemplateNames.Select(static name => ($"template '{name}'", Assets.Template(name)))
        .Concat(Assets.Files("scenes", "*.xml").Select(static path => (Assets.ShownAs(path), Scene(Path.GetFileNameWithoutExtension(path)))));

    static GameObject Scene(string name) => Assets.ReadScene(name, Assets.Locate($"scenes/{name}.xml")).Build(template: true);

    /// <summary>All that is authored in a tree's components, with the records in their lists.</summary>
    static List<T> Find<T>(GameObject tree)
    {
        var found = new List<T>();
        // Ends cycles by identity, so two equal records are both searched. Value types are left
        // out, since each boxing makes a new object that would not be recognised.
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        foreach (var component in tree.GetAllBelow<Component>(inactive: true))
            Look(component);
        return found;

        void Look(object owner)
        {
            // A match is collected and not searched further, so a T inside another T is not found,
            // and one reached by two ways is listed twice. Lists are opened whatever their type,
            // other objects only if their type is from a Lirra namespace.
            if (owner is T item)
                found.Add(item);
            else if (owner is IList list)
                foreach (var one in list)
                    LookWithin(one);
            else if (owner.GetType().Namespace?.StartsWith("Lirra") == true && !owner.GetType().IsEnum && (owner.GetType().IsValueType || seen.Add(owner)))
                foreach (var member in Copying.MembersOf(owner.GetType()))
                    LookWithin(member.Get(owner));
        }

        void LookWithin(object? value)
        {
            // References to an Entity are not followed, so the walk does not run through them into
            // another tree.
            if (value is not (null or Entity or string or Delegate))
                Look(value);
        }
    }

    /// <summary>Shows them as a whole.</summary>
    static void None(IEnumerable<string> faults)
    {
        var lines = string.Join('\n', faults);
        Assert.True(lines == "", lines);
    }

    [Fact]
    public void WhatIsSaidHasWords()
    {
        var words = new LocalizationAssistant().Load(Language.English);
        var keys = Trees.SelectMany(static tree => Find<LocalizedString>(tree.Tree).Select(static text => text.ToString())
            .Concat(tree.Tree.GetAllBelow<DinaLabel>(inactive: true).Where(static label => label.localized).Select(static label => label.key))
            .Select(key => (tree.Where, Key: key))).Where(static item => item.Key != "").ToList();
        Assert.True(keys.Count > 1000, "too few were found");
        // Distinct works on pairs of place and key: a key missing in two scenes gives two lines,
        // one used twice in the same scene gives one.
        None(keys.Where(item => !words.ContainsKey(item.Key)).Distinct()
            .Select(static item => $"{item.Where}: '{item.Key}' has no words: add that phrase to each file in assets/languages"));
    }

    [Fact]
    public void EachLevelHasAPlaceOnTheMap()
    {
        var places = Find<LocationsAssistant.LocationItem>(Scene("Init"));
        Assert.NotEmpty(places);
        None(places.SelectMany(static place =>
        {
            // Positions count from 0: buttons with skip 10 and 5 points cover 10 to 14, which are
            // levels 11 to 15. A place may have several LevelButtons, and a level is reported only
            // if none of them covers it.
            var points = Scene(place.locationName).GetAllBelow<LevelButtons>(inactive: true).SelectMany(static buttons => Enumerable.Range(buttons.skip, buttons.points.Count));
            return Enumerable.Range(0, place.LevelCount).Except(points)
                .Select(nth => $"level {nth + 1} in assets/levels/{place.levels} has no button: add a point to the LevelButtons in assets/scenes/{place.locationName}.xml");
        }));
    }

    /// <summary>Of which the game itself sees only those of the places that have been read.</summary>
    [Fact]
    public void NoTwoLevelsShareARecord() => None(Assets.Files("levels", "*.json").GroupBy(static path => LevelFile.Load(path).levelID).Where(static twins => twins.Count() > 1)
        .Select(static twins => $"{string.Join(" and ", twins.Select(Assets.ShownAs))} have the levelID '{twins.Key}': "
            + "the player's record hangs on it, so give the newer one its own"));

    [Fact]
    public void TheServersScheduleNamesWhatTheGameHas()
    {
        const string File = "src/Server/schedule.json";
        // The day makes no difference here, as Plan carries over ids and conditions on any day.
        var events = Lirra.Server.Schedule.Read("", day: 0).GameEvents;
        var ours = Trees.SelectMany(static tree => Find<ActivityParameters>(tree.Tree)).Where(static activity => activity.serverControl)
            .Select(static activity => activity.id).ToHashSet();
        var levels = Find<LocationsAssistant.LocationItem>(Scene("Init")).Sum(static place => place.LevelCount);
        Assert.NotEmpty(events);
        None(events.Where(item => !ours.Contains(item.GameId)).Select(item => $"{File} plans '{item.GameId}': "
            + $"no activity with serverControl has this id, there are {string.Join(", ", ours)}"));
        None(ours.Except(events.Select(static item => item.GameId)).Select(static id => $"'{id}' has serverControl and never comes: plan it in {File}"));
        // The type is tested first, so only the parameter of LevelFinished is parsed as a number.
        // With 200 levels in all places together, 200 passes and 201 is reported.
        None(events.Where(item => item.Condition is { } condition && condition.Type.ToString() == "LevelFinished" && int.Parse(condition.Parameter) > levels)
            .Select(item => $"{File}: '{item.GameId}' waits for level {item.Condition.Parameter}, and there are {levels}"));
    }

    [Fact]
    public void EachHintIsShownWhileSomethingLoads()
    {
        var page = Assets.Template("Loading");
        // A hint counts as shown if GameLoader lists it or a label on the page has it as key, even
        // on an inactive object.
        var shown = page.Get<GameLoader>()!.hints.Select(static hint => hint.ToString())
            .Concat(page.GetAllBelow<DinaLabel>(inactive: true).Select(static label => label.key)).ToHashSet();
        var hints = new LocalizationAssistant().Load(Language.English).Keys.Where(static key => key.StartsWith("loading_hint_") || key.StartsWith("match_hint_")).ToList();
        Assert.NotEmpty(hints);
        None(hints.Where(key => !shown.Contains(key)).Select(static key => $"nobody ever reads '{key}': "
            + (key.StartsWith("loading") ? "add it to the hints of GameLoader" : "add a MatchHint with it, and a line for its target,")
            + " in assets/templates/pages/loading.xml"));
    }

    /// <summary>Before a level the page with the hint stands for two seconds.</summary>
    [Fact]
    public void EachHintIsShortEnoughToBeRead()
    {
        const int Longest = 40;
        var words = new LocalizationAssistant();
        // The limit itself is allowed: 40 passes, 41 does not. Every language is checked, because
        // a translation can be longer than the English text.
        None(Enum.GetValues<Language>().SelectMany(language => words.Load(language).Where(static one => one.Key.StartsWith("match_hint_") && one.Value.Length > Longest)
            .Select(one => $"assets/languages/{language}.xml: '{one.Key}' has {one.Value.Length} signs, more than {Longest}")));
    }
}
