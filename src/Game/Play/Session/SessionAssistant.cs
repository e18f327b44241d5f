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
    /// that nobody gives away what another still needs. What the player had marked may be another piece afterwards.
    /// </summary>
    public void Hold(Holder by)
    {
        holders |= by;
        Slot.SlotUnselect();
    }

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

    // Targets: the class of that name keeps the numbers

    public FieldTarget unreachedSessionTargets { get => Targets.main.unreachedSessionTargets; set => Targets.main.unreachedSessionTargets = value; }
    public Dictionary<string, ProtectedInt> countOfEachTargetCount { get => Targets.main.pieces; set => Targets.main.pieces = value; }

    /// <summary>Special pieces set off, for levels that ask for them.</summary>
    public ProtectedInt customBoostersActivated => Targets.main.Done(FieldTarget.AllBoosters);

    public int fogSimpleAndComplexCountTotal { get => Targets.main.Total(FieldTarget.FogSimpleAndComplex); set => Targets.main.SetTotal(FieldTarget.FogSimpleAndComplex, value); }
    public int fogSimpleCountTotal { get => Targets.main.Total(FieldTarget.FogSimple); set => Targets.main.SetTotal(FieldTarget.FogSimple, value); }
    public int fogComplexCountTotal { get => Targets.main.Total(FieldTarget.FogComplex); set => Targets.main.SetTotal(FieldTarget.FogComplex, value); }
    public int cocoaAndCoffeeCountTotal { get => Targets.main.Total(FieldTarget.CocoaAndCoffee); set => Targets.main.SetTotal(FieldTarget.CocoaAndCoffee, value); }
    public int cocoaCountTotal { get => Targets.main.Total(FieldTarget.Cocoa); set => Targets.main.SetTotal(FieldTarget.Cocoa, value); }
    public int coffeeCountTotal { get => Targets.main.Total(FieldTarget.Coffee); set => Targets.main.SetTotal(FieldTarget.Coffee, value); }
    public int watchCountTotal { get => Targets.main.Total(FieldTarget.WatchChip); set => Targets.main.SetTotal(FieldTarget.WatchChip, value); }
    public int ladybugCountTotal { get => Targets.main.Total(FieldTarget.Ladybug); set => Targets.main.SetTotal(FieldTarget.Ladybug, value); }
    public int blockCountTotal { get => Targets.main.Total(FieldTarget.Block); set => Targets.main.SetTotal(FieldTarget.Block, value); }
    public int branchCountTotal { get => Targets.main.Total(FieldTarget.Branch); set => Targets.main.SetTotal(FieldTarget.Branch, value); }
    public int iceCountTotal { get => Targets.main.Total(FieldTarget.Ice); set => Targets.main.SetTotal(FieldTarget.Ice, value); }
    public int jellyCountTotal { get => Targets.main.Total(FieldTarget.Jelly); set => Targets.main.SetTotal(FieldTarget.Jelly, value); }
    public int surpriseHatCountTotal { get => Targets.main.Total(FieldTarget.SurpriseHat); set => Targets.main.SetTotal(FieldTarget.SurpriseHat, value); }
    public int moveChipCountTotal { get => Targets.main.Total(FieldTarget.MoveChip); set => Targets.main.SetTotal(FieldTarget.MoveChip, value); }
    public int partitionCountTotal { get => Targets.main.Total(FieldTarget.Partition); set => Targets.main.SetTotal(FieldTarget.Partition, value); }
    public int roseBushCountTotal { get => Targets.main.Total(FieldTarget.RoseBush); set => Targets.main.SetTotal(FieldTarget.RoseBush, value); }

    public ProtectedInt fogSimpleAndComplexCountDone => Targets.main.Done(FieldTarget.FogSimpleAndComplex);
    public ProtectedInt fogSimpleCountDone => Targets.main.Done(FieldTarget.FogSimple);
    public ProtectedInt fogComplexCountDone => Targets.main.Done(FieldTarget.FogComplex);
    public ProtectedInt cocoaAndCoffeeCountDone => Targets.main.Done(FieldTarget.CocoaAndCoffee);
    public ProtectedInt cocoaCountDone => Targets.main.Done(FieldTarget.Cocoa);
    public ProtectedInt coffeeCountDone => Targets.main.Done(FieldTarget.Coffee);
    public ProtectedInt watchCountDone => Targets.main.Done(FieldTarget.WatchChip);
    public ProtectedInt ladybugCountDone => Targets.main.Done(FieldTarget.Ladybug);
    public ProtectedInt blockCountDone => Targets.main.Done(FieldTarget.Block);
    public ProtectedInt branchCountDone => Targets.main.Done(FieldTarget.Branch);
    public ProtectedInt iceCountDone => Targets.main.Done(FieldTarget.Ice);
    public ProtectedInt jellyCountDone => Targets.main.Done(FieldTarget.Jelly);
    public ProtectedInt surpriseHatCountDone => Targets.main.Done(FieldTarget.SurpriseHat);
    public ProtectedInt moveChipCountDone => Targets.main.Done(FieldTarget.MoveChip);
    public ProtectedInt partitionCountDone => Targets.main.Done(FieldTarget.Partition);
    public ProtectedInt roseBushCountDone => Targets.main.Done(FieldTarget.RoseBush);
    public ProtectedInt waterDropCountDone => Targets.main.Done(FieldTarget.WaterDrop);

    [NotAuthored] public int[] jamCountTotal = new int[2];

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
