using System.Runtime.CompilerServices;

namespace Lirra.Game;

/// <summary>A text key inside authored data, looked up when it is shown. In templates: <c>title="settings_title"</c>.</summary>
public struct LocalizedString(string? text)
{
    [Authored] string? _localizedString = text;

    [ModuleInitializer]
    internal static void TeachTemplates() => AuthoredText.Register(text => new LocalizedString(text));

    public readonly bool IsEmpty => string.IsNullOrEmpty(_localizedString);

    /// <summary>The phrase of the current language; the key itself while there is none.</summary>
    public readonly string GetLocalizedString() => LocalizationAssistant.main.OrNone()?[ToString()] ?? ToString();

    public readonly string Format(params object?[] args) => string.Format(GetLocalizedString(), args);

    /// <summary>The stored text as it is: the key itself, or a plain text that bypasses the look-up.</summary>
    public readonly string? GetNonLocalizedString() => _localizedString;

    public void SetNonLocalizedString(string? text) => _localizedString = text;

    public readonly LocalizedString Clone() => this;

    public override readonly string ToString() => _localizedString ?? "";
}
