namespace Lirra.Game;

/// <summary>
/// Writes a phrase, or a plain text, with live texts in the place of {names}, and keeps it up to date.
/// <code>&lt;DinaLabel key="level_title"&gt;&lt;masks key="level" value="CurrentLevel"/&gt;&lt;/DinaLabel&gt;</code>
/// </summary>
public sealed class DinaLabel : Component, ILocalized
{
    public enum Conversion
    {
        None = 0,
        Lowercase = 1,
        Uppercase = 2,
    }

    public sealed class Mask
    {
        /// <summary>What stands between the braces.</summary>
        public string key = "";

        public UIWords.Keys value;
    }

    static readonly List<DinaLabel> shown = [];

    /// <summary>The text comes from <see cref="key"/>, else from <see cref="text"/>.</summary>
    public bool localized = true;

    public string key = "", text = "";

    /// <summary>Also for values that tell nobody when they change: writes anew every so many seconds.</summary>
    public bool update;

    public float delay = 0.2f;

    public List<Mask> masks = [];
    public Conversion conversion;

    double lastTime;
    Label label = null!;

    protected override void OnCreate() => label = Get<Label>()!;

    protected override void OnEnable()
    {
        shown.Add(this);
        foreach (var mask in masks)
            UIWords.main.AttachListener(mask.value, OnValueChanged);
        UpdateLabel();
    }

    protected override void OnDisable()
    {
        shown.Remove(this);
        foreach (var mask in masks)
            UIWords.main.DetachListener(mask.value, OnValueChanged);
    }

    protected override void Step()
    {
        if (!update || Clock.UnscaledNow < lastTime + delay)
            return;
        lastTime = Clock.UnscaledNow;
        UpdateLabel();
    }

    void OnValueChanged(string value) => UpdateLabel();

    public string GetText() => localized ? LocalizationAssistant.main[key] : text;

    public void UpdateLabel()
    {
        var written = GetText();
        foreach (var mask in masks)
            written = written.Replace($"{{{mask.key}}}", UIWords.main.Get(mask.value));
        label.Text = conversion switch
        {
            Conversion.Lowercase => written.ToLowerInvariant(),
            Conversion.Uppercase => written.ToUpperInvariant(),
            _ => written,
        };
    }

    /// <summary>All that are visible, after the language has changed.</summary>
    public static void UpdateAll()
    {
        foreach (var label in shown.ToArray())
            label.UpdateLabel();
    }

    public IEnumerable<string> RequriedLocalizationKeys() => Enum.GetNames<FieldTarget>().Select(target => "targetmodename_" + target);
}
