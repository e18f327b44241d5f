namespace Lirra.Game;

/// <summary>
/// The tooltip: a bubble with a tip beside what it explains. There is one at a time; asking again for the same target closes
/// it. Its template decides the looks and closes it on a press elsewhere.
/// </summary>
public sealed partial class HintUI : Component
{
    /// <summary>The edge of the bubble that carries the tip. The bubble lies on the other side of the target.</summary>
    public enum Side { Auto, Left, Top, Right, Bottom }

    public enum HintType { Text, Object }

    public readonly struct HintParameters
    {
        public readonly GameObject? targetObj;
        public readonly string? message;
        public readonly Side tipSide;
        public readonly Box[]? hintObjects;
        public readonly HintType type;

        /// <param name="message">as it is to be read</param>
        public HintParameters(GameObject? target, string message, Side side) => (targetObj, this.message, tipSide) = (target, message, side);

        public HintParameters(GameObject? target, Side side, Box[] objects)
            => (targetObj, tipSide, hintObjects, type) = (target, side, objects, HintType.Object);
    }

    const string SHOW_ANIMATION = "ShowHint", HIDE_ANIMATION = "HideHint";

    static HintUI? s_activeHint;

    /// <summary>Whose tooltip was closed by a press elsewhere, and the frame of that press.</summary>
    static (GameObject? Target, int Frame) s_pressedAway;
    static GameObject? _hintPopupPrefab;

    public Image? tipLeft, tipTop, tipRight, tipBottom;
    public ContentFitter? contentFitter;
    public Label? messageText;

    /// <summary>The bubble.</summary>
    public Box? hintRectTransform;

    public Box? textContainer, objectContainer;

    HintParameters _hintParameters;
    Side _landscapeMode, _portraitMode;
    bool _dependsOnOrientation;
    ClipPlayer? _animation;
    Vector2? _cellSize;

    /// <summary>Shows a tooltip instead of the one before it.</summary>
    /// <returns>null when that one had the same target: then it only closes</returns>
    public static HintUI? ShowHint(HintParameters parameters)
    {
        // The press that now ends as a click on the target has closed it already, however slow the finger.
        if (parameters.targetObj.Exists() && s_pressedAway == (parameters.targetObj, Pointer.DownFrame))
        {
            s_pressedAway = default;
            return s_activeHint = null;
        }
        if (s_activeHint.Exists())
        {
            s_activeHint.HideAndDestroy();
            if (s_activeHint._hintParameters.targetObj == parameters.targetObj)
                return s_activeHint = null;
        }
        return s_activeHint = SpawnHint(parameters);
    }

    public static bool HasActiveHintFor(GameObject? target) => s_activeHint.Exists() && s_activeHint._hintParameters.targetObj == target;

    public static void HideCurrent() => s_activeHint.OrNone()?.HideAndDestroy();

    static HintUI? SpawnHint(HintParameters parameters)
    {
        _hintPopupPrefab = _hintPopupPrefab.OrNone() ?? Content.GetPrefab("HintUI");
        if (_hintPopupPrefab == null)
            return null;
        var hint = Assets.Copy<HintUI>(_hintPopupPrefab.Name, ServiceAssistant.main.uiOverlayCanvas.Object);
        // Before the bubble is placed: beside a target its width decides where it stands.
        if (hint.contentFitter.Exists())
            hint.contentFitter.Horizontal = parameters.type == HintType.Object ? FitMode.Preferred : FitMode.None;
        hint.Initialize(parameters);
        hint.Object.MoveToFront();
        return hint;
    }

    /// <summary>Sides for the orientations, instead of the one that was asked for.</summary>
    public void SetOrientationDependencies(Side landscapeMode, Side portraitMode)
        => (_dependsOnOrientation, _landscapeMode, _portraitMode) = (true, landscapeMode, portraitMode);

    public void Initialize(HintParameters parameters)
    {
        _hintParameters = parameters;
        Refresh();
    }

    public GameObject? GetTargetObject() => _hintParameters.targetObj;

    public void HideAndDestroy()
    {
        if (_animation is not { } clips || clips.IsPlayingClip(HIDE_ANIMATION))
            return;
        clips.Blend(HIDE_ANIMATION, 0);
        Object.Destroy(clips.Length(HIDE_ANIMATION));
    }

    public void OnMissclick()
    {
        if (s_activeHint == this)
            s_pressedAway = (GetTargetObject(), Pointer.DownFrame);
        HideAndDestroy();
    }

    public void OnBackButton()
    {
        if (!s_activeHint.Exists())
            return;
        s_activeHint.HideAndDestroy();
        s_activeHint = null;
    }

    protected override void OnCreate()
    {
        _animation = Get<ClipPlayer>();
        UIAssistant.onShowPage += OnShowPage;
        UIAssistant.onScreenResize += HideAndDestroy;
    }

    /// <summary>What it explains may have been pressed on its way out, and leaves it alone on the screen.</summary>
    protected override void Step()
    {
        if (_hintParameters.targetObj is { IsActiveInTree: false })
            HideAndDestroy();
    }

    protected override void OnDestroy()
    {
        UIAssistant.onShowPage -= OnShowPage;
        UIAssistant.onScreenResize -= HideAndDestroy;
    }

    void OnShowPage(PageType page) => HideAndDestroy();
}
