namespace Lirra.Game;

/// <summary>Lets a button open and close a tooltip beside itself.</summary>
public sealed class HintButton : Component
{
    public LocalizedString message;

    /// <summary><see cref="tipSide"/> counts on wide screens, <see cref="tipSideVertical"/> on high ones.</summary>
    public bool dependsOnOrientation;

    public HintUI.Side tipSide = HintUI.Side.Bottom, tipSideVertical = HintUI.Side.Left;

    HintUI? _hint;
    string[] _formatArgs = [];

    public void SetFormatArgs(string[] args) => _formatArgs = args;

    protected override void OnCreate() => Get<Button>()!.onClick.Add(OnClick);

    protected override void OnDisable() => _hint.OrNone()?.HideAndDestroy();

    void OnClick()
    {
        if (!Enabled)
            return;
        var side = dependsOnOrientation && Screen.IsPortrait ? tipSideVertical : tipSide;
        _hint = HintUI.ShowHint(new(Object, message.Format(_formatArgs), side));
        if (dependsOnOrientation)
            _hint?.SetOrientationDependencies(tipSide, tipSideVertical);
    }
}
