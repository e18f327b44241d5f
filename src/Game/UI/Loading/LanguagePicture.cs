namespace Lirra.Game;

/// <summary>A picture with words in it: other languages get one without.</summary>
public sealed class LanguagePicture : Component
{
    public Language language = Language.English;
    public Sprite? own, other;

    protected override void OnEnable() => Get<Image>()!.Sprite = LocalizationAssistant.main.current_language == language ? own : other;
}
