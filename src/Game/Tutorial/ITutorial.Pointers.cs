namespace Lirra.Game;

// What points at things: the soft hole, the arrow and the finger. Their routines run on the host, so they outlive a step, and
// each ends with what it moves.
public abstract partial class ITutorial
{
    static HintArrow? s_hintArrow;
    static GameObject? s_hintHand;
    static Routine? s_hole;

    /// <summary>Darkens the screen around something. A hole that is open glides there.</summary>
    protected static void ShowSmoothHole(string targetName)
    {
        s_hole?.Stop();
        s_hole = StartCoroutine(SmoothHoleRoutine(targetName));
    }

    protected static void HideSmoothHole() => UIAssistant.main.HidePage(PageType.SmoothHole);

    static IEnumerator SmoothHoleRoutine(string targetName)
    {
        const float Glide = .5f;
        var duration = Glide;
        if (!IsHoleVisible())
        {
            duration = 0;
            UIAssistant.main.ShowPage(PageType.SmoothHole);
            while (!IsHoleVisible())
                yield return null;
        }
        var hole = UIAssistant.main.GetPageComponent<UiSmoothHole2D>(PageType.SmoothHole);
        hole?.AnimateHoleTo(targetName, duration);
        var size = (Screen.Width, Screen.Height);
        while (IsHoleVisible())
        {
            if (size != (Screen.Width, Screen.Height))
            {
                size = (Screen.Width, Screen.Height);
                yield return Wait.EndOfFrame;                   // the board finds its new place first
                hole?.AnimateHoleTo(targetName, 0);
            }
            yield return null;
        }

        static bool IsHoleVisible() => UIAssistant.main.IsPanelVisible(PageType.SmoothHole);
    }

    /// <param name="side">of the target on which the arrow stands</param>
    protected static void ShowArrow(string targetName, Side side, int layer = 0) => StartCoroutine(ArrowRoutine(targetName, side, layer));

    protected static void HideArrow()
    {
        s_hintArrow.OrNone()?.Destroy();
        s_hintArrow = null;
    }

    static IEnumerator ArrowRoutine(string targetName, Side side, int layer)
    {
        GameObject? target;
        while ((target = GameObject.Find(targetName)) == null)
            yield return null;
        HideArrow();
        if (Content.GetItem<HintArrow>("HintArrow") is not { } arrow)
            yield break;
        s_hintArrow = arrow;
        arrow.Object.SetParent(MechanicsAssistant.main.tutorial.TargetCanvas?.Object, keepWorld: false);
        arrow.Object.Layer = layer;
        (arrow.target, arrow.direction) = (target, SideWithRoom(arrow, target, side));
        yield return Follow(targetName, target, arrow, found =>
        {
            (arrow.target, arrow.direction) = (found, SideWithRoom(arrow, found, side));
            arrow.UpdateValues();
        });
    }

    /// <summary>What lies at the upper rim of a wide screen is pointed at from the side.</summary>
    static Side SideWithRoom(HintArrow arrow, GameObject target, Side side)
    {
        if (side != Side.Top || target.Box == null)
            return side;
        Span<Vector3> corners = stackalloc Vector3[4];
        target.Box.WorldCorners(corners);
        var top = Camera.Main!.ToScreen(corners[2] + new Vector3(0, arrow.Object.Box!.Size.Y * arrow.Object.WorldScale.Y, 0));
        return top.Y <= Screen.Height ? side : top.X > Screen.Width / 2 ? Side.Left : Side.Right;
    }

    /// <param name="direction">to which it draws a piece; none: it taps</param>
    /// <param name="delay">seconds</param>
    protected static void ShowHand(string targetName, Side direction, float delay, int layer = 0) => StartCoroutine(HandRoutine(targetName, direction, delay, layer));

    protected static void HideHand()
    {
        s_hintHand.OrNone()?.Destroy();
        s_hintHand = null;
    }

    static IEnumerator HandRoutine(string targetName, Side direction, float delay, int layer)
    {
        HideHand();
        if (Content.GetItem("HintHand") is not { } hand || hand.GetBelow<SkeletonView>(inactive: true) is not { } figure)
            yield break;
        s_hintHand = hand;
        hand.IsActive = false;
        if (delay > 0)
            yield return Wait.Seconds(delay);
        GameObject? target = null;
        while (hand.Exists() && (target = GameObject.Find(targetName)) == null)
            yield return null;
        if (!hand.Exists())
            yield break;
        hand.IsActive = true;
        hand.Position = target!.Position;
        hand.Layer = layer;
        figure.Skeleton.State.Event += PlaySound;
        figure.Skeleton.State.Set(0, direction switch
        {
            Side.Top => "motionTop",
            Side.Bottom => "motionBottom",
            Side.Right => "motionRight",
            Side.Left => "motionLeft",
            _ => "motion",
        }, loop: true);
        StartCoroutine(HideUnderWindows(hand));
        yield return Follow(targetName, target, hand, found => hand.Position = found.Position);
    }

    /// <summary>It is drawn over everything, and would run across the words of a window over the board.</summary>
    static IEnumerator HideUnderWindows(GameObject hand)
    {
        while (hand.Exists())
        {
            hand.IsActive = UIAssistant.main.GetCurrentPage() is PageType.Field or PageType.BoosterCheshire;
            yield return null;
        }
    }

    static void PlaySound(TrackEntry entry, SkeletonEvent told)
    {
        if (told.Name == "tap")
            AudioAssistant.main.Shot("FingerTap");
        else if (told.Name == "swap")
            AudioAssistant.main.Shot("FingerSwap");
    }

    /// <summary>Calls whenever the target has moved or the screen has another size, as long as the pointer is there.</summary>
    static IEnumerator Follow(string targetName, GameObject target, Entity pointer, Action<GameObject> place)
    {
        const float Moved = .01f;
        var (size, at) = ((Screen.Width, Screen.Height), target.Position);
        while (pointer.Exists())
        {
            if (GameObject.Find(targetName) is { } found)
            {
                var way = Vector3.Abs(found.Position - at);
                if (size != (Screen.Width, Screen.Height) || way.X > Moved || way.Y > Moved)
                {
                    at = found.Position;
                    place(found);
                }
            }
            size = (Screen.Width, Screen.Height);
            yield return null;
        }
    }
}
