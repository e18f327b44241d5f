namespace Lirra.Game;

/// <summary>
/// Puts all panels on their canvases and fills the page table: a page is there as soon as there is a template of its name
/// with a <see cref="PagePanel"/>. Stands before the page manager on the same object.
/// </summary>
public sealed class PageTable : Component
{
    /// <summary>Who carries windows and bars, and who carries curtains.</summary>
    public GameObject panels = null!, curtains = null!;

    protected override void OnCreate()
    {
        var made = Templates().OrderBy(static page => page.place).ThenBy(static page => page.Object.Name, StringComparer.Ordinal).Select(Make).ToList();
        var pages = Get<UIAssistant>()!.pages;
        foreach (var page in made)
            if (Enum.TryParse<PageType>(page.Object.Name, out var type))
                pages.Add(new()
                {
                    type = type,
                    panels = Named(made, [page.Object.Name, .. page.with], page),
                    ignoring_panels = Named(made, page.leaves, page),
                    soundtrack = page.soundtrack, default_page = page.default_page, ignore_history = page.ignore_history,
                    place = page.place, must_be_answered = page.must_be_answered,
                });
    }

    /// <summary>All but what only others start from. A page with a mistake in it is missing; the others are there.</summary>
    static List<PagePanel> Templates()
    {
        var found = new List<PagePanel>();
        foreach (var name in Assets.TemplateNames)
            if (Assets.TemplateHas<PagePanel>(name) && (Enum.IsDefined(typeof(PageType), name) || !Assets.IsTemplateOfOthers(name)))
                try
                {
                    found.Add(Assets.Template(name).Get<PagePanel>()!);
                }
                catch (AssetException error)
                {
                    Log.Error(error.Message);
                }
        return found;
    }

    /// <summary>Its creation step has to wait for its first showing, so it is copied into something that is off.</summary>
    PagePanel Make(PagePanel template)
    {
        var off = new GameObject("Off") { IsActive = false };
        var panel = Assets.Copy(template.Object.Name, off);
        panel.IsActive = false;
        panel.SetParent(template.place == PanelPlace.Curtain ? curtains : panels, keepWorld: false);
        off.DestroyNow();
        return panel.Get<PagePanel>()!;
    }

    /// <summary>Pages that the game doesn't have yet may be named, misspelt ones not.</summary>
    static List<CPanel> Named(List<PagePanel> made, List<string> names, PagePanel by)
    {
        foreach (var name in names)
            if (!made.Exists(panel => panel.IsNamed(name)) && !Enum.IsDefined(typeof(PanelPlace), name) && !Enum.IsDefined(typeof(PageType), name))
                Log.Error($"Page '{by.Object.Name}' names '{name}', which is no panel, no page, no place of panels ({string.Join(", ", Enum.GetNames<PanelPlace>())}) and not '*'");
        return [.. made.Where(panel => names.Exists(panel.IsNamed)).Select(static panel => panel.Get<CPanel>()!)];
    }
}
