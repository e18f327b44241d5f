using System.Globalization;

namespace Lirra.Game;

/// <summary>One target on the bar: its icon, and how many are left, or a check mark.</summary>
public sealed class ChipTargetItem : Component, IRefresh
{
    /// <summary>For <see cref="FieldTarget.Chip"/> the object's name is the kind of piece that it counts.</summary>
    public FieldTarget fieldTarget;

    /// <summary>The live text that it shows; <c>None</c> for a target that is only open or reached.</summary>
    public UIWords.Keys uiKey;

    public LocalizedString description;
    public Image? iconImage, crossImage, checkImage;
    public Label? countText;

    /// <summary>A blocker's pictures by the hits that it takes. The icon is the one that the level holds most of.</summary>
    public List<Sprite> forms = [];

    LinearAnimatior? _linearAnimator;

    protected override void OnCreate() => _linearAnimator = Get<LinearAnimatior>();

    protected override void OnEnable()
    {
        UIWords.main.AttachListener(uiKey, OnValueChanged);
        Refresh();
    }

    protected override void OnDisable() => UIWords.main.DetachListener(uiKey, OnValueChanged);

    /// <summary>Shows the item when the level has its target.</summary>
    public void Refresh()
    {
        Object.IsActive = LevelProfileUtils.Current?.HasTarget(fieldTarget) == true;
        if (!Object.IsActive)
            return;
        iconImage?.Sprite = FindPicture();
        if (uiKey == UIWords.Keys.None)
            UpdateValue(SessionAssistant.main.IsTargetActive(fieldTarget) ? 1 : 0);
        else if (Read(UIWords.main.Get(uiKey)) is { } count)
            UpdateValue(count);
        else
            Object.IsActive = false;
    }

    /// <summary>Its picture in the current level, also before it has been shown there.</summary>
    public Sprite? FindPicture()
    {
        if (forms.Count == 0 || LevelProfileUtils.Current is not { } level)
            return iconImage?.Sprite;
        var blocker = fieldTarget.ToString();
        var most = level.fields.SelectMany(static field => field.slots).SelectMany(static slot => slot.holder.contents)
            .Where(content => content.name == blocker).CountBy(static content => content.level).DefaultIfEmpty().MaxBy(static hits => hits.Value).Key;
        return forms[Math.Clamp(most, 0, forms.Count - 1)];
    }

    /// <summary>A number, or whether the target is reached.</summary>
    static int? Read(string value)
        => int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var count) ? count
            : bool.TryParse(value, out var reached) ? reached ? 0 : 1 : null;

    void OnValueChanged(string value)
    {
        if (fieldTarget == FieldTarget.Duel)
            value = UIWords.main.Get(uiKey);        // told is how much jam there is, shown how much is missing
        if (Read(value) is not { } count)
            return;
        if (count > 0 && !bool.TryParse(value, out _))
            AudioAssistant.SFX.TargetsCounterChanging(uiKey);
        else if (count <= 0 && checkImage is { Object.IsActive: false })
            AudioAssistant.main.Shot("TargetComplete");
        UpdateValue(count);
    }

    void UpdateValue(int count)
    {
        var open = count >= 1;
        if (countText.Exists())
        {
            countText.Object.IsActive = open;
            if (open)
                countText.Text = count.ToString(CultureInfo.InvariantCulture);
        }
        Show(crossImage, open);
        Show(checkImage, !open);
        if (_linearAnimator.Exists())
            _linearAnimator.Enabled = open;
    }

    static void Show(Image? image, bool value)
    {
        if (image.Exists())
            image.Object.IsActive = value;
    }

    /// <param name="name">the kind of piece; only pieces are told apart by it</param>
    public bool IsTargetItem(FieldTarget fieldTarget, string name)
        => this.fieldTarget == fieldTarget && (fieldTarget != FieldTarget.Chip || Object.Name == name);

    /// <summary>The scale at which the icon's picture, standing in the world, is as large as on the bar.</summary>
    public Vector3 GetWorldScaleFactor() => iconImage!.Object.WorldScale * (iconImage.Rect.Width / (iconImage.Sprite?.Size.X ?? 1));

    /// <summary>Something has arrived.</summary>
    public void PumpAnimate()
    {
        if (iconImage.Exists())
            CC.Action.Run(iconImage.Object, new CC.Sequence(
                new CC.EaseCubicActionOut(new CC.ScaleTo(0.05f, new Vector3(1.2f))), new CC.EaseCubicActionOut(new CC.ScaleTo(0.1f, Vector3.One))));
    }

    public void OnClicked()
    {
        var hint = HintUI.ShowHint(new(Object, description.GetLocalizedString(), Screen.IsPortrait ? HintUI.Side.Top : HintUI.Side.Left));
        hint?.SetOrientationDependencies(HintUI.Side.Left, HintUI.Side.Top);
    }
}
