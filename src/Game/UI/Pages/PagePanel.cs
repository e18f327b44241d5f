namespace Lirra.Game;

/// <summary>Where a panel is drawn: later values lie over earlier ones.</summary>
public enum PanelPlace
{
    /// <summary>Bars and buttons of the map and of a level.</summary>
    Screen = 0,

    /// <summary>Dims them behind a window.</summary>
    Fader = 1,

    Window = 2,

    /// <summary>Short messages over everything that can be played.</summary>
    Notice = 3,

    /// <summary>Covers everything: loading, waiting, leaving.</summary>
    Curtain = 4,
}

/// <summary>
/// Puts a template among the panels of the interface. One that is named like a <see cref="PageType"/> is that page's own
/// panel, and this is the page's line of the page table; others are shown by the pages that name them. Panels are named by
/// their templates; a <see cref="PanelPlace"/> stands for all panels there, "*" for all.
/// </summary>
public sealed class PagePanel : Component
{
    public PanelPlace place = PanelPlace.Window;

    /// <summary>What is shown with the page, beside its own panel.</summary>
    public List<string> with = [];

    /// <summary>What the page leaves as it is; everything else goes when it comes.</summary>
    public List<string> leaves = [];

    /// <summary>The music; "-" lets play on what plays.</summary>
    public string soundtrack = "-";

    public bool default_page, ignore_history;

    /// <summary>A tap beside the window doesn't close it.</summary>
    public bool must_be_answered;

    internal bool IsNamed(string name) => name == "*" || name == Object.Name || name == place.ToString();
}
