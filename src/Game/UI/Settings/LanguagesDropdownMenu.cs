namespace Lirra.Game;

/// <summary>A list of languages by their plain names. It changes the language, not the texts that are already shown.</summary>
public sealed class LanguagesDropdownMenu : Component
{
}
