/*
 * Puts a line of dialogue on a page of the UI. The static Show stores the request in static fields
 * and then opens the page, so the text is kept even while no enabled popup exists to take it.
 * Whichever popup becomes enabled reads those fields in OnEnable; one that is enabled after the
 * page call is also told to read them directly.
 */
namespace Lirra.Game;

/// <summary>What somebody says in a scene, at the lower edge of the screen, with the speaker's name.</summary>
public sealed class SubtitlesPopup : Component
{
    public enum HeaderAlign { Left = 0, Right = 1, Invisible = 2, BottomLeft = 3, BottomRight = 4 }

    /// <summary>A speaker's name and colours.</summary>
    public sealed class SubtitlesPreset
    {
        public LocalizedString name;
        public Color bgColor = Color.White, nameColor = Color.White, textColor = Color.White;

        public SubtitlesPreset Clone() => new() { name = name.Clone(), bgColor = bgColor, nameColor = nameColor, textColor = textColor };
    }

    /// <summary>
    /// −1 stands for no preset; the values outlive a hidden page, so enabling it again shows the
    /// last request.
    /// </summary>
    static int s_presetIdx = -1;
    static HeaderAlign s_align;
    static string s_messageStr = "";

    public Image bg = null!;

    /// <summary>The name's plate; each carries the name as text.</summary>
    public Image left = null!, right = null!;

    public Label messageText = null!;
    public bool nameColon;
    public List<SubtitlesPreset> subtitlesPresets = [];

    public static void Show(string message, HeaderAlign align, int presetIdx, bool immediate)
    {
        (s_messageStr, s_align, s_presetIdx) = (message, align, presetIdx);
        UIAssistant.main.ShowPage(PageType.SubtitlesPopup, immediate);
        // A page that was already open may get no OnEnable, so it is refreshed here; drawing twice
        // gives the same result.
        if (UIAssistant.main.GetPageComponent<SubtitlesPopup>(PageType.SubtitlesPopup) is { IsActiveAndEnabled: true } open)
            open.ShowText();
    }

    /// <summary>
    /// Keeps the last alignment, and by passing −1 leaves the popup's plates and colours as they
    /// are.
    /// </summary>
    public static void Show(string message, bool immediate) => Show(message, s_align, -1, immediate);

    public static void Hide(bool immediate) => UIAssistant.main.OrNone()?.HidePage(PageType.SubtitlesPopup, immediate);

    /// <summary>The number of a speaker's preset, by the name's key; −1 when there is none.</summary>
    public static int FindPreset(string speaker)
        => UIAssistant.main.GetPageComponent<SubtitlesPopup>(PageType.SubtitlesPopup)?.subtitlesPresets.FindIndex(preset => preset.name.ToString() == $"name_{speaker}") ?? -1;

    protected override void OnEnable() => ShowText();

    void ShowText()
    {
        // An index outside the list, such as −1 from FindPreset, skips the speaker and changes
        // only the message.
        if (s_presetIdx >= 0 && s_presetIdx < subtitlesPresets.Count)
            ShowSpeaker(subtitlesPresets[s_presetIdx]);
        messageText.Text = s_messageStr;
    }

    void ShowSpeaker(SubtitlesPreset preset)
    {
        if (preset.name.IsEmpty || s_align == HeaderAlign.Invisible)
            left.Object.IsActive = right.Object.IsActive = false;
        else if (s_align is HeaderAlign.Left or HeaderAlign.Right)
        {
            left.Object.IsActive = s_align == HeaderAlign.Left;
            right.Object.IsActive = s_align == HeaderAlign.Right;
            var header = s_align == HeaderAlign.Left ? left : right;
            header.Color = preset.bgColor;
            // With nameColon set, a name "Ann" becomes "Ann:"; a plate without a label gets only
            // its colour.
            if (header.GetBelow<Label>() is { } name)
                (name.Text, name.Color) = (preset.name.GetLocalizedString() + (nameColon ? ":" : ""), preset.nameColor);
        }
        bg.Color = preset.bgColor;
        messageText.Color = preset.textColor;
    }
}
