namespace Lirra.Game;

/// <summary>The level's targets on screen, into whose icons collected things fly, one after another.</summary>
public sealed class ChipTargetBar : Component, IRefresh
{
    /// <summary>Seconds: a flight, the time between two starts, and the longest wait for a start.</summary>
    const float FlightTime = 0.7f, FlightGap = 0.1f, LongestDelay = 1;

    /// <summary>A thing grows as it rises towards the viewer: by this share a unit.</summary>
    const float GrowthOfDepth = 0.2f;

    const float HighestPoint = -5;
    const int FirstOrder = 10;

    /// <summary>Size of a thing that waits for its start: new pieces fall behind it, and the eye has to tell them apart.</summary>
    const float WaitingSize = 0.6f;

    /// <summary>Seconds in which it shrinks to that.</summary>
    const float ShrinkTime = 0.1f;

    static ChipTargetBar? current;

    /// <summary>The bar that things fly to; null without one.</summary>
    public static ChipTargetBar? main => current.OrNone();

    /// <summary>How a flight goes along its path.</summary>
    public Curve flyCurve = new((0, 0), (0.3f, 0.12f), (1, 1));

    /// <summary>Things fly to this bar.</summary>
    public bool mainBar;

    readonly List<ChipTargetItem> targetItems = [];
    float _lastMoveTime;
    int _layerOrder;

    protected override void OnCreate() => Object.GetAllBelow(targetItems, inactive: true);

    protected override void OnEnable()
    {
        Refresh();
        _layerOrder = FirstOrder;
    }

    public void Refresh()
    {
        if (mainBar)
            current = this;
        foreach (var item in Object.GetAllBelow<IRefresh>(inactive: true))
            if (!ReferenceEquals(item, this))
                item.Refresh();
    }

    /// <param name="name">kind of a piece; without one only items that are shown count</param>
    public ChipTargetItem? FindTargetBarItem(FieldTarget fieldTarget, string name)
        => targetItems.Find(item => name == "" ? item.fieldTarget == fieldTarget && item.Object.IsActive : item.IsTargetItem(fieldTarget, name));

    public void ChipToTargetBar(Chip chip, FieldTarget fieldTarget, bool randomize) => StartRoutine(ChipToTargetBarRoutine(chip, fieldTarget, randomize));

    public IEnumerator ChipToTargetBarRoutine(Chip chip, FieldTarget fieldTarget, bool randomize)
    {
        yield return GameObjectToTargetBarRoutine(chip.Object, fieldTarget, randomize);
        chip.Object.Destroy();
    }

    /// <summary>Flies an object into the icon of its target and leaves it there. Without an icon it ends at once.</summary>
    public IEnumerator GameObjectToTargetBarRoutine(GameObject obj, FieldTarget fieldTarget, bool randomize)
    {
        SkipMasking.SkipObject(obj);
        var name = fieldTarget == FieldTarget.Chip ? obj.Name : "";
        if (FindTargetBarItem(fieldTarget, name) is not { iconImage: { } icon } item)
            yield break;

        using var flight = Targets.main.BeginFlight(name == "" ? fieldTarget.ToString() : name);
        yield return AnimationRoutine(obj, obj.Position, icon.Object.Position, icon.Rect.Width * icon.Object.WorldScale.X / WidthOf(obj));
        item.PumpAnimate();
    }

    /// <summary>Of the object's picture at scale 1.</summary>
    static float WidthOf(GameObject obj)
        => obj.GetBelow<Renderer>()?.Bounds.Size.X / (obj.LocalScale.X == 0 ? 1 : obj.LocalScale.X) is { } width and > 0 ? width : 1;

    /// <summary>Lets the object rise towards the viewer and sink into its aim. Flights that begin together leave one by one.</summary>
    public IEnumerator AnimationRoutine(GameObject obj, Vector3 startPosition, Vector3 destPosition, float targetScale)
    {
        Tween.KillAll(obj);
        var end = destPosition with { Z = (targetScale - 1) / -GrowthOfDepth };
        var top = ((startPosition + end) / 2) with { Z = HighestPoint };

        var delay = 0f;
        if (_lastMoveTime + FlightGap > Clock.Now)
        {
            delay = MathF.Min(_lastMoveTime + FlightGap - Clock.Now, LongestDelay);
            _lastMoveTime += FlightGap;
        }
        else
            _lastMoveTime = Clock.Now;
        Reorder(obj, "UI", _layerOrder++);

        // Also while it waits: it may have been caught half grown.
        Grow(1);
        var size = delay > ShrinkTime ? WaitingSize : 1;
        if (size < 1)
            Tween.Scale(obj, size, ShrinkTime);
        var last = startPosition;
        var length = Vector3.Distance(startPosition, end);
        var flight = Tween.Path(obj, [top, end], FlightTime).Ease(flyCurve).After(delay).OnStep(() =>
        {
            Grow(length > 0 ? float.Lerp(1, size, MathF.Min(1, Vector3.Distance(obj.Position, end) / length)) : 1);
            Tilt(obj, obj.Position - last);
            last = obj.Position;
        });
        return flight.Wait();

        void Grow(float share) => obj.LocalScale = new(share * (1 - GrowthOfDepth * obj.LocalPosition.Z));
    }

    /// <summary>It leans into its way.</summary>
    static void Tilt(GameObject obj, Vector3 moved)
    {
        const float Lean = 60, Most = 30;
        if (Clock.Scale <= 0)
            return;
        var (x, y) = (Math.Clamp(moved.Y * Lean, -Most, Most) / Clock.Scale, Math.Clamp(moved.X * Lean, -Most, Most) / Clock.Scale);
        obj.LocalEuler = new(x, y, y);
    }

    /// <summary>Draws everything that can be seen of the object in another layer.</summary>
    public static void Reorder(GameObject obj, string layerName, int order)
    {
        foreach (var renderer in obj.GetAllBelow<Renderer>())
        {
            renderer.Enabled = true;
            renderer.SortingLayer = layerName;
            renderer.Order += order;
        }
    }
}
