using System.Diagnostics;

namespace Lirra.Game;

// Before a level and at its start.
public sealed partial class SessionAssistant
{
    /// <summary>Seconds that a piece may stay busy while nothing happens on the board.</summary>
    const float FreezeTime = 10;

    // Not the clock on the wall: the player may set that back while playing.
    readonly Stopwatch _sinceStart = new();

    protected override void OnCreate() => combinations = [.. combinations.OrderBy(static combination => combination.priority)];

    /// <summary>Time since the level's start, in ticks of 100 nanoseconds.</summary>
    public long GetCurrentSessionTime() => _sinceStart.Elapsed.Ticks;

    /// <summary>Makes everything ready for a new level. Statics that a level leaves behind are cleared here and nowhere else.</summary>
    public static void Reset() => main.Clear();

    void Clear()
    {
        eventCount = matchCount = lastSwapMatchCount = lastMovementId = swapEvent = score = lastExplode = 0;
        isPlaying = false;
        var limit = LevelProfileUtils.Current?.limit ?? 0;
        MovesCount = limit;
        CurrentMoveNumber = 0;
        UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, MovesCount);
        timeLeft = limit;
        countOfEachTargetCount = [];
        reachingTheTarget = reachedTheTarget = outOfLimit = targetRoutineIsOver = isCredited = false;
        unreachedSessionTargets = FieldTarget.None;
        Targets.main.Reset();
        interaction = true;
        State = SessionState.Disabled;
        extraPaymentIndex = 0;
        objectFlyingCount = 0;
        CurrentReward.Reset();
        foreach (var counter in DoneCounters)
            counter.Value = 0;
        SUBoosterBase.ClearUsedBoosters();
        purchasedBoosters.Clear();
        bonusBoosterCreation = false;
        Hint.ResetHint();
        fieldsHiding = _skipAnimation = wait = false;

        FogSimple.ResetStaticVars();
        FogComplex.ResetStaticVars();
        Cocoa.ResetStaticVars();
        Coffee.ResetStaticVars();
        Ladybug.ResetStaticVars();
        ButtonChip.isColorChanging = false;
        ButtonsBank.ResetStaticVars();
        Ladybird.targetStack.Clear();
        Ladybird.ladyReplicates = 0;
        Chip.busyList.Clear();

        // A restart may have cut a swap short.
        swaping = false;
        _swapping.Clear();
        _lastHitSlot = null;
    }

    /// <summary>Starts play on the fields that have been built.</summary>
    public void StartSession(FieldTarget sessionTypes, Limitation limitationType)
    {
        var level = _profile = LevelProfileUtils.Current!;
        State = SessionState.Starting;
        StopRoutines();
        isPlaying = true;
        _sinceStart.Restart();
        MechanicsAssistant.main.analytics.StartLevelEvent();
        var player = ProfileAssistant.main.local_profile;
        player.GetInventory("gold").Sink = 0;
        player.GetLevel(level.levelID).attemptsCount++;     // taken back when the level is left without a move

        TakeTotals(level);
        unreachedSessionTargets = sessionTypes;
        Targets.main.Initializate(sessionTypes);
        if (limitationType == Limitation.Time)
            StartRoutine(TimeLimitation());
        else if (limitationType == Limitation.Moves)
            StartRoutine(MovesLimitation());
        foreach (var item in level.targetsCount)
            if (item.name != "WaterDrop")
                countOfEachTargetCount[item.name] = new(item.count);
        StartRoutine(TargetSession(IsEverythingReached, () => _failed));

        if (!IsThereAnyMoves())
            foreach (var chip in Reshuffle())
                chip.Object.LocalPosition = Vector3.Zero;
        if ((sessionTypes & FieldTarget.Duel) != 0)
            StartRoutine(DuelModeAI());

        StartRoutine(AntiFreezeRoutine());
        StartRoutine(BaseSession());
        StartRoutine(ShowingHintRoutine());
        StartRoutine(ShowingBoosterHintRoutine());
        StartRoutine(ShuffleRoutine());
        StartRoutine(FindingSolutionsRoutine());
        StartRoutine(AfterSwapRoutine());
        StartRoutine(WatchChip.ChangeActiveSides());
        StartRoutine(ButtonChip.ChangeButtonsColor());
        StartRoutine(HatGeneratorView.ChangingSprites());
        StartRoutine(Ladybug.MoveLadybugsRoutine());
        StartRoutine(SugarChip.SugarsEffectOnField());
    }

    void TakeTotals(LevelProfile level)
    {
        fogSimpleAndComplexCountTotal = level.fogSimpleAndComplexCountTotal;
        fogSimpleCountTotal = level.fogSimpleCountTotal;
        fogComplexCountTotal = level.fogComplexCountTotal;
        cocoaAndCoffeeCountTotal = level.cocoaAndCoffeeCountTotal;
        cocoaCountTotal = level.cocoaCountTotal;
        coffeeCountTotal = level.coffeeCountTotal;
        watchCountTotal = level.watchCountTotal;
        ladybugCountTotal = level.ladybugCountTotal;
        blockCountTotal = level.blockCountTotal;
        branchCountTotal = level.branchCountTotal;
        iceCountTotal = level.iceCountTotal;
        jellyCountTotal = level.jellyCountTotal;
        surpriseHatCountTotal = LevelProfileUtils.GetComplexTarget(level, ComplexTargetType.Hats);
        moveChipCountTotal = LevelProfileUtils.GetComplexTarget(level, ComplexTargetType.MoveChips);
        partitionCountTotal = level.partitionCountTotal;
        roseBushCountTotal = level.roseBushCountTotal;
    }

    /// <summary>A piece that hangs would stop the whole level: after a while all busy pieces are taken away.</summary>
    IEnumerator AntiFreezeRoutine()
    {
        while (true)
        {
            while (Chip.busyList.Count == 0)
                yield return null;
            var (since, events, first) = (Clock.NowExact, eventCount, Chip.busyList[0]);
            while (eventCount == events && Chip.busyList.Count > 0 && Chip.busyList[0] == first && Clock.NowExact - since < FreezeTime)
                yield return null;
            if (Clock.NowExact - since < FreezeTime || eventCount != events || Chip.busyList.Count == 0 || Chip.busyList[0] != first)
                continue;
            foreach (var chip in Chip.busyList.ToArray())
                if (chip.Exists())
                {
                    chip.ParentRemove();
                    chip.Object.DestroyNow();
                }
            swaping = false;
            Chip.busyList.Clear();
            Log.Info("Antifreeze! ;-)");
        }
    }
}
