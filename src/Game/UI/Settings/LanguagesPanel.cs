namespace Lirra.Game;

/// <summary>The panel of the settings in which the player chooses a language.</summary>
public sealed class LanguagesPanel : ISettingsPanel
{
    /// <summary>Template of a language's switch, with a text on it.</summary>
    public GameObject languagePrefab = null!;

    /// <summary>The switches go here; it carries their group.</summary>
    public Box container = null!;

    bool _refreshing;

    protected override void OnEnable() => RefreshLanguages();

    public void RefreshLanguages()
    {
        _refreshing = true;
        foreach (var child in container.Object.Children)
        {
            child.IsActive = false;     // it goes at the end of the frame, and must not take room until then
            child.Destroy();
        }
        var words = LocalizationAssistant.main;
        foreach (var language in words.languages)
        {
            var item = Assets.Copy(languagePrefab.Name, container.Object);
            item.GetBelow<Label>()!.Text = words[language.ToString().ToLowerInvariant()];
            var toggle = item.Get<KelvoToggle>()!;
            toggle.isOn = language == words.current_language;
            toggle.group = container.Get<KelvoToggleGroup>();
            toggle.onValueChanged.Add(isOn => OnValueChanged(language, isOn));
        }
        _refreshing = false;
    }

    public void OnValueChanged(Language language, bool isOn)
    {
        if (_refreshing || !isOn)
            return;
        LocalizationAssistant.main.LearnLanguage(language);
        Preferences.Save();
        EventsAssistant.main.Event.LanguageChanged.Invoke();
        DinaLabel.UpdateAll();
    }
}
