namespace Lirra.Game;

/// <summary>Two neighbours that glide past each other, one growing and one shrinking on the way. Both are held until they are let go.</summary>
sealed class Exchange
{
    const float Grown = 1.4f, Shrunk = .6f;

    readonly SessionAssistant session;
    readonly Vector3 way, scaleFrom, scaleTo;

    /// <summary>Stands in for the piece that an empty slot lacks.</summary>
    readonly Chip? placeholder;

    public Slot From { get; }
    public Slot To { get; }

    /// <summary>The piece that the player moves.</summary>
    public Chip Moved { get; }

    public Chip Other { get; }

    public Exchange(SessionAssistant session, Slot from, Slot to)
    {
        this.session = session;
        (From, To, Moved) = (from, to, from.chip!);
        Other = to.chip ?? (placeholder = Field.GetNewFakeChip(to)!);
        way = new Vector3(to.x - from.x, to.y - from.y, 0) * ProjectParameters.main.slot_offset;
        (scaleFrom, scaleTo) = (from.Object.LocalScale, to.Object.LocalScale);
        Hold(true);
    }

    /// <summary>Two special pieces that do something together.</summary>
    public bool IsMix => SessionAssistant.Mix.FindMix(Moved.chipType, Other.chipType) != null;

    /// <summary>Something that still runs has hit a piece on its way.</summary>
    public bool IsBroken => !From.Exists() || !To.Exists() || !IsOnBoard(Moved) || !IsOnBoard(Other);

    public IEnumerator GoThere()
    {
        yield return Glide(Moved, Other, Vector3.Zero, way, scaleFrom, scaleTo);
        if (IsBroken)
            yield break;
        session.Stamp(Moved, Other);
        To.chip = Moved;
        From.chip = Other;
        Moved.swapInfo.isChipMain = true;
        Other.swapInfo.isChipMain = false;
    }

    public IEnumerator GoBack()
    {
        To.chip = Other;
        From.chip = Moved;
        Forget();
        yield return Glide(Other, Moved, -way, Vector3.Zero, scaleFrom, scaleTo);
        if (!IsBroken)
            session.Stamp(Moved, Other);
    }

    static IEnumerator Glide(Chip above, Chip below, Vector3 start, Vector3 end, Vector3 scaleAbove, Vector3 scaleBelow)
    {
        const int Higher = SessionAssistant.MOVE_CHIP_ORDER + 2;

        above.AddChildrenSortingOrder(Higher);
        below.AddChildrenSortingOrder(SessionAssistant.MOVE_CHIP_ORDER);
        var duration = ProjectParameters.main.swap_duration;
        for (var time = 0f; time < duration && IsOnBoard(above) && IsOnBoard(below);)
        {
            time = MathF.Min(time + Clock.Delta, duration);
            var progress = EasingFunctions.easeInOutQuad(time / duration);
            above.Object.LocalPosition = Vector3.Lerp(start, end, progress);
            below.Object.LocalPosition = -above.Object.LocalPosition;
            above.gfx.LocalScale = Pulse(scaleAbove, Grown, progress);
            below.gfx.LocalScale = Pulse(scaleBelow, Shrunk, progress);
            yield return null;
        }
        above.OrNone()?.SubChildrenSortingOrder(Higher);
        below.OrNone()?.SubChildrenSortingOrder(SessionAssistant.MOVE_CHIP_ORDER);
    }

    /// <summary>Changes by the factor until half the way, and back.</summary>
    static Vector3 Pulse(Vector3 scale, float factor, float progress)
        => Vector3.Lerp(scale, scale * factor, progress < .5f ? 2 * progress : 2 - 2 * progress);

    static bool IsOnBoard(Chip piece) => piece is { IsGone: false, destroying: false };

    IEnumerable<Chip> Pieces => ((Chip[])[Moved, Other]).Where(IsOnBoard);

    /// <summary>What is held neither falls nor matches.</summary>
    public void Hold(bool held)
    {
        foreach (var piece in Pieces)
            piece.busy = held;
    }

    /// <summary>As if they had not been moved: they neither go off later nor stay held for the move.</summary>
    void Forget()
    {
        foreach (var piece in Pieces)
        {
            piece.swapInfo.Reset();
            if (piece.logic is CrossBomb bomb)
                bomb.needPause = false;
        }
    }

    /// <summary>Whichever is left of a broken pair goes home by itself.</summary>
    public void LetGo()
    {
        if (IsBroken)
        {
            Forget();
            foreach (var piece in Pieces)
                piece.gfx.LocalScale = piece == Moved ? scaleFrom : scaleTo;
        }
        Hold(false);
    }

    public void End() => placeholder.OrNone()?.Object.Destroy();
}
