namespace Lirra.Game;

public sealed partial class UIAssistant
{
    /// <summary>One line of the page table.</summary>
    public sealed class Page
    {
        public PageType type;

        /// <summary>What is visible while the page is shown.</summary>
        public List<CPanel> panels = [];

        /// <summary>What keeps the state it has.</summary>
        public List<CPanel> ignoring_panels = [];

        /// <summary>The music track; "-" keeps what plays.</summary>
        public string soundtrack = "-";

        /// <summary>Shown when the game starts.</summary>
        public bool default_page;

        /// <summary>Never enters the history, and appears even while panels move.</summary>
        public bool ignore_history;

        public PanelPlace place;

        /// <summary>Only its own buttons close it.</summary>
        public bool must_be_answered;
    }
}
