namespace Lirra.Game;

/// <summary>A list of languages by their plain names. It changes the language, not the texts that are already shown.</summary>
public sealed class LanguagesDropdownMenu : Component
{
    Dropdown menu = null!;

    protected override void OnCreate()
    {
        menu = Get<Dropdown>()!;
        var words = LocalizationAssistant.main;
        menu.SetOptions([.. words.languages.Select(static language => language.ToString())], words.languages.IndexOf(words.current_language));
        menu.onValueChanged += OnValueChanged;
    }

    public void OnValueChanged(int index) => LocalizationAssistant.main.LearnLanguage(LocalizationAssistant.main.languages[index]);
}
