namespace Lirra.Game;

/// <summary>Praises a move that made many matches, cascades included.</summary>
public sealed class ComboFeedback : Component
{
    /// <summary>No praise before the player has reached this level.</summary>
    public int minLevelNumber;

    /// <summary>Where a duel's bar lies below the board the praise moves over it: it isn't the player's turn, and no piece is needed.</summary>
    public Vector2 wayInDuel;

    Label text = null!;
    int combo = 1;
    bool _isQuitting;

    /// <summary>A praise is on the screen; the end of a won level waits for it.</summary>
    public static bool IsAnimating { get; private set; }

    /// <summary>One word of praise and what it takes.</summary>
    public sealed class Feedback
    {
        public LocalizedString text = new();
        public string audioClipName = "";

        /// <summary>Matches of one move.</summary>
        public int combo = 3;
    }

    static SessionAssistant Session => SessionAssistant.main;

    public bool CanIWait() => Session.CanIWait() && Session.interaction && !Session.reachedTheTarget && !Session.outOfLimit;

    static bool IsOpponentsTurn => AiAssistant.main is { playerTurn: false };

    public bool IsOutOfLimit() => Session.IsLimitUsedUp();

    protected override void OnCreate()
    {
        text = Object.GetBelow<Label>(inactive: true)!;
        text.Object.IsActive = IsAnimating = false;
    }

    protected override void OnEnable()
    {
        if (ProfileAssistant.main.local_profile.CurrentLevel < minLevelNumber)
            return;
        combo = 1;
        StartRoutine(PlayRoutine());
    }

    protected override void OnDisable()
    {
        if (_isQuitting)
            return;
        text.Object.IsActive = false;
        IsAnimating = false;
    }

    protected override void OnQuit() => _isQuitting = true;

    public IEnumerator PlayRoutine()
    {
        var last_swap = Session.swapEvent;
        while (true)
        {
            if (FindPraise() is { } praise)
            {
                IsAnimating = true;
                text.Object.IsActive = true;
                text.Object.Box!.AnchoredPosition = Screen.IsPortrait && Session.IsTargetActive(FieldTarget.Duel) ? wayInDuel : Vector2.Zero;
                text.Text = praise.text.GetLocalizedString();
                text.ResetAnimation();
                text.PlayAnimation(0);
                AudioAssistant.main.Shot(praise.audioClipName);
                while (text.IsAnimating)
                    yield return null;
                text.Object.IsActive = false;
                IsAnimating = false;
            }
            while (Session.swapEvent <= last_swap)
                yield return null;
            var last_match_count = Session.matchCount;
            last_swap = Session.swapEvent;
            yield return null;
            combo = 0;
            // Nobody praises the opponent, nor the player for what she does.
            if (IsOpponentsTurn)
                continue;
            for (var rest = Utils.WaitFor(CanIWait, .5f); rest.MoveNext() && !IsOpponentsTurn;)
            {
                combo = Session.matchCount - last_match_count;
                yield return null;
            }
        }
    }

    /// <summary>The strongest that the last move earned.</summary>
    Feedback? FindPraise()
        => IsOutOfLimit() || Tutorial.IsActive() || Session.reachedTheTarget ? null : ProjectParameters.main.feedbacks.FindLast(one => one.combo <= combo);
}
