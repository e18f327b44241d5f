namespace Lirra.Game;

/// <summary>
/// The level being played: its record, its state, and the routines that run side by side while it lasts. They talk to each
/// other only through this record. Everything that a level leaves behind is cleared by <see cref="Reset"/>.
/// </summary>
public sealed partial class SessionAssistant : AssistantSingleton<SessionAssistant>
{
    /// <summary>Drawing order of pieces while they swap.</summary>
    public const int MOVE_CHIP_ORDER = 110;

    /// <summary>Points of one unit of score.</summary>
    public static readonly int scoreC = 10;

    /// <summary>The player lost; raised before anything is taken away.</summary>
    public static event Action OnLevelFailedEvent = static () => { };

    SessionState state;

    /// <summary>How far the level has come. Every writer sets what it needs; there are no forbidden steps.</summary>
    public SessionState State
    {
        get => state;
        set
        {
            state = value;
            MechanicsAssistant.main.OrNone()?.analytics.SetCustomCrashValue("Session State", value.ToString());
        }
    }

    // Moves, time, score

    readonly ProtectedInt movesCount = new();
    readonly ProtectedInt currentMove = new();

    /// <summary>Moves left. Levels with a time limit count them too, without an end.</summary>
    public int MovesCount { get => movesCount.Value; set => movesCount.Value = value; }

    /// <summary>Moves that the player has made.</summary>
    public int CurrentMoveNumber { get => currentMove.Value; set => currentMove.Value = value; }

    public bool IsAnyMove => CurrentMoveNumber > 0;

    /// <summary>Seconds.</summary>
    [NotAuthored] public float timeLeft;

    [NotAuthored] public int score;

    /// <summary>Raised by everything that changes the board; whoever keeps something about the board compares it.</summary>
    [NotAuthored] public int eventCount;

    /// <summary>Moves that took effect, also those of the computer.</summary>
    [NotAuthored] public int swapEvent;

    [NotAuthored] public int lastExplode;

    /// <summary>Matches of the whole level, and those since the last move.</summary>
    [NotAuthored] public int matchCount, lastSwapMatchCount;

    /// <summary>Last number given to a moved piece; the search for matches wakes when it grows.</summary>
    [NotAuthored] public int lastMovementId;

    /// <summary>Sparks on their way.</summary>
    [NotAuthored] public int objectFlyingCount;

    // Who may act

    Holder holders;

    /// <summary>The player may act: nobody holds the board.</summary>
    public bool interaction => holders == Holder.None;

    /// <summary>
    /// Keeps the player from acting. Whoever needs the board for itself holds it in its own name and releases it in that name alone, so
    /// that nobody gives away what another still needs.
    /// </summary>
    public void Hold(Holder by) => holders |= by;

    public void Release(Holder by) => holders &= ~by;

    // Flags that the routines watch

    [NotAuthored] public bool isPlaying;

    /// <summary>No move or time is left and no offer was taken: the level ends.</summary>
    [NotAuthored] public bool outOfLimit;

    [NotAuthored] public bool reachedTheTarget, reachingTheTarget, targetRoutineIsOver;

    /// <summary>Nothing on the current field counts for a target any more.</summary>
    [NotAuthored] public bool needNextField;

    /// <summary>Two pieces are changing places.</summary>
    [NotAuthored] public bool swaping;

    /// <summary>New special pieces come from the moves left over at a win.</summary>
    [NotAuthored] public bool bonusBoosterCreation;

    [NotAuthored] public bool unlimitedLifes;
    [NotAuthored] public bool squareCombination = true;

    // Targets

    [NotAuthored] public FieldTarget unreachedSessionTargets;
    [NotAuthored] public Dictionary<string, ProtectedInt> countOfEachTargetCount = [];

    /// <summary>Special pieces set off, for levels that ask for them.</summary>
    public readonly ProtectedInt customBoostersActivated = new();

    [NotAuthored] public int
        fogSimpleAndComplexCountTotal, fogSimpleCountTotal, fogComplexCountTotal, cocoaAndCoffeeCountTotal, cocoaCountTotal,
        coffeeCountTotal, watchCountTotal, ladybugCountTotal, blockCountTotal, branchCountTotal, iceCountTotal, jellyCountTotal,
        surpriseHatCountTotal, moveChipCountTotal, partitionCountTotal, roseBushCountTotal;

    [NotAuthored] public int[] jamCountTotal = new int[2];

    public readonly ProtectedInt
        fogSimpleAndComplexCountDone = new(), fogSimpleCountDone = new(), fogComplexCountDone = new(),
        cocoaAndCoffeeCountDone = new(), cocoaCountDone = new(), coffeeCountDone = new(), watchCountDone = new(),
        ladybugCountDone = new(), blockCountDone = new(), branchCountDone = new(), iceCountDone = new(), jellyCountDone = new(),
        surpriseHatCountDone = new(), moveChipCountDone = new(), partitionCountDone = new(), roseBushCountDone = new(),
        waterDropCountDone = new();

    ProtectedInt[] DoneCounters =>
    [
        customBoostersActivated, fogSimpleAndComplexCountDone, fogSimpleCountDone, fogComplexCountDone, cocoaAndCoffeeCountDone,
        cocoaCountDone, coffeeCountDone, watchCountDone, ladybugCountDone, blockCountDone, branchCountDone, iceCountDone,
        jellyCountDone, surpriseHatCountDone, moveChipCountDone, partitionCountDone, roseBushCountDone, waterDropCountDone,
    ];

    /// <summary>How many of a named target are still wanted; 0 for a name that the level doesn't ask for.</summary>
    public int GetCountOfEachTargetCount(string key) => countOfEachTargetCount.TryGetValue(key, out var count) ? count.Value : 0;

    public void SetCountOfEachTargetCount(string key, int value)
    {
        if (countOfEachTargetCount.TryGetValue(key, out var count))
            count.Value = value;
        else
            countOfEachTargetCount[key] = new(value);
    }

    // What else belongs to the level

    /// <summary>Boosters put to use in this level.</summary>
    [NotAuthored] public List<string> purchasedBoosters = [];

    [NotAuthored] public List<Solution> solutions = [];

    internal LevelProfile? _profile;

    public HintController Hint { get; set; } = new();

    /// <summary>What the player has collected in this level.</summary>
    public LevelReward CurrentReward { get; } = new();

    /// <summary>Levels newly passed since the game last gained the focus.</summary>
    public int SessionLevelsPass { get; set; }

    public void EventCounter() => eventCount++;

    internal static void TellOfLoss() => OnLevelFailedEvent();

    /// <summary>What the level will report at its end; null outside a level.</summary>
    internal static Analytics.AWSEvent.LevelFinishData? LevelRecord => MechanicsAssistant.main.analytics.LevelEventData;

    internal static void Report(Analytics.FlowType flow, string item, long count, string source)
        => MechanicsAssistant.main.analytics.SendResourceEvent(flow, item, count, source, LevelProfileUtils.Current?.name ?? "");

    public void DoInstantWin() { }

    protected override void OnFocus(bool focused)
    {
        if (focused)
            SessionLevelsPass = 0;
    }

    public enum SessionState
    {
        Disabled = 0,
        Starting = 1,
        Interaction = 2,
        WaitingCutscene = 3,
        BonusMatching = 4,
        Finished = 5,
    }

    /// <summary>Who can need the board for itself.</summary>
    [Flags]
    public enum Holder
    {
        None = 0,

        /// <summary>The view is on its way to another place.</summary>
        Camera = 1,

        Shuffle = 2,

        /// <summary>More moves or time are offered.</summary>
        Offer = 4,

        /// <summary>It is the other side's turn in a duel.</summary>
        Opponent = 8,

        Booster = 16,

        /// <summary>The level is won, or being left.</summary>
        End = 32,
    }

    /// <summary>What can keep the board from being at rest.</summary>
    [Flags]
    public enum WaitCondition
    {
        None = 0,
        ChipBusyListCount = 1,
        LadybirdFlyingCount = 2,
        ObjectFlyingCount = 4,
        GameCameraNotAnimating = 8,
        NoDestroyingLanterns = 16,
        NotSwaping = 32,
        NoAnimatedTreasures = 64,
        ButtonsBankBusy = 128,
        ButtonChipColorChanging = 256,
        LadybugMoving = 512,
    }
}
