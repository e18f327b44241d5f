/*
 * Compares lists in code with templates and language files that have to be extended together. Two
 * of the tests collect their findings in a list and assert once at the end, so one run names each
 * gap with the place where it belongs. Targets come from the enum, slot contents from the
 * assembly's types and, in the other direction, from the templates.
 */
using System.Xml.Linq;
using Lirra.Tests.Board;

namespace Lirra.Tests.Mechanics;

/// <summary>Whoever adds a target or a blocker is told here what is still missing.</summary>
public class KindTests : BoardTest
{
    [Fact]
    public void EveryTargetHasItsRowPictureAndWords()
    {
        var icons = Assets.Copy("AllTargets").GetAllBelow<ChipTargetItem>(inactive: true);
        var hints = Assets.Template("Loading").GetAllBelow<MatchHints>(inactive: true).SelectMany(static page => page.targetHints).ToList();
        var missing = new List<string>();
        // None stands for the lack of a target and needs no entry.
        foreach (var target in Enum.GetValues<FieldTarget>().Except([FieldTarget.None]))
        {
            // Without a row, TargetKinds.Of has nothing to offer for the checks below, so the rest
            // is skipped for this target.
            if (!Array.Exists(TargetKinds.All, kind => kind.Target == target))
            {
                missing.Add($"{target} has no row in TargetKinds");
                continue;
            }
            if (icons.Find(item => item.fieldTarget == target) is not { iconImage.Sprite: not null } icon)
            {
                missing.Add($"{target} has no icon in assets/templates/play/targets.xml");
                continue;
            }
            // Chip is exempt from the comparison of icon key and row; the other targets must show
            // the same key in both.
            if (target != FieldTarget.Chip && icon.uiKey != TargetKinds.Of(target).Text)
                missing.Add($"{target}: its icon shows {icon.uiKey}, its row in TargetKinds says {TargetKinds.Of(target).Text}");
            if (target != FieldTarget.Endless && !hints.Exists(hint => hint.target == target))
                missing.Add($"{target} has no targetHints in assets/templates/pages/loading.xml");
            // Each language file is searched by itself, so a phrase that is missing in one is
            // reported with that file's name.
            foreach (var path in Assets.Files("languages", "*.xml"))
                if (!XDocument.Load(path).Descendants("phrase").Any(phrase => (string?)phrase.Attribute("key") == $"targetmodename_{target}"))
                    missing.Add($"{target} has no phrase 'targetmodename_{target}' in {Path.GetFileName(path)}");
        }
        foreach (var (name, _, _) in TargetKinds.NamedPieces)
            if (!Chip.destructibleChipsName.Contains(name))
                missing.Add($"{name} is not among Chip.destructibleChipsName: no ladybird would fly to it");
        Assert.True(missing.Count == 0, string.Join("\n", missing));
    }

    [Fact]
    public void EveryContentOfSlotsHasItsTemplateKindAndLayer()
    {
        var missing = new List<string>();
        // ISlotContent is a class in spite of its name; IsSubclassOf finds its descendants at any
        // depth, and abstract ones are passed over as they can't be components.
        foreach (var type in typeof(ISlotContent).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ISlotContent)) && !type.IsAbstract))
        {
            // The layer is found by the type's name, so renaming a class without its enum member
            // shows up here.
            if (!Enum.TryParse<ISlotContent.Priority>(type.Name, out _))
                missing.Add($"{type.Name} has no place among the layers of ISlotContent.Priority");
            if (!Assets.HasTemplate(type.Name) || Assets.Template(type.Name).Get(type) == null)
                missing.Add($"there is no template '{type.Name}' with the component {type.Name}");
            else if (Assets.Template(type.Name).Get<ObjectOnField>() == null)
                missing.Add($"the template '{type.Name}' has no ObjectOnField, so its field can't count it");
        }
        // The opposite direction: a template may carry such a component under a name that differs
        // from the type, and the session knows it by the template's name.
        foreach (var name in Assets.TemplateNames.Where(Assets.TemplateHas<ISlotContent>))
            if (!Session.slotContetInfos.Exists(info => info.name == name))
                missing.Add($"{name} is not among the slotContetInfos of assets/templates/board/session.xml: ladybugs would walk onto it");
        Assert.True(missing.Count == 0, string.Join("\n", missing));
    }

    /// <summary>A board hides its pieces before it opens, and each shows itself by a clip.</summary>
    [Fact]
    public void EveryPieceCanComeOntoTheBoard()
    {
        // Coloured kinds have their colour appended to the template name; the first colour is
        // tested for them.
        var names = Session.chipInfos.Select(static info => info.contentName + (info.color ? Chip.chipTypes[0] : ""));
        Assert.All(names, static name => Assert.True(Assets.Template(name).Get<ClipPlayer>()?.Has("ChipIn"), name));
    }
}
