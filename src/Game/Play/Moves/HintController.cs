namespace Lirra.Game;

/// <summary>Shows the best move to a player who has done nothing for a while, or a move that a tutorial asks for.</summary>
public sealed class HintController
{
    float _hintDelay = 5;
    float _idleTime;
    HintParameters _currentHint;

    /// <param name="forced">asked for by a tutorial: it stays until its pieces go</param>
    public readonly record struct HintParameters(Move? move, bool forced);

    public HintController()
    {
        ResetHint();
        // The session's controller lives as long as the game, but a test makes many.
        var self = new WeakReference<HintController>(this);
        SkipTutor.OnTutorialSkippedEvent.Add(Forward);

        void Forward()
        {
            if (self.TryGetTarget(out var alive))
                alive.OnTutorialSkipped();
            else
                SkipTutor.OnTutorialSkippedEvent.Remove(Forward);
        }
    }

    public bool HasActiveHint { get; private set; }

    /// <summary>Seconds without input on a board at rest.</summary>
    public void SetDelay(float delay) => _hintDelay = delay;

    public bool CanShowHint() => !HasActiveHint && !_currentHint.forced;

    public void ResetHint()
    {
        if (_currentHint is { forced: true, move.solution: { } solution } && solution.chips.TrueForAll(static chip => chip is { IsGone: false, destroying: false }))
            return;
        _currentHint = default;
        HasActiveHint = false;
        _idleTime = 0;
    }

    public void Tick(float time)
    {
        if (!CanShowHint())
            return;
        _idleTime += time;
        if (_idleTime < _hintDelay)
            return;
        _idleTime = 0;
        ShowHint();
    }

    public void ShowHint()
    {
        if (SessionAssistant.main.GetBestMove() is { } move)
            Show(new(move, false));
    }

    public void ForceShow(Move move)
    {
        _idleTime = 0;
        Show(new(move, true));
    }

    public void OnTutorialSkipped() => _currentHint = _currentHint with { forced = false };

    void Show(HintParameters hint)
    {
        HasActiveHint = true;
        _currentHint = hint;
        var (from, to) = (hint.move!.from, hint.move.to);
        if (hint.move.solution is not { } solution)
        {
            PieceAt(from)?.Flashing(int2.zero);
            PieceAt(to)?.Flashing(int2.zero);
            return;
        }
        // The two to be swapped nod towards each other.
        var (first, second) = hint.move.InSinglePlace ? (null, null) : (PieceAt(from), PieceAt(to));
        foreach (var chip in solution.chips)
            if (chip.Exists())
                chip.Flashing((chip == first ? to : chip == second ? from : null) ?? int2.zero);
    }

    static Chip? PieceAt(int2? place) => place is { } coord ? Slot.GetSlot(coord)?.chip : null;
}
