namespace Lirra.Game;

/// <summary>Each time it appears it shows one of its children, drawn anew: those made for the player's level go first.</summary>
public sealed class RandomPage : Component
{
    public sealed class CustomPage
    {
        public GameObject? page;
        public int levelNumber;
    }

    public CustomPage[] customPages = [];

    protected override void OnEnable()
    {
        var level = customPages.Length > 0 ? ProfileAssistant.main.local_profile.CurrentLevel : 0;
        var pages = customPages.Where(custom => custom.levelNumber == level).Select(custom => custom.page!).ToArray();
        var picked = Collections.GetRandom(pages.Length > 0 ? pages : Object.Children);
        foreach (var child in Object.Children)
            child.IsActive = child == picked;
    }
}
