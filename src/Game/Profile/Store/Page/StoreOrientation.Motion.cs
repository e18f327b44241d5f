/*
 * Brings the shop's cards in and out in a wave by handing each ShowContent or HideContent a
 * slightly longer delay than the last. Enabling the page runs ShowShortList or ShowAllRoutine, as
 * the static IsShortList says; "more" leads from the first to the second, which flips that flag.
 * Both end by scrolling back to the start. ShowGold instead scrolls on to the single lots and
 * pumps them in turn. Beside all this one endless glint loop runs, held in _glintRoutine.
 */
namespace Lirra.Game;

// How the lots come and go, one a little after the other.
public sealed partial class StoreOrientation
{
    /// <summary>
    /// Seconds. The fifth card to move starts 4 × 0.07 = 0.28 after the first.
    /// </summary>
    const float DELAY_BETWEEN_CELLS_ANIMATIONS = 0.07f;

    public void ShowShortList()
    {
        var delay = 0f;
        if (_freeLot.Exists())
            Show(_freeLot.Cell);
        // Without a gift this is null, which no lot equals, so every pack that doesn't collapse
        // stays.
        var givesWay = FreeLotAvailable ? GivesWay : null;
        foreach (var lot in _lotsComplex.Concat(_lotsSimple))
            if (lot.Collapsing || lot == givesWay)
                lot.Cell.HideContent(animate: false, 0);
            else
                Show(lot.Cell);
        if (_more.Exists())
            Show(_more);
        foreach (var cell in ForGold)
            Show(cell);
        StartRoutine(ResetScrollPosRoutine());

        void Show(LotCell cell)
        {
            cell.ShowContent(animate: true, delay);
            delay += DELAY_BETWEEN_CELLS_ANIMATIONS;
        }
    }

    public void ShowFullList() => StartRoutine(ShowAllRoutine());

    /// <summary>The second press of a double click would send the cards away again that just come.</summary>
    public void OnButtonMore()
    {
        if (IsShortList)
            ShowFullList();
    }

    /// <summary>
    /// Coming from the short list, the cards leave first and get half a second for it. The flag
    /// falls before that wait, so another press of "more" finds IsShortList false and does nothing.
    /// When the page opens with the full list, both are skipped.
    /// </summary>
    IEnumerator ShowAllRoutine()
    {
        GlintWave(glintDelay);
        if (IsShortList)
        {
            HideList();
            IsShortList = false;
            yield return Wait.Seconds(0.5f);
        }
        _more?.Object.IsActive = false;
        var delay = 0f;
        foreach (var cell in _cells.Concat(ForGold))
        {
            cell.ShowContent(animate: true, delay);
            delay += DELAY_BETWEEN_CELLS_ANIMATIONS;
        }
        yield return Wait.Seconds(DELAY_BETWEEN_CELLS_ANIMATIONS);
        yield return ResetScrollPosRoutine();
    }

    /// <summary>
    /// Only cards in sight use up a delay. With three of them they leave at 0, 0.07 and 0.14, then
    /// "more" and the gold cards together at 0.21.
    /// </summary>
    public void HideList()
    {
        var delay = 0f;
        foreach (var cell in _cells)
            if (cell.Object.IsActiveInTree)
            {
                cell.HideContent(animate: true, delay);
                delay += DELAY_BETWEEN_CELLS_ANIMATIONS;
            }
        _more?.HideContent(animate: true, delay);
        foreach (var cell in ForGold)
            cell.HideContent(animate: true, delay);
    }

    public void HideAll()
    {
        foreach (var cell in _cells)
            if (cell.Object.IsActiveInTree)
                cell.HideContent(animate: true, 0);
        if (_more is { Object.IsActiveInTree: true })
            _more.HideContent(animate: true, 0);
    }

    public void OnHide() => HideAll();

    /// <summary>Back to the first lot.</summary>
    IEnumerator ResetScrollPosRoutine()
    {
        if (!scrollRect.Exists())
            yield break;
        // The position is a share of the scrollable length, so the layout is settled before it is
        // set: 1 is the top in portrait, 0 the left edge in landscape.
        Layout.RebuildNow(scrollRect.Object.Box!);
        yield return Wait.EndOfFrame;
        scrollRect.Position = orientation == Orientation.Portrait ? scrollRect.Position with { Y = 1 } : scrollRect.Position with { X = 0 };
    }

    /// <summary>Scrolls to the lots of gold, which draw the eye one after the other.</summary>
    public void ShowGold() => StartRoutine(ShowGoldRoutine());

    IEnumerator ShowGoldRoutine()
    {
        if (scrollRect is { Content: { } content } list)
        {
            var (start, end) = (list.Position, PlaceOfItems(list, content));
            for (var t = 0f; t < 1;)
            {
                // Takes 0.35 seconds; the cap at 1 makes the last step land exactly on the end.
                t = Math.Min(1, t + Clock.Delta / 0.35f);
                list.Position = Vector2.Lerp(start, end, EasingFunctions.easeOutCubic(t));
                yield return null;
            }
        }
        // FindAll makes a list of its own, so lots added during the waits don't disturb the loop.
        foreach (var lot in _lotsSimple.FindAll(static lot => lot.Object.IsActiveInTree))
        {
            lot.glintEffect?.Play();
            lot.Get<ClipPlayer>()?.Play("Pump");
            yield return Wait.Seconds(0.12f);
        }
    }

    /// <summary>The position that shows the single lots where the packs, which come first, are seen otherwise.</summary>
    Vector2 PlaceOfItems(ScrollView list, Box content)
    {
        var (items, first) = (itemsContainer.Box!, packsContainer.Box!);
        // How far the content reaches beyond the view, at least 1 so that the division below holds
        // when everything fits.
        var hidden = Vector2.Max(Vector2.One, content.Size - list.Object.Box!.Size);
        // In portrait, with 800 hidden and the items 600 below the packs, Y is 1 - 600 / 800 =
        // 0.25. At 900 below, the clamp stops it at 0, the bottom.
        return orientation == Orientation.Portrait
            ? new(list.Position.X, 1 - Math.Clamp((Top(first) - Top(items)) / hidden.Y, 0, 1))
            : new(Math.Clamp((Left(items) - Left(first)) / hidden.X, 0, 1), list.Position.Y);

        static float Top(Box box) => box.Object.LocalPosition.Y + box.Rect.Max.Y;
        static float Left(Box box) => box.Object.LocalPosition.X + box.Rect.Min.X;
    }

    public void GlintWave(float delayBefore)
    {
        // Without this, each opening of the page would add another endless loop.
        _glintRoutine?.Stop();
        _glintRoutine = StartRoutine(GlintWaveRoutine(delayBefore));
    }

    IEnumerator GlintWaveRoutine(float delayBefore)
    {
        yield return Wait.Seconds(delayBefore);
        while (true)
        {
            // Asked anew each round, so a lot that came or went meanwhile counts from the next
            // one.
            var lots = _lotsComplex.Concat<LotView>(_lotsSimple).Where(static lot => lot.Object.IsActiveInTree);
            if (_freeLot.Exists())
                lots = lots.Prepend(_freeLot);
            // The array keeps the round steady over its waits; OrNone passes over a lot destroyed
            // since. Five lots take 5 × 0.4 seconds, then 5 of rest.
            foreach (var lot in lots.ToArray())
            {
                lot.OrNone()?.glintEffect?.Play();
                yield return Wait.Seconds(0.4f);
            }
            yield return Wait.Seconds(5);
        }
    }
}
