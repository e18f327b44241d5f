/*
 * ShowContent and HideContent play the lot's clips, each first stopping the other's routine so
 * that the two don't fight over the card. An animated hide leaves the object active and its place
 * in the layout open; closing that gap is a separate call to CollapseHorizontal or
 * CollapseVertical, which shrinks the preferred size along one axis. Reset brings back the size
 * stored in OnCreate. A flag marks a collapse while it runs, so that OnDisable can finish it.
 */
namespace Lirra.Game;

/// <summary>A lot's place in the list: lets the lot come and go, and closes the gap that it leaves.</summary>
public sealed class LotCell : Component
{
    const string SHOW_ANIM = "ShowBankLot", HIDE_ANIM = "HideBankLot";

    /// <summary>Seconds.</summary>
    public float collapseTime = 0.3f;

    LotView? _lot;
    LayoutElement? _layoutElement;
    ClipPlayer? _animation;
    Vector2 _size;
    bool _collapsingHorizontal, _collapsingVertical;
    Routine? _showRoutine, _hideRoutine;

    /// <summary>None in cells without a lot.</summary>
    public LotView? Lot => _lot ??= Get<LotView>();

    protected override void OnCreate()
    {
        _animation = Get<ClipPlayer>();
        _layoutElement = Get<LayoutElement>();
        _size = _layoutElement?.PreferredSize ?? default;
    }

    /// <summary>
    /// A collapse cut short leaves its flag set, as OnDisable only writes the final size, so a new
    /// start must clear it.
    /// </summary>
    protected override void OnEnable() => _collapsingHorizontal = _collapsingVertical = false;

    /// <summary>A collapse that is cut short has happened.</summary>
    protected override void OnDisable()
    {
        Lot?.DisableAlphaHandler();
        if (_collapsingHorizontal)
            SetSize(0, 0);
        else if (_collapsingVertical)
            SetSize(1, 0);
    }

    public void ShowContent(bool animate, float delay)
    {
        _hideRoutine?.Stop();
        Lot?.EnableAlphaHandler();
        Lot?.OnShow();
        Object.IsActive = true;
        if (!animate)
            return;
        _showRoutine?.Stop();
        // The object was just switched on, but a parent may still be off; then the card comes
        // without its clip.
        if (Object.IsActiveInTree)
            _showRoutine = StartRoutine(ShowRoutine(delay));
    }

    IEnumerator ShowRoutine(float delay)
    {
        // Jumps to the end of the hiding clip, so that the card waits out the delay unseen.
        _animation?.Play(HIDE_ANIM);
        _animation?.SetTime(HIDE_ANIM, _animation.Length(HIDE_ANIM));
        yield return Wait.Seconds(delay);
        _animation?.Play(SHOW_ANIM);
        while (_animation?.IsPlayingClip(SHOW_ANIM) == true)
            yield return null;
        Lot?.DisableAlphaHandler();
    }

    public void HideContent(bool animate, float delay)
    {
        _showRoutine?.Stop();
        Lot?.OnHide();
        if (!animate)
        {
            Object.IsActive = false;
            return;
        }
        _hideRoutine?.Stop();
        if (Object.IsActiveInTree)
            _hideRoutine = StartRoutine(HideRoutine(delay));
    }

    IEnumerator HideRoutine(float delay)
    {
        yield return Wait.Seconds(delay);
        Lot?.EnableAlphaHandler();
        _animation?.Play(HIDE_ANIM);
        yield return Wait.Seconds(_animation?.Length(HIDE_ANIM) ?? 0);
        Lot?.DisableAlphaHandler();
    }

    public void CollapseHorizontal() => StartRoutine(CollapseRoutine(0));
    public void CollapseVertical() => StartRoutine(CollapseRoutine(1));

    IEnumerator CollapseRoutine(int axis)
    {
        SetCollapsing(axis, true);
        var start = Size[axis];
        for (var time = 0f; Size[axis] > 0.1f; time += Clock.Delta)
        {
            var t = Math.Clamp(time / collapseTime, 0, 1);
            // Eased to be slow at both ends: at a quarter of collapseTime 84% of the size is left,
            // at half of it 50%, and at the full time 0, which ends the loop. Without a layout
            // element Size is 0 and the loop never starts.
            SetSize(axis, start * (1 - t * t * (3 - 2 * t)));
            yield return null;
        }
        SetSize(axis, 0);
        SetCollapsing(axis, false);
    }

    void SetCollapsing(int axis, bool value)
    {
        if (axis == 0)
            _collapsingHorizontal = value;
        else
            _collapsingVertical = value;
    }

    /// <summary>The size that it had when it was made.</summary>
    public void Reset() => SetPrefferedSize(_size);

    public void SetPrefferedSize(Vector2 size) => _layoutElement?.PreferredSize = size;

    Vector2 Size => _layoutElement?.PreferredSize ?? default;

    void SetSize(int axis, float size)
    {
        var all = Size;
        all[axis] = size;
        SetPrefferedSize(all);
    }
}
