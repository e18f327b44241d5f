namespace Lirra.Game;

/// <summary>A wish to point at something now and then, until it is withdrawn.</summary>
public sealed class ActiveHint
{
    /// <summary>A later wish of the same id takes the place of the earlier.</summary>
    public string id = "";

    public GameObject? targetTransform;

    /// <summary>The side of the target on which the arrow stands.</summary>
    public Side direction;

    /// <summary>Only while this page is in front.</summary>
    public bool isWindowOnTop;
    public PageType pageType;

    /// <summary>A lesson points at something itself, and locks all else. A race's list lies over the map without being a page.</summary>
    internal bool IsSeen => targetTransform is { IsActiveInTree: true } && !Tutorial.IsActive()
        && (!isWindowOnTop || UIAssistant.main.IsPageActive(pageType) && RacePopup.SidebarWindow is not { IsOpen: true });
}

/// <summary>Something of the map to be shown once.</summary>
public sealed class SharedTarget
{
    /// <summary>A name, or a path of names.</summary>
    public string objectName = "";

    /// <summary>Of the arrow.</summary>
    public Vector2 offset;

    public Side direction;

    /// <summary>The arrow goes with it.</summary>
    public PageType pageType;
}

// Arrows that point at what the player might have missed.
public sealed partial class ServiceAssistant
{
    /// <summary>Seconds.</summary>
    const float BeforeHint = 0.5f, HintTime = 5, AfterHint = 5, TargetTime = 3;

    readonly Dictionary<string, ActiveHint> _activeHints = [];
    bool _isActiveHintsInProccess;
    HintArrow? _hintArrow;

    public void AddActiveHint(ActiveHint hint)
    {
        _activeHints[hint.id] = hint;
        if (!_isActiveHintsInProccess)
            StartRoutine(ActiveHintsRoutine());
    }

    public void RemoveActiveHint(string id) => _activeHints.Remove(id);

    IEnumerator ActiveHintsRoutine()
    {
        _isActiveHintsInProccess = true;
        while (_activeHints.Count > 0)
        {
            if (_activeHints.Values.Where(hint => hint.IsSeen).ToList().GetRandom() is not { } hint)
            {
                yield return Wait.Seconds(1);
                continue;
            }
            yield return Wait.Seconds(BeforeHint);
            var arrow = Point(hint.targetTransform!, hint.direction, uiCanvas.Object);
            for (var left = HintTime; left > 0 && hint.IsSeen && _activeHints.ContainsKey(hint.id); left -= Clock.Delta)
                yield return null;
            arrow.OrNone()?.Destroy();
            yield return Wait.Seconds(AfterHint);
        }
        _isActiveHintsInProccess = false;
    }

    static HintArrow Point(GameObject target, Side direction, GameObject canvas)
    {
        var arrow = Assets.Copy<HintArrow>("HintArrow", canvas);
        arrow.target = target;
        arrow.direction = direction;
        return arrow;
    }

    /// <summary>Moves the map to an object and points at it for a moment. Nothing happens when there is no such object.</summary>
    public void ShowTarget(SharedTarget sharedTarget)
    {
        if (Location.main is not { } location
            || (GameObject.Find(sharedTarget.objectName) ?? SceneUtils.FindObject(sharedTarget.objectName, includeInactive: true)) is not { } target)
            return;
        if (_hintArrow.Exists())
            _hintArrow.ResetDurationCooldown();
        else
        {
            _hintArrow = Point(target, sharedTarget.direction, uiBackgroundCanvas.Object);
            _hintArrow.Object.SiblingIndex = 0;
            _hintArrow.offset = sharedTarget.offset;
            _hintArrow.PageOnly = sharedTarget.pageType;
            _hintArrow.duration = TargetTime;
            StartRoutine(GoBackToPlayer(_hintArrow));
        }
        location.Get<IWorldController>()?.ShowTarget(target, 1, default);
    }

    /// <summary>The map shows something that the player asked for.</summary>
    internal bool IsShowingTarget => _hintArrow.Exists();

    static bool IsMapInFront => UIAssistant.main.GetCurrentPage() == PageType.LevelList;

    /// <summary>
    /// Who was led somewhere is led back once the map has no more to say, unless they have taken it in hand meanwhile. If Lirra walks on
    /// then, the view goes with her.
    /// </summary>
    static IEnumerator GoBackToPlayer(HintArrow arrow)
    {
        while (arrow.Exists() || main.IsServiceBusy())
        {
            yield return null;
            if (SessionAssistant.main.isPlaying || Pointer.WentDown && IsMapInFront)
                yield break;
        }
        if (UIAssistant.main.IsPageActive(PageType.LevelList) && Location.main?.Get<IWorldController>() is { IsInputEnabled: true })
            PlayerController.main?.FindThePlayer(1);
    }
}
