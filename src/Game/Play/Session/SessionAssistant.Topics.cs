namespace Lirra.Game;

// Each topic of a level is a class with fields of its own, made anew with every level. What others ask of them goes through here.
public sealed partial class SessionAssistant
{
    internal Limits limits = null!;
    Endings endings = null!;
    BonusStage bonus = null!;
    Swaps swaps = null!;
    Reshuffling reshuffling = null!;

    void RenewTopics()
    {
        limits = new(this);
        endings = new(this);
        bonus = new(this);
        swaps = new(this);
        reshuffling = new(this);
    }

    /// <inheritdoc cref="Swaps.Swipe"/>
    public void SwipeByPlayer(Slot? slot, Side side, bool onlyForMatching, bool byAI) => swaps.Swipe(slot, side, onlyForMatching, byAI);

    /// <inheritdoc cref="Swaps.Touch"/>
    public void TouchByPlayer(Chip? chip, bool byAI) => swaps.Touch(chip, byAI);

    /// <inheritdoc cref="Reshuffling.Mix"/>
    public List<Chip> Reshuffle() => reshuffling.Mix();

    /// <inheritdoc cref="Reshuffling.Show"/>
    public IEnumerator Shuffle(bool force) => reshuffling.Show(force);

    public bool IsThereAnyMoves() => MatchAnalizator.IsThereAnyMove();

    /// <summary>No move or time is left; some may come back.</summary>
    internal bool IsLimitUsedUp() => _profile?.limitation switch
    {
        Limitation.Time => timeLeft <= 0,
        Limitation.Moves => MovesCount < 1,
        _ => false,
    };

    /// <inheritdoc cref="Duel.TurnsRoutine"/>
    public IEnumerator DuelModeAI() => new Duel(this).TurnsRoutine();

    /// <inheritdoc cref="Limits.GetExtraPayment"/>
    public ExtraPayment? GetExtraPayment() => limits.GetExtraPayment();

    /// <inheritdoc cref="Limits.AddExtraMoves"/>
    public void AddExtraMoves(bool force) => limits.AddExtraMoves(force);

    /// <inheritdoc cref="Limits.AddExtraTime"/>
    public void AddExtraTime(bool force) => limits.AddExtraTime(force);

    /// <inheritdoc cref="Endings.StartGiveUp"/>
    public void StartGiveUp(bool noMoreMoves) => endings.StartGiveUp(noMoreMoves);

    public void ConfirmGiveUp() => endings.ConfirmGiveUp();
    public void CancelGiveUp() => UIAssistant.main.ShowPreviousPage();

    /// <inheritdoc cref="Endings.Quit"/>
    public void Quit() => endings.Quit();

    /// <inheritdoc cref="Endings.GiveBackAttempt"/>
    internal void GiveBackAttempt() => endings.GiveBackAttempt();

    /// <inheritdoc cref="Endings.RestartLevel"/>
    public void RestartLevel() => endings.RestartLevel();

    /// <inheritdoc cref="Endings.PlayNextLevel"/>
    public void PlayNextLevel() => endings.PlayNextLevel();

    /// <inheritdoc cref="Endings.BreakOff"/>
    internal void BreakOff() => endings.BreakOff();

    void YouWin()
    {
        isPlaying = false;
        PlayNextLevel();
    }
}
