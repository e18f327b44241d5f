namespace Lirra.Game;

/// <summary>Moves the counter of the level screen: a warning when few moves are left, and counting up when some are added.</summary>
public sealed class MovesCounterAnimator : Component
{
    static MovesCounterAnimator? current;

    public static MovesCounterAnimator? main => current.OrNone();

    /// <summary>From so many moves on the warning plays.</summary>
    public int lastMovesCount;

    public string LastMovesAnimation = "", AddingExtraMovesAnimation = "";

    ClipPlayer _animation = null!;
    Label _text = null!;
    DinaLabel _label = null!;

    /// <summary>Something is on its way that brings the moves.</summary>
    bool isAwaiting;

    /// <summary>Not while the last moves burn.</summary>
    bool _canPlayLastMovesAnimation = true;

    protected override void OnCreate()
    {
        current = this;
        _animation = Get<ClipPlayer>()!;
        _text = Get<Label>()!;
        _label = Get<DinaLabel>()!;
        UIWords.main.AttachListener(UIWords.Keys.CurrentMoves, CurrentMovesListener);
        EventsAssistant.main.Event.AddExtraMoves.Add(AddExtraMovesListener);
        EventsAssistant.main.Event.StartBurnLastMoves.Add(StartBurnOutListener);
    }

    protected override void OnDestroy()
    {
        UIWords.main.DetachListener(UIWords.Keys.CurrentMoves, CurrentMovesListener);
        if (EventsAssistant.main is not { } events)
            return;
        events.Event.AddExtraMoves.Remove(AddExtraMovesListener);
        events.Event.StartBurnLastMoves.Remove(StartBurnOutListener);
    }

    void CurrentMovesListener(string value)
    {
        if (!_canPlayLastMovesAnimation || !int.TryParse(value, out var moves))
            return;
        if (moves > 0 && moves <= lastMovesCount)
            _animation.Play(LastMovesAnimation);
        else if (_animation.IsPlayingClip(LastMovesAnimation))
            Rest();
    }

    void StartBurnOutListener()
    {
        Rest();
        _canPlayLastMovesAnimation = false;
    }

    void AddExtraMovesListener()
    {
        _label.Enabled = false;
        if (Object.IsActiveInTree)
            StartRoutine(CountUp());
    }

    /// <summary>The moves that are added next are counted when this has landed.</summary>
    public void CountAfter(DropAnimation carrier)
    {
        isAwaiting = true;
        carrier.onFlyFinished += () => isAwaiting = false;
    }

    void Rest()
    {
        _animation.Stop();
        Object.LocalRotation = Quaternion.Identity;
        Object.LocalScale = Vector3.One;
    }

    IEnumerator CountUp()
    {
        if (_animation.IsPlayingClip(LastMovesAnimation))
            Rest();
        while (isAwaiting)
            yield return null;
        _ = int.TryParse(_text.Text, out var visible);
        _ = int.TryParse(UIWords.main.Get(UIWords.Keys.CurrentMoves), out var target);
        while (visible < target)
        {
            _text.Text = (++visible).ToString();
            AudioAssistant.main.Shot("MovesIncrement");
            _animation.Play(AddingExtraMovesAnimation);
            while (_animation.IsPlayingClip(AddingExtraMovesAnimation))
                yield return null;
        }
        _canPlayLastMovesAnimation = true;
        _label.Enabled = true;
    }

    protected override void OnEnable()
    {
        Rest();
        _canPlayLastMovesAnimation = _label.Enabled = true;     // it may have left in the middle of counting, or not been there at all
    }

    protected override void OnDisable() => isAwaiting = false;
}
